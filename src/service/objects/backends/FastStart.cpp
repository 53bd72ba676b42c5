#include "service/objects/backends/FastStart.h"

#include "common/system/Registry.h"

#include <cstring>
#include <optional>

namespace {

// Both values are in one key, so that they stay together when Windows puts back an older state of its settings.
constexpr wchar_t Key[] = L"SYSTEM\\CurrentControlSet\\Control\\Session Manager\\Power";
constexpr wchar_t Setting[] = L"HiberbootEnabled";
constexpr wchar_t SettingBefore[] = L"HiberbootEnabledBeforeEncryption";
constexpr uint32_t Off = 0, Missing = 2; // of what was there before

std::optional<uint32_t> read(const wchar_t* name)
{
    Registry key;
    std::vector<uint8_t> bytes;
    uint32_t value = 0;
    if (key.open(Registry::LocalMachine, Key, Registry::ForReading) != Error::Success
        || key.query_bytes(name, bytes) != Error::Success || bytes.size() != sizeof value)
        return {};
    std::memcpy(&value, bytes.data(), sizeof value);
    return value;
}

ErrorCode remove(const wchar_t* name)
{
    Registry key;
    const ErrorCode result = key.open(Registry::LocalMachine, Key, Registry::ForWriting);
    return result == Error::Success ? key.delete_value(name) : result;
}

}

ErrorCode FastStart::switch_off()
{
    const std::optional<uint32_t> setting = read(Setting);
    ErrorCode result = Error::Success;
    if (!read(SettingBefore))
        result = set_registry_dword(Key, SettingBefore, setting.value_or(Missing));
    return result == Error::Success && setting != Off ? set_registry_dword(Key, Setting, Off) : result;
}

ErrorCode FastStart::restore()
{
    const std::optional<uint32_t> before = read(SettingBefore);
    if (!before)
        return Error::Success;
    ErrorCode result = Error::Success;
    if (read(Setting) == Off)
        result = *before == Missing ? remove(Setting) : set_registry_dword(Key, Setting, *before);
    return result == Error::Success ? remove(SettingBefore) : result;
}
