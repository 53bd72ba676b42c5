// PartitionWiper.h
// Destroys a whole volume, the object header at its end first.
#pragma once

#include "storage/wiping/WipeAlgorithm.h"

#include <string>

class PartitionWiper {
public:
    explicit PartitionWiper(const WipeAlgorithm& algorithm) : m_algorithm(algorithm) {}

    // `device` is the volume's NT device name. The caller has unmounted it.
    ErrorCode wipe(const std::wstring& device, TaskController* controller) const;

private:
    const WipeAlgorithm& m_algorithm;
};
