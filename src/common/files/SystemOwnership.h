// SystemOwnership.h
// Every user may make folders among the data that all programs share, and files in most of them. What the service
// believes and runs must come from the system or an administrator.
#pragma once

#include "common/results/ErrorCode.h"
#include "common/threads/ScopedHandle.h"

#include <string>

enum class FilesFor { Administrators, Everybody };

// Makes the folder or takes it over: the administrators own it, and only they and the system may change anything.
// Other users see the names of its files, and can read them only when they are for everybody. A file or a link in its
// place goes; where the link leads nothing changes.
ErrorCode take_folder_for_system(const std::wstring& path, FilesFor files_for = FilesFor::Administrators);

// For single files in such a folder. Whoever replaces one gives it the rights that its folder passes on.
ErrorCode let_everybody_read(const std::wstring& path);
ErrorCode hide_from_users(const std::wstring& path);

// Something that was moved keeps the access rights of its old place. This gives it those of its new folder.
ErrorCode take_rights_of_folder(const std::wstring& path);

// Whether the system, an administrator or this program's own user owns the file.
bool belongs_to_system(const std::wstring& path);
// The same of the entry itself, when it is a link. The user whom this thread acts as may own it too.
bool entry_belongs_to_system_or_user(const std::wstring& path);

// The same of a pipe, from either end: who made its first instance.
bool pipe_belongs_to_system(const ScopedHandle& pipe);

// Whether this thread acts as the program's own user, and not as one of its clients.
bool acts_for_itself();
