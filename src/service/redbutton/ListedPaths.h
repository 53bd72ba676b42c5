// ListedPaths.h
// What may stand on the red button's list of files. Whoever presses the button destroys them with all their rights, so
// nobody lists what they could not delete themselves, nor leads the wipe elsewhere by a link.
#pragma once

#include "common/results/ErrorCode.h"

#include <string>
#include <vector>

class UserToken;

// The path without links among its folders. Only those of the system, an administrator or the user whom this thread acts as
// are followed: empty when there is another one, or when it is no full path.
std::wstring without_links(const std::wstring& path);
// The same, to be asked just before the wipe. The service itself, which could destroy any file, follows none: users can have
// many of the system's links lead elsewhere.
std::wstring path_to_destroy(const std::wstring& path);

// InvalidArgument when one is not safe to wipe. AccessDenied when the client could not delete what is there, nor have
// made it when nothing is. What is `listed` already was allowed once.
// A drive that is away says nothing, and some drives are the client's alone: `own` gets the paths that may mean another
// user's files when that one presses the button.
ErrorCode check_new_paths(const std::vector<std::wstring>& paths, const std::vector<std::wstring>& listed,
                          const UserToken& client, std::vector<std::wstring>& own);
