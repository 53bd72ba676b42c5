#include "common/events/VtimersPool.h"

#include <gtest/gtest.h>

#include <functional>
#include <stdexcept>
#include <string>

namespace {

struct TestTimer : Vtimer {
    TestTimer(std::string& log, char name) : log(log), name(name) {}
    void on_expired() override
    {
        log += name;
        if (action)
            action();
    }

    std::string& log;
    char name;
    std::function<void()> action;
};

}

TEST(XList, RefusesToLinkTwiceOrUnlinkNothing)
{
    struct Item : XListNode {} item;
    XList<Item> list;
    EXPECT_THROW(item.unhook(), std::logic_error);
    list.push_back(item);
    EXPECT_THROW(list.push_back(item), std::logic_error);
    EXPECT_EQ(list.size(), 1u);
    item.unlink();
    item.unlink();
    EXPECT_TRUE(list.empty());
}

TEST(XList, MovesAllMembersInTheirOrder)
{
    struct Item : XListNode {} items[3];
    XList<Item> other;
    {
        XList<Item> list;
        list.move_to(other);
        EXPECT_TRUE(other.empty());
        for (Item& item : items)
            list.push_back(item);
        list.move_to(other);
        EXPECT_TRUE(list.empty());
    }
    for (Item& item : items)
        EXPECT_EQ(other.pop_front(), &item);
    EXPECT_EQ(other.pop_front(), nullptr);
}

TEST(VtimersPool, ExpiresEachTimerOnceAtItsTick)
{
    // The second run crosses the end of the 32-bit tick counter.
    for (const uint32_t start : {0u, 0xFFFFFFFEu}) {
        std::string log;
        VtimersPool pool(100, start);
        TestTimer a(log, 'a'), b(log, 'b'), c(log, 'c'), d(log, 'd');
        pool.start(a, 5);
        pool.start(b, 0);
        pool.start(c, 1);
        pool.start(d, 3);
        pool.start(a, 3); // earlier, but keeps its place
        pool.start(b, 4); // later
        for (int i = 0; i < 6; ++i) {
            log += '.';
            pool.tick();
        }
        EXPECT_EQ(log, ".c..ad.b..");
    }
}

TEST(VtimersPool, TimersMayStopAndStartOthersWhenTheyExpire)
{
    std::string log;
    VtimersPool pool(100);
    TestTimer a(log, 'a'), b(log, 'b'), c(log, 'c'), d(log, 'd');
    a.action = [&] {
        pool.stop(b); // the next one in line
        pool.start(a, 2);
    };
    c.action = [] { throw std::runtime_error("lost"); };
    for (TestTimer* timer : {&a, &b, &c, &d})
        pool.start(*timer, 1);
    for (int i = 0; i < 5; ++i) {
        log += '.';
        pool.tick();
    }
    EXPECT_EQ(log, ".acd..a..a");
    EXPECT_THROW(VtimersPool(0), std::invalid_argument);
}
