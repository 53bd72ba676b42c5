// SettingsFile.h
// An INI file that several programs and threads may change, without ever keeping one of them waiting for good.
#pragma once

#include "common/results/ErrorCode.h"

#include <QSettings>
#include <string>

class SettingsFile : public QSettings {
public:
    explicit SettingsFile(const std::wstring& path);

    // To be asked before anything is changed: on a full disk Qt would leave its lock behind for good, and the
    // next one to save would never come back. The changes are written when the object ends, or by save().
    bool has_room_to_save() const { return has_room_to_save(fileName().toStdWString()); }
    static bool has_room_to_save(const std::wstring& path);

    // AccessDenied when the file cannot be written for a second. Ask this answer, not `status`, which tells of the first
    // attempt.
    ErrorCode save();

    // Sets and saves them all, or changes none: what was refused would count as set until the program ends, and be
    // saved with the next change. Writes nothing when they are set already. NoSpace on a full disk, else as save().
    ErrorCode store(const QVariantMap& values);
};
