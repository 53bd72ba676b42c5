// FileEnumInterface.h
// Where a file dialog finds its drives and folders: on this computer or on another one.
#pragma once

#include "common/results/ErrorCode.h"
#include "protocol/records/RemoteFiles.h"

#include <list>
#include <string>

class FileEnumInterface {
public:
    // A failure comes with a text for the user.
    virtual ErrorCode getDiskLetters(std::list<DriveInfo>& drives, std::wstring& error) = 0;
    virtual ErrorCode getEntryList(const std::wstring& path, std::list<FileSystemEntry>& entries, std::wstring& error) = 0;

protected:
    ~FileEnumInterface() = default; // lent to dialogs, which never delete it
};
