#include "common/streams/StreamBuffer.h"
#include "common/streams/XorFilter.h"

#include <gtest/gtest.h>

namespace {

class PieceRecorder final : public IOStream {
public:
    std::vector<uint64_t> pieces;

    ErrorCode write(const void*, uint64_t size) override
    {
        pieces.push_back(size);
        return pieces.size() < 4 ? Error::Success : Error::NoSpace;
    }
    ErrorCode read(void*, uint64_t, uint64_t&) override { return Error::InputOutput; }
};

}

TEST(XorFilter, MasksWhatIsStoredAndReadsItBack)
{
    StreamBuffer buffer;
    const std::string text = std::string(599, 'x') + '\0';
    ASSERT_EQ(XorFilter(buffer).write(text.data(), text.size()), Error::Success);
    // Stored files depend on this value.
    EXPECT_EQ(buffer.bytes().back(), 0xA7);
    EXPECT_EQ(buffer.bytes().front(), 'x' ^ 0xA7);
    std::string read(600, ' ');
    XorFilter reader(buffer);
    EXPECT_EQ(read_full(reader, read.data(), read.size()), Error::Success);
    EXPECT_EQ(read, text);
}

TEST(XorFilter, PassesFailuresOn)
{
    PieceRecorder recorder;
    XorFilter filter(recorder);
    const std::string text(600, 'x');
    EXPECT_EQ(filter.write(text.data(), 0), Error::Success);
    EXPECT_EQ(filter.write(text.data(), 600), Error::Success);
    EXPECT_EQ(recorder.pieces, (std::vector<uint64_t>{255, 255, 90}));
    EXPECT_EQ(filter.write(text.data(), 1), Error::NoSpace);
    uint64_t count = 0;
    char byte;
    EXPECT_EQ(filter.read(&byte, 1, count), Error::InputOutput);
}
