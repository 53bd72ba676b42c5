// FilterDriver.h
// The filter driver on this computer: its file in Windows' own folder, and its service, which starts with Windows.
#pragma once

#include "common/results/ErrorCode.h"

#include <string>

class FilterDriver {
public:
    // `source` is the file that comes with the product.
    explicit FilterDriver(std::wstring source);

    // Each answers the exit code that installers expect.
    int install() const; // an older file is replaced
    int update() const;  // only the file; without a service it fails behind that
    int remove() const;  // fails, and touches nothing, as long as a volume needs the driver

private:
    bool copy_file() const;

    const std::wstring m_source;
    std::wstring m_target;
};
