// OptionsSettings.h
// The service's options file, tovex.ini, for everybody who reads or writes a part of it.
// Text outside ASCII may stand in it in the code page Windows-1251, as administrators write it.
// Saving turns it into escapes, which hold every letter and read the same under any code page.
#pragma once

#include "common/settings/SettingsFile.h"

#include <mutex>

// Settings of one process on one file share their unsaved changes: what one has removed but not written again yet,
// another would save. So there is one at a time, for every thread that has none already.
class OneOptionsWriter {
public:
    OneOptionsWriter() : m_lock(mutex()) {}

private:
    static std::recursive_mutex& mutex();

    const std::lock_guard<std::recursive_mutex> m_lock;
};

class OptionsSettings final : OneOptionsWriter, public SettingsFile {
public:
    explicit OptionsSettings(const std::wstring& path);
};
