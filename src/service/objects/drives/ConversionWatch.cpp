#include "service/objects/drives/ConversionWatch.h"

#include "common/system/StaysAwake.h"
#include "storage/driver/DiskDriverControl.h"

#include <condition_variable>
#include <mutex>

namespace {

constexpr std::chrono::seconds Pause{10};

bool is_converting(uint16_t volume)
{
    DriverVolumeStatus status;
    return DiskDriverControl::query_volume(volume, status) == Error::Success
        && (status.conversion_end == 0 || status.conversion_position < status.conversion_end);
}

void watch(std::stop_token stop, uint16_t volume)
{
    const StaysAwake awake;
    std::mutex lock;
    std::condition_variable_any stopped;
    std::unique_lock waiting(lock);
    while (!stop.stop_requested() && is_converting(volume))
        stopped.wait_for(waiting, stop, Pause, [] { return false; });
}

}

ConversionWatch::ConversionWatch(uint16_t volume) : m_thread(watch, volume) {}
