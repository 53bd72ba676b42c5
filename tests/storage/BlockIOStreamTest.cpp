#include "common/results/ErrorCodeException.h"
#include "storage/volumes/BlockIOStream.h"

#include <cstring>
#include <gtest/gtest.h>
#include <vector>

namespace {

// Sectors in memory that refuse what a raw device refuses.
class MemoryDevice final : public BlockIODevice {
public:
    explicit MemoryDevice(size_t size) : bytes(size)
    {
        for (size_t i = 0; i < size; ++i)
            bytes[i] = static_cast<uint8_t>(i / 512 + i);
    }

    ErrorCode read(void* buffer, uint32_t size) override { return transfer(buffer, bytes.data() + m_position, size); }
    ErrorCode write(const void* data, uint32_t size) override
    {
        ++writes;
        return transfer(bytes.data() + m_position, data, size);
    }
    ErrorCode seek(uint64_t offset, uint64_t*) override
    {
        m_position = offset;
        return Error::Success;
    }
    ErrorCode length(uint64_t& size) override
    {
        size = bytes.size();
        return Error::Success;
    }
    ErrorCode tell(uint64_t& position) override
    {
        position = m_position;
        return Error::Success;
    }

    std::vector<uint8_t> bytes;
    int writes = 0;

private:
    ErrorCode transfer(void* to, const void* from, uint32_t size)
    {
        if (size % 512 || m_position % 512 || m_position + size > bytes.size())
            return Error::InvalidArgument;
        std::memcpy(to, from, size);
        m_position += size;
        return Error::Success;
    }

    uint64_t m_position = 0;
};

}

TEST(BlockIOStream, WritesAnyLengthAsWholeSectors)
{
    MemoryDevice device(100 * 512);
    std::vector<uint8_t> data(70 * 512 + 100, 0xEE);
    {
        BlockIOStream stream(device, BlockIOStream::Write);
        ASSERT_EQ(stream.write(data.data(), 100), Error::Success);
        ASSERT_EQ(stream.write(data.data(), data.size() - 100), Error::Success);
        EXPECT_EQ(device.writes, 1);
        ASSERT_EQ(stream.flush(), Error::Success);
        ASSERT_EQ(stream.flush(), Error::Success);
        EXPECT_EQ(device.writes, 2);
        uint64_t count = 0;
        EXPECT_EQ(stream.read(data.data(), 1, count), Error::AccessDenied);
        stream.write(data.data(), 1); // never flushed
    }
    EXPECT_EQ(device.writes, 2);
    EXPECT_TRUE(std::equal(data.begin(), data.end(), device.bytes.begin()));
    EXPECT_EQ(device.bytes[71 * 512], static_cast<uint8_t>(71 * 513)) << "wrote behind the last sector";
}

TEST(BlockIOStream, ReadsToTheLastByteAndNoFurther)
{
    MemoryDevice device(100 * 512);
    for (const size_t start : {0, 92 * 512, 30 * 512}) {
        device.seek(start, nullptr);
        BlockIOStream stream(device, BlockIOStream::Read);
        std::vector<uint8_t> data(device.bytes.size() - start);
        uint64_t count = 0;
        ASSERT_EQ(stream.read(data.data(), 700, count), Error::Success);
        ASSERT_EQ(stream.read(data.data() + 700, data.size() - 700, count), Error::Success);
        EXPECT_EQ(count, data.size() - 700);
        EXPECT_TRUE(std::equal(data.begin(), data.end(), device.bytes.begin() + start)) << start;
        EXPECT_EQ(stream.read(data.data(), 1, count), Error::InvalidArgument);
        EXPECT_EQ(stream.write(data.data(), 1), Error::AccessDenied);

        device.seek(0, nullptr);
        stream.invalidate();
        ASSERT_EQ(stream.read(data.data(), 1, count), Error::Success);
        EXPECT_EQ(data[0], device.bytes[0]);
    }
}

TEST(BlockIOStream, RefusesADeviceWithoutLength)
{
    struct : BlockIODevice {
        ErrorCode read(void*, uint32_t) override { return Error::Failure; }
        ErrorCode write(const void*, uint32_t) override { return Error::Failure; }
        ErrorCode seek(uint64_t, uint64_t*) override { return Error::Failure; }
        ErrorCode length(uint64_t&) override { return Error::NoDevice; }
    } device;
    try {
        BlockIOStream stream(device, BlockIOStream::Read);
        FAIL();
    } catch (const ErrorCodeException& error) {
        EXPECT_EQ(error.code(), Error::NoDevice);
    }
    uint64_t position = 0;
    EXPECT_EQ(device.tell(position), Error::NotConnected);
}
