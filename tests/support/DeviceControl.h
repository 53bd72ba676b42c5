// DeviceControl.h
// The service's device control on a computer with one USB disk.
#pragma once

#include "service/devices/DriverEventsHandler.h"
#include "standins/fltlib/RemovableDrive.h"
#include "tests/support/FakeDisks.h"
#include "tests/support/TemporaryFolder.h"

#include <gmock/gmock.h>

#include <fstream>

using Words = DeviceFilterStandIn::Words;

inline std::string content_of(const std::filesystem::path& path)
{
    std::ifstream file(path, std::ios::binary);
    return file ? std::string(std::istreambuf_iterator<char>(file), {}) : "<missing>";
}

// The files below a folder with their contents.
inline std::map<std::wstring, std::string> files_below(const std::filesystem::path& folder)
{
    std::map<std::wstring, std::string> files;
    std::error_code error;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(folder, error))
        if (entry.is_regular_file())
            files[entry.path().lexically_relative(folder).wstring()] = content_of(entry.path());
    return files;
}

class DeviceControl : public testing::Test {
protected:
    DeviceControl()
    {
        std::filesystem::create_directory(stick);
        std::ofstream(std::filesystem::path(disk_file)) << "no header";
    }

    // The folder of the connection below `root`, once there is one.
    static std::filesystem::path connection_below(const std::filesystem::path& root)
    {
        for (int tries = 0; tries < 1000; ++tries, Sleep(10)) {
            std::error_code error;
            for (std::filesystem::recursive_directory_iterator entry(root, error), end; entry != end; entry.increment(error))
                if (entry.depth() == 2 && entry->is_directory())
                    return entry->path();
        }
        return {};
    }

    // The same once all copies have been collected, which the device's name tells that comes last.
    std::filesystem::path collected_connection() const
    {
        const std::filesystem::path connection = connection_below(collected);
        for (int tries = 0; tries < 1000 && !exists(connection.parent_path() / "device.txt"); ++tries)
            Sleep(10);
        return connection;
    }

    DevicePolicy shadow_copying() const
    {
        DevicePolicy policy;
        policy.shadow_enabled = true;
        policy.shadow_destination = collected + L"\\"; // as an administrator may write it
        return policy;
    }

    static constexpr uint32_t number = 7;
    const TemporaryFolder folder;
    const std::wstring stick = folder / L"stick", shadows = folder / L"shadows", collected = folder / L"collected";
    const std::wstring disk_file = folder / L"disk";
    std::vector<FakeDisk> disks{{disk_file, L"USBSTOR\\STICK", number}};
    DriverEventsHandler devices{std::make_unique<FakeDisks>(disks)};
};

// With the filter driver, and a drive on that disk.
class WatchedDrive : public DeviceControl {
protected:
    void SetUp() override { ASSERT_EQ(devices.start(shadows + L"\\"), Error::Success); }

    // As the driver announces every volume.
    Words announce(uint32_t disk) { return driver.ask(2, FilterMessageBody().text(L"").text(L"").number(disk)); }

    DeviceFilterStandIn driver;
    RemovableDrive drive{driver, L'E', stick, number};
};
