#include "common/threads/Mutex.h"
#include "common/threads/SharedMutex.h"

#include <gtest/gtest.h>

#include <mutex>
#include <shared_mutex>
#include <stdexcept>
#include <thread>
#include <windows.h>

namespace {

bool free_for_others(const Mutex& mutex)
{
    bool taken = false;
    std::thread([&] {
        taken = mutex.lock_timed(0) == 0;
        if (taken)
            mutex.unlock();
    }).join();
    return taken;
}

}

TEST(Mutex, KeepsOtherThreadsOutExceptInTheGap)
{
    Mutex mutex;
    {
        MutexLock outer(mutex);
        MutexLock inner(mutex); // the same thread may take it again
        inner.unlock();
        inner.unlock(); // only the first one lets go
        EXPECT_FALSE(free_for_others(mutex));
        outer.unlock();
        EXPECT_TRUE(free_for_others(mutex));
        outer.relock();
        EXPECT_FALSE(free_for_others(mutex));
    }
    EXPECT_TRUE(free_for_others(mutex));
    EXPECT_FALSE(free_for_others(Mutex(true)));
}

TEST(Mutex, IsUsableAfterItsOwnerThreadEnded)
{
    Mutex mutex;
    std::thread([&] { mutex.lock(); }).join();
    {
        MutexLock lock(mutex);
    }
    EXPECT_TRUE(free_for_others(mutex));
}

TEST(Mutex, ReportsAReleaseByTheWrongThreadWithoutEndingTheProgram)
{
    Mutex mutex;
    EXPECT_THROW(mutex.unlock(), std::runtime_error);
    EXPECT_THROW({
        MutexLock lock(mutex);
        mutex.unlock();
    }, std::runtime_error);
    // While another exception is on its way that one wins.
    EXPECT_THROW({
        MutexLock lock(mutex);
        mutex.unlock();
        throw std::logic_error("first");
    }, std::logic_error);
}

TEST(Mutex, LockWithoutAMutexDoesNothing)
{
    MutexLock lock(nullptr);
    lock.unlock();
    lock.relock();
}

TEST(SharedMutex, LetsReadersInTogetherAndKeepsThemFromAChange)
{
    SharedMutex mutex;
    int value = 0;
    std::shared_lock first(mutex);
    std::thread([&] { const std::shared_lock second(mutex); }).join();
    std::thread change([&] {
        const std::unique_lock lock(mutex);
        value = 1;
    });
    Sleep(10); // the change is waiting now, or comes later still
    EXPECT_EQ(value, 0);
    first.unlock();
    change.join();
    EXPECT_EQ(value, 1);
}
