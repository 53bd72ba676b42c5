// OptionsSettings.h
// The service's options file, tovex.ini, and the list of encrypted objects, for everybody who reads or writes a part of one.
// Text outside ASCII may stand in it in the code page Windows-1251, as administrators write it.
// Saving turns it into escapes, which hold every letter and read the same under any code page.
#pragma once

#include "common/settings/SettingsFile.h"

#include <functional>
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

// How the service writes such a file: the changed copy grows where no user can open it, and takes the file's place with the
// rights that it keeps. Whoever may read a file can also hold it, and then it can be neither read nor replaced.
// After a failure the file is as it was, and nothing of the change is left for the next one: NoSpace on a full disk,
// MalformedData when it is no INI file, else AccessDenied.
ErrorCode change_options(const std::wstring& path, const std::function<void(QSettings&)>& change);
