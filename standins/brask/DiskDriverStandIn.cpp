#include "standins/brask/DiskDriverStandIn.h"

#include "standins/DriverFile.h"
#include "storage/driver/DiskDriverControl.h"
#include "storage/driver/DriverService.h"

#include <filesystem>
#include <stdexcept>
#include <windows.h>

namespace {

constexpr char ServiceName[] = "brask";

void require(ErrorCode result, const char* what)
{
    if (result != Error::Success)
        throw std::runtime_error(std::string("The driver's stand-in refused to ") + what + ": " + std::to_string(result));
}

template <class Record>
void send(uint32_t code, const Record& record, const char* what)
{
    require(DiskDriverControl::ioctl(code, &record, sizeof record, nullptr, nullptr), what);
}

}

DiskDriverStandIn::DiskDriverStandIn()
{
    std::vector<uint16_t> ciphers;
    if (DiskDriverControl::list_algorithms(ciphers) == Error::Success)
        return;
    const auto driver = put_driver_in_place(L"brask.sys");
    remove_driver_service(ServiceName); // of an earlier Windows session
    require(install_driver_service(driver.string(), ServiceName), "start");
}

void DiskDriverStandIn::stop()
{
    require(remove_driver_service(ServiceName), "stop");
}

void DiskDriverStandIn::answer(uint32_t request, uint32_t status, uint32_t times)
{
    send(BRASK_STANDIN_ANSWER, StandInAnswer{request, status, times}, "take an answer");
}

void DiskDriverStandIn::set_conversion(uint16_t volume, uint64_t end, uint64_t position, bool active)
{
    send(BRASK_STANDIN_CONVERSION, StandInConversion{volume, end, position, active}, "change a conversion");
}

void DiskDriverStandIn::set_ciphers(const std::vector<uint16_t>& ids)
{
    std::vector<uint16_t> record{static_cast<uint16_t>(ids.size()), 0, 0, 0}; // a 64-bit count
    record.insert(record.end(), ids.begin(), ids.end());
    require(DiskDriverControl::ioctl(BRASK_STANDIN_CIPHERS, record.data(), record.size() * 2, nullptr, nullptr),
            "change the ciphers");
}

std::vector<uint8_t> DiskDriverStandIn::last_attach() const
{
    std::vector<uint8_t> record(0x21000);
    uint64_t size = record.size();
    require(DiskDriverControl::ioctl(BRASK_STANDIN_LAST_ATTACH, nullptr, 0, record.data(), &size), "show an attach record");
    record.resize(size);
    return record;
}

std::string DiskDriverStandIn::letters() const
{
    StandInVolumes volumes{};
    uint64_t size = sizeof volumes;
    require(DiskDriverControl::ioctl(BRASK_STANDIN_VOLUMES, nullptr, 0, &volumes, &size), "list its volumes");
    return std::string(volumes.letters, volumes.count);
}
