// XorFilter.h
// Masks what passes to and from another stream, so that stored settings are not readable at a glance.
// This is no protection. Files written by earlier versions rely on the mask staying as it is.
#pragma once

#include "common/streams/IOStream.h"

class XorFilter final : public IOStream {
public:
    explicit XorFilter(IOStream& inner) : m_inner(inner) {}

    ErrorCode write(const void* data, uint64_t size) override;
    ErrorCode read(void* buffer, uint64_t size, uint64_t& count) override;

private:
    IOStream& m_inner;
};
