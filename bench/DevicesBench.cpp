// Measures device control with the filter driver's stand-in: bytes a second into a shadow copy beside a plain copy of
// the same file, and the driver's messages a second. Both are shown beside messages that the service only refuses,
// which is what the way through the stand-in's pipe takes.
#include "tests/devices/DeviceControl.h"

#include <chrono>
#include <cstdio>

namespace {

constexpr size_t piece_size = 1 << 20, pieces = 128;
constexpr int messages = 3000;

double seconds_of(const std::function<void()>& work)
{
    const auto start = std::chrono::steady_clock::now();
    work();
    return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
}

}

TEST_F(WatchedDrive, Speed)
{
    devices.set_device_policy(shadow_copying());
    ASSERT_EQ(drive.plug_in(), (Words{0, 3}));
    const std::string piece(piece_size, 'x');
    const std::wstring source = folder / L"source", plain = folder / L"plain";
    {
        std::ofstream file(std::filesystem::path(source), std::ios::binary);
        for (size_t i = 0; i < pieces; ++i)
            file << piece;
    }
    const double copying = seconds_of([&] { CopyFileW(source.c_str(), plain.c_str(), FALSE); });

    const auto seconds_for = [&](int64_t kind, const std::string& data, int count) {
        return seconds_of([&] {
            for (int i = 0; i < count; ++i) {
                const uint64_t offset = uint64_t(i) * data.size();
                driver.ask(kind, FilterMessageBody().number(number).text(drive.path(L"film")).data(data.data(), data.size()).number(offset));
            }
        });
    };
    constexpr int64_t write = 9, unknown = 99;
    std::ofstream(std::filesystem::path(drive.path(L"film"))) << "";
    const double shadowing = seconds_for(write, piece, pieces), refusing = seconds_for(unknown, piece, pieces);
    constexpr double megabytes = double(pieces) * piece_size / 1e6;
    std::printf("shadow copy: %.0f MB/s, only refused: %.0f MB/s, plain copy: %.0f MB/s\n", megabytes / shadowing,
                megabytes / refusing, megabytes / copying);
    const double small = seconds_for(write, "x", messages), small_refused = seconds_for(unknown, "x", messages);
    std::printf("messages: %.0f/s, only refused: %.0f/s\n", messages / small, messages / small_refused);
    EXPECT_EQ(drive.pull_out(), Words{0});
    EXPECT_EQ(std::filesystem::file_size(collected_connection() / "film"), pieces * piece_size);
}
