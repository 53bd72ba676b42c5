// LocalFileEnum.h
// The drives and folders of this computer, as the user sees them.
#pragma once

#include "gui/files/FileEnumInterface.h"

class LocalFileEnum final : public FileEnumInterface {
public:
    ErrorCode getDiskLetters(std::list<DriveInfo>& drives, std::wstring& error) override;
    // The folder ends with "\".
    ErrorCode getEntryList(const std::wstring& folder, std::list<FileSystemEntry>& entries, std::wstring& error) override;
};
