#include "standins/zelt/FilterDriverStandIn.h"

#include "standins/DriverFile.h"
#include "storage/driver/DriverService.h"
#include "storage/driver/FilterDriverControl.h"

#include <cwchar>
#include <filesystem>
#include <stdexcept>
#include <windows.h>

namespace {

constexpr char ServiceName[] = "ZELT_Driver";
constexpr wchar_t ServiceKey[] = L"SYSTEM\\CurrentControlSet\\Services\\ZELT_Driver";

void require(ErrorCode result, const char* what)
{
    if (result != Error::Success)
        throw std::runtime_error(std::string("The filter driver's stand-in refused to ") + what + ": " + std::to_string(result));
}

template <size_t Size> void put_path(wchar_t (&field)[Size], const std::wstring& path)
{
    const std::wstring full = L"\\??\\" + std::filesystem::absolute(path).wstring();
    require(full.size() < Size ? Error::Success : Error::NameTooLong, "take so long a path");
    std::wmemcpy(field, full.c_str(), full.size() + 1);
}

}

FilterDriverStandIn::FilterDriverStandIn()
{
    m_path = put_driver_in_place(L"zelt.sys").string();
    RegSetKeyValueW(HKEY_LOCAL_MACHINE, ServiceKey, L"ImagePath", REG_EXPAND_SZ, L"system32\\drivers\\zelt.sys",
                    sizeof L"system32\\drivers\\zelt.sys");
}

FilterDriverStandIn::~FilterDriverStandIn()
{
    if (m_loaded)
        remove_driver_service(ServiceName);
    else
        RegDeleteTreeW(HKEY_LOCAL_MACHINE, ServiceKey);
}

void FilterDriverStandIn::load()
{
    if (!m_loaded)
        require(install_driver_service(m_path, ServiceName), "start");
    m_loaded = true;
}

void FilterDriverStandIn::start(const std::wstring& drive, const std::wstring& memory, uint64_t step)
{
    load();
    ZeltStart start{{}, {}, step};
    put_path(start.drive, drive);
    put_path(start.memory, memory);
    require(FilterDriverControl::ioctl(ZeltStartCode, &start, sizeof start, nullptr, nullptr), "take the drive");
}

void FilterDriverStandIn::answer(uint32_t request, uint32_t status, uint32_t times)
{
    const ZeltAnswer answer{request, status, times};
    require(FilterDriverControl::ioctl(ZeltAnswerCode, &answer, sizeof answer, nullptr, nullptr), "take an answer");
}
