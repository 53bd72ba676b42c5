// FileEnumInterface.h
// Where a file dialog finds its drives and folders: on this computer or on another one.
#pragma once

#include "client/requests/CodeTexts.h"
#include "protocol/records/RemoteFiles.h"

#include <QObject>
#include <list>
#include <string>

// Why a folder shows nothing.
inline const CodeTexts folderErrors = {
    {Error::AccessDenied, QT_TRANSLATE_NOOP("QObject", "Access denied. You does not have permissions to view this directory.")},
    {Error::InputOutput, QT_TRANSLATE_NOOP("QObject", "Drive not ready. Choose another disk.")},
    {AnyOtherCode, QT_TRANSLATE_NOOP("QObject", "Error get file list.\nError code: %1.")},
};

class FileEnumInterface {
public:
    // A failure comes with a text for the user.
    virtual ErrorCode getDiskLetters(std::list<DriveInfo>& drives, std::wstring& error) = 0;
    virtual ErrorCode getEntryList(const std::wstring& path, std::list<FileSystemEntry>& entries, std::wstring& error) = 0;

protected:
    ~FileEnumInterface() = default; // lent to dialogs, which never delete it
};
