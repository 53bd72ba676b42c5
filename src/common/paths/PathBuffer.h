// PathBuffer.h
// A path within the system's classic limit of 260 characters. The status is sticky: a series of
// operations can be checked once at its end. An operation that fails empties the text.
#pragma once

#include "common/paths/Folders.h"
#include "common/results/ErrorCode.h"

#include <string>

class PathBuffer {
public:
    static constexpr size_t Capacity = 261; // with the terminator

    PathBuffer() = default;
    explicit PathBuffer(const std::wstring& text) { assign(text); }

    void assign(const std::wstring& text);
    void assign_from(const PathBuffer& other) { assign(other.c_str()); } // the status stays
    void assign_join(const PathBuffer& other, const std::wstring& component); // takes the status too
    void set_folder(FolderKind kind);
    void set_drive(wchar_t letter) { assign({letter, L':'}); }

    // Both put a "\" between, unless the text is empty or ends with one.
    void append(const std::wstring& component);
    void append_format(const wchar_t* format, ...);

    void add_extension(const std::wstring& extension); // without its point
    void replace_all(const std::wstring& find, const std::wstring& replacement);
    bool has_extension(const std::wstring& extension) const; // exact case
    // The new length; without an extension the position of the last separator, or 0.
    size_t strip_extension();

    // The text without its last component, and that component cut to size - 1 characters.
    void folder_to(PathBuffer& other) const;
    void file_name_to(wchar_t* buffer, size_t size) const;

    ErrorCode status() const { return m_status; } // Success, Failure of a folder look-up, PathBufferOverflow
    const wchar_t* c_str() const { return m_text; }
    wchar_t* data() { return m_text; }
    size_t length() const;
    static constexpr size_t capacity() { return Capacity; }

private:
    ErrorCode m_status = Error::Success;
    wchar_t m_text[Capacity] = L"";
};
