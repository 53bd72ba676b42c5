// HandleDevice.h
// What a volume and a physical drive have in common: sectors behind an open system handle.
#pragma once

#include "common/threads/ScopedHandle.h"
#include "storage/volumes/BlockIODevice.h"

class HandleDevice : public BlockIODevice {
public:
    ErrorCode read(void* buffer, uint32_t size) override;
    ErrorCode write(const void* data, uint32_t size) override;
    ErrorCode seek(uint64_t offset, uint64_t* previous = nullptr) override;
    ErrorCode length(uint64_t& bytes) override;
    ErrorCode flush() override;
    ErrorCode tell(uint64_t& position) override;

protected:
    ScopedHandle m_handle;
    uint64_t m_length = 0; // bytes, taken when the device was opened
};
