#include "storage/driver/VolumeFilters.h"

#include <cstring>
#include <windows.h>

#include <setupapi.h>

namespace {

constexpr GUID VolumeInterfaces = {0x53F5630D, 0xB6BF, 0x11D0, {0x94, 0xF2, 0x00, 0xA0, 0xC9, 0x1E, 0xFB, 0x8B}};

// One device after the other of the system's list, which is held as long.
class VolumeDevice {
public:
    VolumeDevice()
        : m_set(SetupDiGetClassDevsA(&VolumeInterfaces, nullptr, nullptr, DIGCF_PRESENT | DIGCF_DEVICEINTERFACE | DIGCF_PROFILE))
    {
        m_device.cbSize = sizeof m_device;
    }
    ~VolumeDevice()
    {
        if (has_list())
            SetupDiDestroyDeviceInfoList(m_set);
    }
    VolumeDevice(const VolumeDevice&) = delete;
    VolumeDevice& operator=(const VolumeDevice&) = delete;

    bool has_list() const { return m_set != INVALID_HANDLE_VALUE; }
    bool next() { return has_list() && SetupDiEnumDeviceInfo(m_set, m_next++, &m_device); }
    ErrorCode find(const std::string& name);

    // Error::NotFound when the device has no such property.
    ErrorCode read(DWORD property, DWORD type, std::string& value);
    ErrorCode write_filters(const std::string& list);
    ErrorCode restart();

private:
    bool change_state(DWORD state);

    const HDEVINFO m_set;
    DWORD m_next = 0;
    SP_DEVINFO_DATA m_device{};
};

ErrorCode VolumeDevice::find(const std::string& name)
{
    while (next()) {
        std::string found;
        if (read(SPDRP_PHYSICAL_DEVICE_OBJECT_NAME, REG_SZ, found) == Error::Success && found.c_str() == name)
            return Error::Success;
    }
    return Error::Failure;
}

ErrorCode VolumeDevice::read(DWORD property, DWORD type, std::string& value)
{
    DWORD size = 0, found_type = 0;
    if (!SetupDiGetDeviceRegistryPropertyA(m_set, &m_device, property, &found_type, nullptr, 0, &size)
        && GetLastError() != ERROR_INSUFFICIENT_BUFFER)
        return GetLastError() == ERROR_INVALID_DATA ? Error::NotFound : Error::Failure;
    value.assign(size, '\0');
    if (!SetupDiGetDeviceRegistryPropertyA(m_set, &m_device, property, &found_type, reinterpret_cast<BYTE*>(value.data()),
                                           size, &size))
        return Error::Failure;
    value.resize(size);
    return found_type == type ? Error::Success : Error::Failure;
}

ErrorCode VolumeDevice::write_filters(const std::string& list)
{
    const bool empty = list.size() <= 1;
    const auto data = empty ? nullptr : reinterpret_cast<const BYTE*>(list.data());
    return SetupDiSetDeviceRegistryPropertyA(m_set, &m_device, SPDRP_UPPERFILTERS, data, empty ? 0 : list.size())
               ? Error::Success : Error::Failure;
}

bool VolumeDevice::change_state(DWORD state)
{
    SP_PROPCHANGE_PARAMS change{};
    change.ClassInstallHeader = {sizeof change.ClassInstallHeader, DIF_PROPERTYCHANGE};
    change.StateChange = state;
    change.Scope = DICS_FLAG_CONFIGSPECIFIC;
    return SetupDiSetClassInstallParamsA(m_set, &m_device, &change.ClassInstallHeader, sizeof change)
        && SetupDiCallClassInstaller(DIF_PROPERTYCHANGE, m_set, &m_device);
}

ErrorCode VolumeDevice::restart()
{
    SP_DEVINSTALL_PARAMS_A parameters{};
    parameters.cbSize = sizeof parameters;
    return change_state(DICS_STOP) && change_state(DICS_START)
                   && SetupDiGetDeviceInstallParamsA(m_set, &m_device, &parameters)
               ? Error::Success : Error::Failure;
}

// An empty list when the device has none. Any other failure must not be taken for that, or it would cost the
// filters that are there.
ErrorCode read_filters(VolumeDevice& volume, std::string& list)
{
    const ErrorCode result = volume.read(SPDRP_UPPERFILTERS, REG_MULTI_SZ, list);
    if (result == Error::NotFound) {
        list.assign(1, '\0');
        return Error::Success;
    }
    if (result != Error::Success)
        return result;
    const size_t length = multisz_length(list.data(), list.size());
    list.resize(length);
    return length > 0 ? Error::Success : Error::Failure;
}

}

ErrorCode add_volume_upper_filter(const std::string& filter, const std::string& device)
{
    VolumeDevice volume;
    std::string list;
    if (volume.find(device) != Error::Success || read_filters(volume, list) != Error::Success)
        return Error::Failure;
    multisz_remove(filter, list);
    multisz_prepend(filter, list);
    const ErrorCode result = volume.write_filters(list);
    return result == Error::Success ? volume.restart() : result;
}

ErrorCode remove_volume_upper_filter(const std::string& filter)
{
    VolumeDevice volume;
    ErrorCode result = volume.has_list() ? Error::Success : Error::Failure;
    while (result == Error::Success && volume.next()) {
        std::string list;
        result = read_filters(volume, list);
        if (result == Error::Success && multisz_remove(filter, list) > 0)
            result = volume.write_filters(list);
    }
    return result;
}

bool may_be_volume_upper_filter(const std::string& filter)
{
    VolumeDevice volume;
    if (!volume.has_list())
        return true;
    while (volume.next()) {
        std::string list;
        if (read_filters(volume, list) != Error::Success || multisz_remove(filter, list) > 0)
            return true;
    }
    return GetLastError() != ERROR_NO_MORE_ITEMS;
}

size_t multisz_length(const char* list, size_t size)
{
    for (size_t i = 0; i < size; i += strnlen(list + i, size - i) + 1)
        if (list[i] == '\0')
            return i + 1;
    return 0;
}

size_t multisz_remove(const std::string& name, std::string& list)
{
    size_t removed = 0;
    for (size_t i = 0; list[i] != '\0';) {
        const size_t length = std::strlen(&list[i]);
        if (lstrcmpiA(&list[i], name.c_str()) == 0) {
            list.erase(i, length + 1);
            ++removed;
        } else {
            i += length + 1;
        }
    }
    return removed;
}

void multisz_prepend(const std::string& name, std::string& list)
{
    list.insert(0, name.c_str(), name.size() + 1);
}
