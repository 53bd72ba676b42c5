// ListedPaths.h
// What may stand on the red button's list of files. Whoever presses the button destroys them with all their rights, so
// nobody lists what they could not delete themselves, nor leads the wipe elsewhere by a link.
#pragma once

#include <string>
#include <vector>

class UserToken;

// A full path without a link among its folders, unless the system or an administrator made that link. To be asked again
// just before the wipe.
bool is_safe_to_wipe(const std::wstring& path);

// Whether the client could delete what is there, or could have made it when nothing is. What is `listed` already was
// allowed once, and a drive that is away says nothing.
bool may_list(const std::vector<std::wstring>& paths, const std::vector<std::wstring>& listed, const UserToken& client);
