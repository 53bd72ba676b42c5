// windows_session ACTIONS DRIVE PASSWORD [MEMORY STEP]
// One session of Windows on a computer whose system partition is, or is to be, encrypted: the service runs, and a client
// asks it for some things, with a "+" between them: to "create1" an object, with the cipher's number, to "encrypt",
// "remove" or "decrypt" it to the end, or only to "look". With "restart" another service takes over, and with "spoil"
// another program writes into the boot code and both headers.
// DRIVE is the drive's image; what lies at DRIVE.copy is a second drive, which Windows finds first. MEMORY is a picture of the
// memory after the boot code has run; the filter driver converts STEP bytes each time when it is asked how far it is.
// Prints after each action what the service tells about the partition: how its data is encrypted and how much of it.
#include "boot/SystemPartition.h"
#include "protocol/messages/DiskMessages.h"
#include "protocol/messages/ObjectInfoMessages.h"
#include "standins/client/ServiceClient.h"
#include "standins/disks/ImageDisks.h"
#include "standins/zelt/FilterDriverStandIn.h"
#include "storage/driver/VolumeFilters.h"
#include "tests/support/WindowsService.h"

#include <cstring>
#include <fstream>
#include <iostream>
#include <sstream>

namespace {

constexpr uint8_t SystemPartition = 4;
constexpr uint32_t BeingUpdated = 7; // its state

std::optional<CPCryptoObjectInfo> find_object(ServiceClient& client)
{
    CPMDiskListReq request;
    request.set_range(0, 10);
    try {
        const auto list = client.ask<CPMCryptoObjectListReply>(request);
        return list.items.front();
    } catch (const ServiceRefusal& refusal) {
        if (refusal.code() != Error::PastEnd)
            throw;
        return {}; // an empty list
    }
}

void create(ServiceClient& client, const std::wstring& device, uint16_t cipher, const std::wstring& password)
{
    CPMDiskCreateReq request;
    request.kind = SystemPartition;
    request.device_name = device;
    request.algorithm_id = cipher;
    request.create_mode = DiskCreation::KeepData;
    request.letter = 'S';
    request.password = password;
    client.ask<CPMDiskIdReply>(request);
    client.wait_for_task();
}

void remove(ServiceClient& client)
{
    client.ask(CPMDiskRemoveReq(find_object(client).value().object_id));
    client.wait_for_task();
}

// The service asks the driver now, and again every half minute.
void update(ServiceClient& client, uint16_t wanted_state)
{
    CPMSetParamReq request;
    request.group = 1;
    request.name = L"tovex_objects_data_updating";
    client.ask(request);
    for (int tries = 0; tries < 600; ++tries, Sleep(100)) {
        const auto object = find_object(client);
        if (!object || (wanted_state && object->data_state == wanted_state && object->state != BeingUpdated))
            return;
    }
}

ImageExtent active_partition(const std::wstring& drive, uint32_t number)
{
    uint32_t sectors[2];
    std::ifstream file(std::filesystem::path(drive), std::ios::binary);
    file.seekg(BootRecord::PartitionTable + 8);
    file.read(reinterpret_cast<char*>(sectors), sizeof sectors);
    return {number, 0, uint64_t(sectors[0]) * SectorSize, uint64_t(sectors[1]) * SectorSize};
}

void spoil(const std::wstring& drive)
{
    std::fstream file(std::filesystem::path(drive), std::ios::binary | std::ios::in | std::ios::out);
    file << std::string(BootRecord::CodeSize, 'x');
    for (const uint32_t sector : {BootArea::Preboot, BootArea::States[0] + 1, BootArea::States[1] + 1})
        file.seekp(sector * SectorSize) << std::string(SectorSize, 'x');
}

void run(const std::vector<std::wstring>& arguments)
{
    const std::wstring &drive = arguments.at(1), &password = arguments.at(2);
    ImageDisks disks;
    if (const std::wstring copy = drive + L".copy"; std::filesystem::exists(copy))
        disks.add_volume({active_partition(copy, disks.add_drive(copy))}, 'E');
    const ImageVolumeName volume = disks.add_volume({active_partition(drive, disks.add_drive(drive))}, 'S');
    std::filesystem::create_directory(std::filesystem::path(volume.files) / L"Windows");
    FilterDriverStandIn driver;
    if (arguments.size() > 3) {
        driver.start(drive, arguments.at(3), std::stoull(arguments.at(4)));
        add_volume_upper_filter("ZELT_Driver", std::filesystem::path(volume.device).string()); // Windows has kept it
    }

    const WindowsService service(L"tovex", WindowsService::folder_of_tests() / L"tovex.exe");
    service.run(L"-install");
    auto client = std::make_unique<ServiceClient>(60);
    std::wistringstream actions(arguments.at(0));
    for (std::wstring action; std::getline(actions, action, L'+');) {
        if (action.starts_with(L"create"))
            create(*client, volume.device, std::stoi(action.substr(6)), password);
        if (action == L"remove")
            remove(*client);
        if (action == L"encrypt")
            update(*client, 2);
        if (action == L"decrypt")
            update(*client, 0);
        if (action == L"spoil")
            spoil(drive);
        if (action == L"restart") {
            client.reset();
            service.stop();
            service.start();
            client = std::make_unique<ServiceClient>(60);
        }
        if (const auto object = find_object(*client))
            std::cout << "state " << object->state << " data " << object->data_state << " done " << object->data_done << '\n';
        else
            std::cout << "no object\n";
    }
    service.stop();
}

}

int wmain(int count, wchar_t** arguments)
{
    try {
        run({arguments + 1, arguments + count});
        return 0;
    } catch (const std::exception& error) {
        std::cerr << "The session failed: " << error.what() << '\n';
        return 1;
    }
}
