// OptionsSettings.h
// The service's options file, tovex.ini, for everybody who reads or writes a part of it.
// Text outside ASCII may stand in it in the code page Windows-1251, as administrators write it.
// Saving turns it into escapes, which hold every letter and read the same under any code page.
#pragma once

#include <QSettings>
#include <string>

class OptionsSettings final : public QSettings {
public:
    explicit OptionsSettings(const std::wstring& path);

    // To be asked before anything is changed: on a full disk Qt would leave its lock behind for good, and the
    // next one to save would never come back. The changes are written when the object ends, or by sync().
    bool has_room_to_save() const;
};
