// Measures device control: bytes a second into a shadow copy beside a plain copy of the same file, and messages a
// second. The driver's messages come from memory and their answers go nowhere, so this is the service's own work.
#include "bench/Seconds.h"
#include "service/devices/ShadowFolder.h"
#include "standins/fltlib/FilterPortStandIn.h"
#include "tests/support/DeviceControl.h"

#include <cstdio>

namespace {

constexpr int runs = 5, messages = 20000;
constexpr size_t piece_size = 64 << 10, film_size = 128 << 20; // bytes

struct Unmanaged final : DriverCallbacks {
    PolicyType get_device_policy(const Device&) override { return DevicePolicy::Initial; }
    void on_files_log(const std::vector<FileLogRecord>&) override {}
    void queue_shadow_folder(const std::wstring&) override {}
};

FilterMessageBody message(uint64_t kind)
{
    return FilterMessageBody().number(uint64_t(0)).number(uint64_t(0)).number(kind);
}

void keep_replies()
{
    const HMODULE library = LoadLibraryW(L"fltLib.dll");
    const FARPROC function = GetProcAddress(library, "filter_port_stand_in");
    reinterpret_cast<FilterPortStandInFunction>(reinterpret_cast<void*>(function))()->keeps_replies = TRUE;
}

}

TEST_F(DeviceControl, Speed)
{
    const DeviceFilterStandIn driver;
    const FakeDisks present(disks);
    Unmanaged callbacks;
    MessageDispatcher dispatcher(callbacks, present);
    keep_replies();
    ASSERT_EQ(dispatcher.start(shadows), Error::Success);
    dispatcher.dispatch(message(MessageNewVolumeInfo::Kind).text(L"").text(L"").number(number).bytes());

    const std::wstring film = stick + L"\\film", plain = folder / L"plain";
    std::ofstream(std::filesystem::path(film)) << "";
    const auto write = [&](const std::string& data, uint64_t offset) {
        return message(MessageWriteSF::Kind).number(number).text(film).data(data.data(), data.size()).number(offset);
    };
    std::vector<FilterMessageBody> pieces;
    const std::string piece(piece_size, 'x');
    for (uint64_t offset = 0; offset < film_size; offset += piece_size)
        pieces.push_back(write(piece, offset));
    const double shadowing = best_seconds(runs, [&] {
        for (const FilterMessageBody& next : pieces)
            dispatcher.dispatch(next.bytes());
    });
    const std::wstring shadow = connection_below(shadows).wstring() + path_on_device(film);
    dispatcher.dispatch(message(MessageCloseSF::Kind).number(number).text(film).bytes()); // or nobody may read it
    ASSERT_EQ(std::filesystem::file_size(shadow), film_size);
    const double copying = best_seconds(runs, [&] { CopyFileW(shadow.c_str(), plain.c_str(), FALSE); });
    std::printf("shadow copy %.0f MB/s   plain copy %.0f MB/s\n", film_size / shadowing / 1e6, film_size / copying / 1e6);

    const auto path = [&](int i) { return stick + L"\\" + std::to_wstring(i); };
    const struct {
        const char* name;
        FilterMessageBody message;
    } cases[] = {
        {"write of a byte", write("x", 0)},
        {"file log", message(MessageFilesLog::Kind).number(1).number(uint8_t(FileLogRecord::Read)).number(1).number(number).text(film)},
        {"close", message(MessageCloseSF::Kind).number(number).text(path(0))},
    };
    const auto measure = [&](const char* when) {
        for (const auto& [name, message] : cases) {
            const double taken = best_seconds(runs, [&] {
                for (int i = 0; i < messages; ++i)
                    dispatcher.dispatch(message.bytes());
            });
            std::printf("%-16s %8.0f messages/s %s\n", name, messages / taken, when);
        }
    };
    measure("");
    constexpr int many = 2000;
    for (int i = 0; i < many; ++i)
        std::ofstream(std::filesystem::path(path(i))) << "";
    const double opening = seconds([&] {
        for (int i = 0; i < many; ++i)
            dispatcher.dispatch(message(MessageWriteSF::Kind).number(number).text(path(i)).data("x", 1).number(uint64_t(0)).bytes());
    });
    std::filesystem::create_directory(folder / L"copies");
    const double small_copies = seconds([&] {
        for (int i = 0; i < many; ++i)
            CopyFileW(path(i).c_str(), (folder / L"copies\\" + std::to_wstring(i)).c_str(), FALSE);
    });
    std::printf("first write      %8.0f messages/s   plain copies of these files %.0f/s\n", many / opening, many / small_copies);
    measure("with 2000 open files");
}
