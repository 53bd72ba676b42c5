// AutostartEntry.h
// One program in the current user's list of those that Windows starts at every logon.
#pragma once

#include "common/system/Registry.h"

class AutostartEntry {
public:
    explicit AutostartEntry(const std::wstring& name) : m_name(name) {}

    ErrorCode set(const std::wstring& command, bool enable);
    bool isSet(); // whatever command it holds

private:
    Registry m_registry;
    const std::wstring m_name;
};
