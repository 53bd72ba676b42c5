// OptionsSettings.h
// The service's options file, tovex.ini, for everybody who reads or writes a part of it.
// Text outside ASCII may stand in it in the code page Windows-1251, as administrators write it.
// Saving turns it into escapes, which hold every letter and read the same under any code page.
#pragma once

#include "common/settings/SettingsFile.h"

class OptionsSettings final : public SettingsFile {
public:
    explicit OptionsSettings(const std::wstring& path);
};
