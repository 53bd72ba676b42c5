#include "common/paths/PathBuffer.h"

#include "common/paths/Paths.h"
#include "common/text/TextFormat.h"

#include <algorithm>
#include <cwchar>

void PathBuffer::assign(const std::wstring& text)
{
    if (text.size() >= Capacity) {
        m_text[0] = L'\0';
        m_status = Error::PathBufferOverflow;
        return;
    }
    m_text[text.copy(m_text, text.size())] = L'\0';
}

void PathBuffer::assign_join(const PathBuffer& other, const std::wstring& component)
{
    *this = other;
    append(component);
}

void PathBuffer::set_folder(FolderKind kind)
{
    std::wstring folder;
    if (folder_path(kind, folder) == 0) {
        assign(folder);
        return;
    }
    m_text[0] = L'\0';
    m_status = Error::Failure;
}

void PathBuffer::append(const std::wstring& component)
{
    std::wstring path = m_text;
    append_component(path, component);
    assign(path);
}

void PathBuffer::append_format(const wchar_t* format, ...)
{
    va_list arguments;
    va_start(arguments, format);
    append(format_wstring_v(format, arguments));
    va_end(arguments);
}

void PathBuffer::add_extension(const std::wstring& extension)
{
    assign(m_text + (L'.' + extension));
}

void PathBuffer::replace_all(const std::wstring& find, const std::wstring& replacement)
{
    std::wstring text = m_text;
    for (size_t found = 0; (found = text.find(find, found)) != std::wstring::npos; found += replacement.size())
        text.replace(found, find.size(), replacement);
    assign(text);
}

bool PathBuffer::has_extension(const std::wstring& extension) const
{
    const std::wstring text = m_text;
    const size_t last = text.find_last_of(L".\\/");
    return last != std::wstring::npos && text[last] == L'.' && text.compare(last + 1, std::wstring::npos, extension) == 0;
}

size_t PathBuffer::strip_extension()
{
    const size_t last = std::wstring(m_text).find_last_of(L".\\/");
    if (last == std::wstring::npos)
        return 0;
    if (m_text[last] == L'.')
        m_text[last] = L'\0';
    return last;
}

void PathBuffer::folder_to(PathBuffer& other) const
{
    other.assign(parent_path(m_text));
}

void PathBuffer::file_name_to(wchar_t* buffer, size_t size) const
{
    if (size > 0)
        buffer[path_file_name_w(m_text).copy(buffer, size - 1)] = L'\0';
}

size_t PathBuffer::length() const
{
    return std::wcslen(m_text);
}
