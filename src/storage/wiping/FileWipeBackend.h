// FileWipeBackend.h
// A file that nobody else has open, written through to the disk, so that one pass is there before the next. What was
// opened is what is deleted, wherever its path leads by then.
#pragma once

#include "common/threads/ScopedHandle.h"
#include "storage/wiping/WipeBackend.h"

#include <string>
#include <vector>

class FileWipeBackend final : public WipeBackend {
public:
    // With a place (Place.h) only a file that lies there or below it is opened; any other is NotFound.
    explicit FileWipeBackend(const std::wstring& path, const std::wstring& place = {}) : m_path(path), m_place(place) {}

    // ReadOnlyFile, AccessDenied or Busy when somebody has it open.
    ErrorCode open();
    ErrorCode open_patiently(); // a virus scanner, say, may just be looking into it
    void close() { m_file.close(); }
    ErrorCode remove(); // the open file, under a random name, which it keeps when it cannot be deleted
    bool is_open() const { return static_cast<bool>(m_file); }
    bool is_damaged() const { return m_damaged; } // something was written
    // The service could overwrite any file, and users can give others' files a second name. Of the open file.
    bool may_be_anybodys() const;
    const std::wstring& path() const { return m_path; }
    const ScopedHandle& handle() const { return m_file; }

    ErrorCode size(uint64_t& bytes) const; // of a closed file too
    struct Part {
        uint64_t offset, size;
    };
    // What the file system has stored of the first `bytes`: all, but for a sparse file, whose gaps would only fill the disk.
    std::vector<Part> stored_parts(uint64_t bytes) const;

    ErrorCode extend(int64_t bytes); // with zeros
    void make_writable();

    ErrorCode write(const void* data, int64_t size) override;
    ErrorCode read(void* buffer, int64_t size) override;
    ErrorCode seek(int64_t offset) override;

private:
    std::wstring m_path;
    const std::wstring m_place;
    ScopedHandle m_file;
    bool m_damaged = false;
};
