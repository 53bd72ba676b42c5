// PresentDisks.h
// The disks that are present, as the system's device manager lists them, and the questions that they answer.
#pragma once

#include "common/results/ErrorCode.h"
#include "common/threads/ScopedHandle.h"

#include <cstdint>
#include <string>
#include <vector>

struct PresentDisk {
    std::wstring path; // opens the disk
    std::wstring instance_id; // empty when the system does not tell it
};

class PresentDisks {
public:
    virtual ~PresentDisks() = default;

    virtual ErrorCode list(std::vector<PresentDisk>& disks) const;

    // Without any access right: enough for questions.
    virtual ScopedHandle open(const std::wstring& path) const;

    // A device control; `buffer` carries the question and gets the answer, of which `size` bytes are valid.
    virtual bool ask(const ScopedHandle& disk, uint32_t code, std::vector<uint8_t>& buffer, uint32_t& size) const;

    virtual ErrorCode disk_size(const std::wstring& path, uint64_t& bytes) const;
};
