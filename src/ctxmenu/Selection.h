// Selection.h
// The files, folders and drives that the user has selected in Explorer.
#pragma once

#include <string>
#include <string_view>
#include <vector>
#include <windows.h>

struct IDataObject;

class Selection {
public:
    // After a failure nothing is selected.
    HRESULT read(IDataObject& data);

    const std::vector<std::wstring>& paths() const { return m_paths; }

    bool is_drive_root() const; // one alone
    bool is_file_with_extension(std::wstring_view extension) const; // one alone; exact case
    bool has_folder() const;

private:
    std::vector<std::wstring> m_paths;
};

bool is_folder(const std::wstring& path); // also when nobody can tell
