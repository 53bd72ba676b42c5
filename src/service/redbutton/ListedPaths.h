// ListedPaths.h
// What may stand on the red button's list of files. Whoever presses the button destroys them with all their rights, so
// nobody lists what they could not delete themselves, nor leads the wipe elsewhere by a link.
#pragma once

#include "common/results/ErrorCode.h"

#include <string>
#include <vector>

class UserToken;

// A full path without a link among its folders, unless the system or an administrator made that link. To be asked again
// just before the wipe.
bool is_safe_to_wipe(const std::wstring& path);

// InvalidArgument when one is not safe to wipe. AccessDenied when the client could not delete what is there, nor have
// made it when nothing is. What is `listed` already was allowed once, and a drive that is away says nothing.
ErrorCode check_new_paths(const std::vector<std::wstring>& paths, const std::vector<std::wstring>& listed,
                          const UserToken& client);
