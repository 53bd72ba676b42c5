#include "common/events/EventsEngine.h"
#include "common/events/WaitSet.h"

#include <gtest/gtest.h>

#include <functional>
#include <thread>
#include <windows.h>

namespace {

constexpr uint32_t Tick = 5;
constexpr uint16_t All = 0xFFFF;

// An event that counts how often it fires and then does what the test wants.
struct Probe {
    EngineEvent* event = nullptr;
    int fired = 0;
    uint32_t code = 0;
    std::function<void()> action;

    static void handler(void* context, uint32_t* code)
    {
        Probe& probe = *static_cast<Probe*>(context);
        ++probe.fired;
        probe.code = *code;
        if (probe.action)
            probe.action();
    }
};

class Engine : public testing::Test {
protected:
    EngineEvent* generic(Probe& probe) { return probe.event = engine.add_generic_event(Probe::handler, &probe); }
    EngineEvent* timer(Probe& probe) { return probe.event = engine.add_event(Probe::handler, &probe); }

    void run_for_ticks(int ticks)
    {
        Probe clock;
        clock.action = [&] {
            if (clock.fired == ticks)
                engine.stop();
        };
        engine.set_event_state(timer(clock), All, All);
        EXPECT_EQ(engine.run(), Error::Success);
        EXPECT_EQ(engine.free_event(clock.event), Error::Success);
    }

    EventsEngineSys engine{Tick, 2};
};

}

TEST_F(Engine, FiresEachKindAsOftenAsItWasArmed)
{
    Probe set_twice, cleared, once, periodic, disarms_itself;
    engine.set_event_state(generic(set_twice), All, All);
    engine.set_event_state(set_twice.event, All, All);
    engine.set_event_state(generic(cleared), All, All);
    engine.set_event_state(cleared.event, 0, All);
    engine.set_event_state(timer(once), EventState::Armed, All);
    engine.set_event_state(timer(periodic), All, All);
    engine.set_event_state(timer(disarms_itself), All, All);
    disarms_itself.action = [&] { engine.set_event_state(disarms_itself.event, 0, All); };
    run_for_ticks(4);
    EXPECT_EQ(set_twice.fired, 1);
    EXPECT_EQ(set_twice.code, 1u);
    EXPECT_EQ(cleared.fired, 0);
    EXPECT_EQ(once.fired, 1);
    EXPECT_EQ(periodic.fired, 4);
    EXPECT_EQ(periodic.code, 2u);
    EXPECT_EQ(disarms_itself.fired, 1);
}

TEST_F(Engine, RefusesEventsThatCannotFire)
{
    Probe probe;
    EXPECT_EQ(engine.add_event(nullptr, &probe), nullptr);
    EXPECT_EQ(engine.add_generic_event(nullptr, &probe), nullptr);
    EXPECT_EQ(engine.add_socket_event(nullptr, &probe, 0), nullptr);
    EXPECT_EQ(engine.set_event_state(timer(probe), EventState::Periodic, All), Error::InvalidArgument);
    EXPECT_EQ(engine.set_event_state(nullptr, All, All), Error::InvalidArgument);
    EXPECT_EQ(engine.free_event(nullptr), Error::InvalidArgument);
    EXPECT_EQ(engine.free_event(probe.event), Error::Success);
    EXPECT_EQ(engine.free_event(probe.event), Error::NotFound);
    EXPECT_EQ(engine.set_event_state(probe.event, All, All), Error::NotFound);
}

TEST_F(Engine, EventsFreedByAHandlerStayQuietEvenWhenTheirPlaceIsUsedAgain)
{
    Probe first, second, successor;
    engine.set_event_state(generic(first), All, All);
    engine.set_event_state(generic(second), All, All);
    first.action = [&] {
        engine.free_event(second.event);
        EXPECT_EQ(generic(successor), second.event);
        engine.set_event_state(successor.event, All, All);
        successor.action = [&] { EXPECT_EQ(first.fired, 1); };
    };
    run_for_ticks(2);
    EXPECT_EQ(second.fired, 0);
    EXPECT_EQ(successor.fired, 1);
}

TEST_F(Engine, StopsWithinATickAlsoWhenTheStopCameFirst)
{
    std::thread loop([&] { EXPECT_EQ(engine.run(), Error::Success); });
    engine.stop();
    loop.join();
    EXPECT_EQ(engine.run(), Error::Success);
}

TEST_F(Engine, OtherThreadsCanArmEventsWhileItRuns)
{
    std::thread loop([&] { EXPECT_EQ(engine.run(), Error::Success); });
    Probe probes[100]; // more than one block of memory
    std::atomic<int> left = 100;
    for (Probe& probe : probes) {
        probe.action = [&] {
            if (--left == 0)
                engine.stop();
        };
        engine.set_event_state(generic(probe), All, All);
    }
    loop.join();
    for (const Probe& probe : probes)
        EXPECT_EQ(probe.fired, 1);
}

TEST(WaitSet, ServesTheFirstHandleFirstAndTakesNoMoreThanTheSystem)
{
    Mutex mutex;
    MutexLock lock(mutex);
    WaitSet waits;
    EXPECT_EQ(waits.wait(lock), Error::Failure);

    std::vector<ScopedHandle> handles;
    size_t served = 99;
    for (size_t i = 0; i < 64; ++i) {
        handles.emplace_back(CreateEventW(nullptr, FALSE, i >= 1, nullptr));
        EXPECT_EQ(waits.add(handles[i].get(), [&, i] { served = i; return Error::Success; }), Error::Success);
    }
    EXPECT_EQ(waits.add(handles[0].get(), [] { return Error::Success; }), Error::PastEnd);
    EXPECT_EQ(waits.wait(lock), Error::Success);
    EXPECT_EQ(served, 1u);
    EXPECT_EQ(waits.remove(handles[2].get()), Error::Success);
    EXPECT_EQ(waits.remove(handles[2].get()), Error::Failure);
    EXPECT_EQ(waits.wait(lock), Error::Success);
    EXPECT_EQ(served, 3u);

    WaitSet broken; // a wait that cannot work must end the loop
    broken.add(nullptr, [] { return Error::Success; });
    EXPECT_EQ(broken.wait(lock), Error::Failure);
}
