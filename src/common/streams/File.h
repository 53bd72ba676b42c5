// File.h
// A file on disk. Reads stop at a limit that the owner may set, so that a reader of one record
// cannot run into what follows it.
#pragma once

#include "common/streams/IOStream.h"
#include "common/threads/ScopedHandle.h"

#include <string>

class File : public IOStream {
public:
    enum Access { ReadOnly = 0, WriteOnly = 1, ReadWrite = 2 };

    File() = default;
    File(const std::wstring& path, int access); // raises "Open file error."
    ~File() override { close(); }
    File(const File&) = delete;
    File& operator=(const File&) = delete;

    ErrorCode write(const void* data, uint64_t size) override;
    ErrorCode read(void* buffer, uint64_t size, uint64_t& count) override;
    ErrorCode flush() override;

    // Creates the file when it is missing; without `overwrite` an existing file is AlreadyExists.
    virtual ErrorCode create(const std::wstring& path, int access, bool overwrite);
    virtual ErrorCode open(const std::wstring& path, int access);
    ErrorCode open(ScopedHandle handle); // opened in ways that have no name here
    virtual ErrorCode seek(int64_t offset);
    virtual int64_t tell() const { return m_position; }
    virtual int64_t size() const { return m_size; }
    virtual void clear_read_limit() { m_read_limit = m_size; }
    virtual void set_read_limit(int64_t bytes_from_here);

    ErrorCode close();
    bool is_open() const { return m_descriptor >= 0; }
    ScopedHandle::Handle handle() const; // stays this file's
    bool at_end() const { return m_position >= m_size; }

private:
    ErrorCode measure();

    int m_descriptor = -1;
    int64_t m_position = 0;
    int64_t m_read_limit = 0;
    int64_t m_size = 0;
};
