#include "ctxmenu/Selection.h"

#include <algorithm>
#include <shellapi.h>
#include <objidl.h>

namespace {

class Medium {
public:
    ~Medium() { ReleaseStgMedium(&m_medium); }

    STGMEDIUM* get() { return &m_medium; }
    HDROP files() const { return static_cast<HDROP>(m_medium.hGlobal); }

private:
    STGMEDIUM m_medium{};
};

}

HRESULT Selection::read(IDataObject& data)
{
    m_paths.clear();
    FORMATETC format{CF_HDROP, nullptr, DVASPECT_CONTENT, -1, TYMED_HGLOBAL};
    Medium medium;
    const HRESULT result = data.GetData(&format, medium.get());
    if (FAILED(result))
        return result;
    const UINT count = DragQueryFileW(medium.files(), UINT(-1), nullptr, 0);
    m_paths.reserve(count);
    for (UINT i = 0; i < count; ++i) {
        std::wstring path(DragQueryFileW(medium.files(), i, nullptr, 0), L'\0');
        DragQueryFileW(medium.files(), i, path.data(), UINT(path.size()) + 1);
        m_paths.push_back(std::move(path));
    }
    return result;
}

bool Selection::is_drive_root() const
{
    if (m_paths.size() != 1 || m_paths[0].size() != 3)
        return false;
    const std::wstring& path = m_paths[0];
    return path[0] >= L'A' && path[0] <= L'Z' && path[1] == L':' && (path[2] == L'\\' || path[2] == L'/');
}

bool Selection::is_file_with_extension(std::wstring_view extension) const
{
    if (m_paths.size() != 1)
        return false;
    const std::wstring_view path = m_paths[0];
    const size_t point = path.rfind(L'.');
    return point != path.npos && path.substr(point + 1) == extension && !is_folder(m_paths[0]);
}

bool Selection::has_folder() const
{
    return std::ranges::any_of(m_paths, is_folder);
}

bool is_folder(const std::wstring& path)
{
    return GetFileAttributesW(path.c_str()) & FILE_ATTRIBUTE_DIRECTORY; // INVALID_FILE_ATTRIBUTES has every bit
}
