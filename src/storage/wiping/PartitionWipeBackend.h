// PartitionWipeBackend.h
// A volume as the passes of a wipe see it.
#pragma once

#include "storage/volumes/Volume.h"
#include "storage/wiping/WipeBackend.h"

class PartitionWipeBackend final : public WipeBackend {
public:
    explicit PartitionWipeBackend(const std::wstring& device) : m_device(device) {}

    ErrorCode open();
    ErrorCode close() { return m_volume.close(); }
    ErrorCode length(uint64_t& bytes) { return m_volume.length(bytes); }
    ErrorCode flush() { return m_volume.flush(); }

    ErrorCode write(const void* data, int64_t size) override;
    ErrorCode read(void* buffer, int64_t size) override;
    ErrorCode seek(int64_t offset) override { return m_volume.seek(offset); }

private:
    std::wstring m_device;
    Volume m_volume;
};
