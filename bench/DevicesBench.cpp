// Measures device control with the filter driver's stand-in: bytes a second into a shadow copy beside a plain copy of
// the same file, and the driver's messages a second.
#include "tests/devices/DeviceControl.h"

#include <chrono>
#include <cstdio>

namespace {

constexpr size_t piece_size = 1 << 20, pieces = 512;
constexpr int messages = 20000;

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

    const auto body = [&] { return FilterMessageBody().number(number).text(drive.path(L"film")); };
    std::ofstream(std::filesystem::path(drive.path(L"film"))) << "";
    const double shadowing = seconds_of([&] {
        for (size_t i = 0; i < pieces; ++i)
            ASSERT_EQ(driver.ask(9, body().data(piece.data(), piece.size()).number(uint64_t(i) * piece_size)), Words{0});
    });
    constexpr double megabytes = double(pieces) * piece_size / 1e6;
    std::printf("shadow copy: %.0f MB/s, plain copy: %.0f MB/s\n", megabytes / shadowing, megabytes / copying);

    const double small = seconds_of([&] {
        for (int i = 0; i < messages; ++i)
            ASSERT_EQ(driver.ask(9, body().data("x", 1).number(uint64_t(i))), Words{0});
    });
    std::printf("messages: %.0f/s\n", messages / small);
}
