#include "storage/volumes/BlockIOStream.h"
#include "storage/volumes/HandleDevice.h"
#include "tests/support/TemporaryFolder.h"

#include <gtest/gtest.h>
#include <windows.h>

namespace {

// A file for a disk.
class FileDevice final : public HandleDevice {
public:
    FileDevice(const std::wstring& path, uint64_t length)
    {
        m_handle = ScopedHandle(CreateFileW(path.c_str(), GENERIC_READ | GENERIC_WRITE, 0, nullptr, CREATE_ALWAYS, 0, nullptr));
        m_length = length;
    }
    void close() { m_handle.close(); }
};

}

TEST(HandleDevice, KeepsWhatAStreamWroteAndTellsWhatIsMissing)
{
    const TemporaryFolder folder;
    FileDevice device(folder / L"disk", 100 * 512);
    std::vector<uint8_t> data(70 * 512), read(data.size());
    for (size_t i = 0; i < data.size(); ++i)
        data[i] = static_cast<uint8_t>(i / 512 + i);

    ASSERT_EQ(device.seek(512), Error::Success);
    BlockIOStream writer(device, BlockIOStream::Write);
    ASSERT_EQ(writer.write(data.data(), data.size()), Error::Success);
    ASSERT_EQ(writer.flush(), Error::Success);
    uint64_t end = 0;
    ASSERT_EQ(device.seek(512, &end), Error::Success);
    EXPECT_EQ(end, 71 * 512u);
    ASSERT_EQ(device.read(read.data(), read.size()), Error::Success);
    EXPECT_EQ(read, data);

    EXPECT_EQ(device.read(read.data(), 512), Error::MalformedData); // shorter than its length says
    device.close();
    EXPECT_EQ(device.read(read.data(), 512), Error::InputOutput);
    EXPECT_NE(device.write(data.data(), 512), Error::Success);
    EXPECT_EQ(device.seek(0), Error::Failure);
}
