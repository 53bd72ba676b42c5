// DriveLetters.h
// Which drive letters are in use, by what kind of drive, and which are free.
#pragma once

#include "common/results/ErrorCode.h"
#include "common/users/UserToken.h"
#include "protocol/records/RemoteFiles.h"

#include <cstdint>
#include <string>
#include <vector>

// One-character texts in ascending order. A and B count like every other letter. Free is what neither this program nor
// the user has: nobody else sees a user's network drives.
void list_free_drive_letters(std::vector<std::string>& letters, const UserToken& user = {});

// The highest free letter, or 0 when all are in use.
char last_free_drive_letter(const UserToken& user = {});
bool is_free_drive_letter(char letter, const UserToken& user = {});

// A partition lost its letter when it got its header. Its old one is forgotten, but its files must be found: gives it
// a free one, unless it is mounted somewhere.
void show_again(const std::wstring& device);

struct DriveLetterEntry {
    std::wstring letter;
    DriveKind kind = DriveKind::FixedOrOther;
};

// Appends to the list.
ErrorCode list_drive_letters(std::vector<DriveLetterEntry>& letters);
