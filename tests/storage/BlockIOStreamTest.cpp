#include "common/results/ErrorCodeException.h"
#include "storage/volumes/BlockIOStream.h"
#include "tests/storage/MemoryDevice.h"

#include <gtest/gtest.h>
#include <vector>

TEST(BlockIOStream, WritesAnyLengthAsWholeSectors)
{
    MemoryDevice device(numbered_bytes(100 * 512));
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
    MemoryDevice device(numbered_bytes(100 * 512));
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
