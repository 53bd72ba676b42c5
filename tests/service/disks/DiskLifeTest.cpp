#include "tests/service/disks/DiskService.h"

#include "protocol/messages/SessionMessages.h"
#include "service/objects/CryptoObjectTypes.h"
#include "storage/volumes/MountPoints.h"

#include <algorithm>
#include <fstream>

namespace {

bool exists(const wchar_t* path) { return std::filesystem::exists(path); }

}

TEST_F(DiskService, ListsTheVolumesAndWhatIsOnThem)
{
    const std::wstring disk = image(L"disk", 64 * MiB, "printf 'start=2048,size=65536,type=7\\nstart=67584,type=c\\n' | sfdisk \"$image\"");
    const uint32_t drive = m_disks.add_drive(disk);
    const ImageVolumeName raw = m_disks.add_volume({{drive, 0, MiB, 32 * MiB}});
    const ImageVolumeName stick = m_disks.show(image(L"stick", 8 * MiB, "mkfs.fat -n STICK \"$image\""), 'L', true);

    VolumeInfo found = volume(raw);
    EXPECT_EQ(found.volume_size, 32 * MiB);
    EXPECT_EQ(found.mount_path, L"");
    EXPECT_EQ(found.header_found, VolumeInfo::NoHeader);
    ASSERT_EQ(found.extents.size(), 1u);
    EXPECT_EQ(found.extents[0].disk_number, drive);
    EXPECT_EQ(found.extents[0].partition_number, 1);
    found = volume(stick);
    EXPECT_TRUE(found.removable);
    EXPECT_EQ(found.volume_label, L"STICK");
    EXPECT_EQ(found.mount_path, L"L:\\");
    EXPECT_EQ(found.fs_type, 1);
    EXPECT_FALSE(found.listed);

    EXPECT_EQ(ask(CPMTaskReq(CPMDiskListReq())), Error::Failure) << "another question than the task's";
    m_disks.remove(stick);
    EXPECT_EQ(volume(stick).volume_name, L"");
}

TEST_F(DiskService, TakesAnEmptyPartitionThroughItsLife)
{
    const std::wstring path = image(L"empty", 16 * MiB);
    const ImageVolumeName empty = m_disks.show(path, 'K');
    uint32_t id = 0;
    m_disks.behave(empty, REFUSE_LOCK);
    EXPECT_EQ(encrypt(empty, 'P', DiskCreation::HeaderOnly, id), Error::Busy);
    EXPECT_TRUE(list().empty());
    EXPECT_TRUE(exists(L"K:\\"));
    m_disks.behave(empty, 0);
    ASSERT_EQ(encrypt(empty, 'P', DiskCreation::HeaderOnly, id), Error::Success);
    CPCryptoObjectInfo disk = info(id);
    EXPECT_EQ(disk.state, CryptoObjectState_Closed);
    EXPECT_EQ(disk.location, empty.device);
    EXPECT_EQ(disk.data_size, 16 * MiB - 32768);
    EXPECT_TRUE(disk.auto_mount);
    EXPECT_FALSE(exists(L"K:\\")) << "the plain letter";
    VolumeInfo shown = volume(empty);
    EXPECT_EQ(shown.header_found, VolumeInfo::PartitionHeader);
    EXPECT_TRUE(shown.listed);

    EXPECT_EQ(open(id, 'P', L"guessed"), Error::WrongKey);
    ASSERT_EQ(open(id, 'P'), Error::Success);
    EXPECT_EQ(info(id).state, CryptoObjectState_Opened);
    std::ofstream("P:\\diary.txt") << "mine";
    uint32_t again = 0;
    EXPECT_NE(encrypt(empty, 'Q', DiskCreation::HeaderOnly, again), Error::Success) << "in use";
    ASSERT_EQ(close(id), Error::Success);
    EXPECT_FALSE(exists(L"P:\\"));

    EXPECT_EQ(change_password(id, Secret, L"another password"), Error::Success);
    EXPECT_EQ(open(id, 'P'), Error::WrongKey);

    restart_service();
    const std::vector<CPCryptoObjectInfo> disks = list();
    ASSERT_EQ(disks.size(), 1u);
    id = disks[0].object_id;
    ASSERT_EQ(open(id, 'R', L"another password"), Error::Success);
    EXPECT_TRUE(exists(L"R:\\diary.txt"));
    ASSERT_EQ(close(id), Error::Success);

    ASSERT_EQ(complete(CPMDiskRemoveReq(id)), Error::Success);
    EXPECT_TRUE(list().empty());
    EXPECT_EQ(volume(empty).header_found, VolumeInfo::NoHeader);
}

TEST_F(DiskService, EncryptsDrivesWithLargeSectorsWithoutTheirFiles)
{
    const ImageVolumeName drive = m_disks.show(image(L"large", 64 * MiB, "mkfs.fat -S 4096 -s 1 \"$image\""), 'K', true);
    m_disks.behave(drive, REFUSE_SMALL_SECTORS);
    uint32_t id = 0;
    EXPECT_EQ(encrypt(drive, 'P', DiskCreation::KeepData, id), Error::UnsupportedFormat);
    ASSERT_EQ(encrypt(drive, 'P', DiskCreation::FillWithRandom, id), Error::Success);
    EXPECT_EQ(change_password(id, Secret, L"another password"), Error::Success);
    ASSERT_EQ(open(id, 'P', L"another password"), Error::Success);
    ASSERT_EQ(close(id), Error::Success);
}

TEST_F(DiskService, KnowsARemovableDriveAgain)
{
    const std::wstring path = image(L"stick", 16 * MiB, "mkfs.fat \"$image\"");
    ImageVolumeName stick = m_disks.show(path, 'K', true);
    uint32_t id = 0;
    ASSERT_EQ(encrypt(stick, 'P', DiskCreation::FillWithRandom, id), Error::Success);
    m_disks.remove(stick);
    EXPECT_NE(open(id, 'P'), Error::Success);
    ASSERT_EQ(ask(CPMDiskRemoveFromListReq(id)), Error::Success);

    stick = m_disks.show(path, 'K', true);
    CPMCryptoObjectInfoReply found;
    ASSERT_EQ(ask(CPMDiskInfoByDeviceNameReq(stick.device, uint16_t(31)), found), Error::Success);
    EXPECT_EQ(found.info.description, L"Disk");
    EXPECT_EQ(found.info.protection, CPCryptoObjectInfo::ByPassword);
    CPMDiskIdReply added;
    ASSERT_EQ(ask(CPMDiskAddReq(stick.device, uint8_t('Q')), added), Error::Success);
    EXPECT_TRUE(info(added.object_id).auto_mount);
    ASSERT_EQ(open(added.object_id, 'Q'), Error::Success);
    ASSERT_EQ(close(added.object_id), Error::Success);

    CPMDiskRemoveAndDestroyReq destroy;
    destroy.object_id = added.object_id;
    destroy.wipe_algorithm = 1;
    EXPECT_EQ(complete(destroy), Error::Success);
    EXPECT_NE(ask(CPMDiskInfoByDeviceNameReq(stick.device, uint16_t(31)), found), Error::Success);
}

TEST_F(DiskService, FindsAStickThatComesBackUnderAnotherName)
{
    const std::wstring path = image(L"stick", 16 * MiB, "mkfs.fat \"$image\"");
    const ImageVolumeName before = m_disks.show(path, 'K', true);
    uint32_t id = 0;
    ASSERT_EQ(encrypt(before, 'P', DiskCreation::HeaderOnly, id), Error::Success);
    m_disks.remove(before);
    m_disks.show(image(L"other", 16 * MiB, "mkfs.fat \"$image\""), 'K', true);
    const ImageVolumeName now = m_disks.show(path, 0, true);
    ASSERT_NE(now.device, before.device);

    CPMSetParamReq look_now;
    look_now.group = 1;
    look_now.name = L"tovex_objects_data_updating";
    for (int tries = 0; tries < 100 && info(id).location != now.device; ++tries) {
        EXPECT_EQ(ask(look_now), Error::Success);
        Sleep(100);
    }
    EXPECT_EQ(info(id).location, now.device);
    EXPECT_EQ(open(id, 'P'), Error::Success);
    EXPECT_EQ(close(id), Error::Success);
}

TEST_F(DiskService, EncryptsAPartitionWithTheFilesThatItHas)
{
    const std::wstring fat = m_folder / L"fat", ntfs = image(L"ntfs", 64 * MiB, R"(
        mkntfs -F -Q "$image" && seq 200000 >numbers && ntfscp "$image" numbers numbers)");
    on_image(fat, "'" FAT_JUDGE "' make \"$image\" 16 32768 4 8192");
    struct { const std::wstring& path; char letter; std::string judge; } const cases[] = {
        {fat, 'K', "'" FAT_JUDGE "' check \"$image\""},
        {ntfs, 'L', "seq 200000 >numbers && ntfscat -f \"$image\" numbers | cmp - numbers"},
    };
    for (const auto& one : cases) {
        const ImageVolumeName volume = m_disks.show(one.path, one.letter);
        uint32_t id = 0;
        ASSERT_EQ(encrypt(volume, 'P', DiskCreation::KeepData, id), Error::Success);
        EXPECT_EQ(info(id).data_state, EncryptingInPlace);
        on_image(one.path, one.judge);
        EXPECT_EQ(this->volume(volume).header_found, VolumeInfo::PartitionHeader);
        ASSERT_EQ(open(id, 'P'), Error::Success);
        const uint64_t end = info(id).data_size;
        const uint16_t number = 'P' - 'A' + 1; // of the driver's volume
        m_driver.set_conversion(number, end, end / 2, true);
        ASSERT_EQ(close(id), Error::Success);
        EXPECT_EQ(info(id).data_state, EncryptingInPlace);
        EXPECT_EQ(info(id).data_done, end / 2);
        ASSERT_EQ(set_mount_point({static_cast<wchar_t>(one.letter), L':', L'\\'}, volume.device), Error::Success) << "as Windows may";
        m_disks.behave(volume, REFUSE_LOCK);
        EXPECT_EQ(open(id, 'P'), Error::Busy) << "while somebody writes there";
        m_disks.behave(volume, 0);
        ASSERT_EQ(open(id, 'P'), Error::Success);
        EXPECT_EQ(this->volume(volume).mount_path, L"");
        m_driver.set_conversion(number, end, end, false);
        ASSERT_EQ(close(id), Error::Success);
        EXPECT_EQ(info(id).data_state, Encrypted);
        EXPECT_EQ(open(id, 'P'), Error::Success) << "although Windows remembers a file system there";
        EXPECT_EQ(close(id), Error::Success);
    }
    restart_service();
    for (const CPCryptoObjectInfo& disk : list())
        EXPECT_EQ(disk.data_state, Encrypted);
}

TEST_F(DiskService, MakesADriveThatCarriesItsOwnOpener)
{
    for (const wchar_t* file : {L"stick_launcher.exe", L"tr\\stick_launcher_ru.qm"})
        std::ofstream(WindowsService::folder_of_tests() / file) << "opener";
    const ImageVolumeName stick = m_disks.show(image(L"stick", 128 * MiB, "mkfs.fat -F 32 -s 1 \"$image\""), 'K', true);
    CPMFlashCreateReq request;
    request.device_name = stick.device;
    request.letter = 'K';
    request.algorithm_id = 1;
    EXPECT_EQ(complete(request), Error::NothingAvailable) << "without any protection";
    request.password = Secret;
    {
        const ScopedHandle other(CreateFileW(L"\\\\.\\K:", GENERIC_READ, FILE_SHARE_READ | FILE_SHARE_WRITE, nullptr, OPEN_EXISTING, 0, nullptr));
        ASSERT_TRUE(bool(other)) << "another program's";
        ASSERT_EQ(complete(request), Error::Success);
    }
    EXPECT_TRUE(exists(L"K:\\stick_launcher.exe"));
    const VolumeInfo found = volume(stick);
    EXPECT_EQ(found.header_found, VolumeInfo::RemovableDriveHeader);
    EXPECT_FALSE(found.listed);

    CPMDiskIdReply added;
    ASSERT_EQ(ask(CPMDiskAddReq(stick.device, uint8_t('Q')), added), Error::Success);
    EXPECT_EQ(open(added.object_id, 'Q'), Error::Success);
    EXPECT_EQ(close(added.object_id), Error::Success);
    on_image(m_folder / L"stick", "mkfs.fat -F 32 -s 1 \"$image\"");
    EXPECT_EQ(open(added.object_id, 'Q'), Error::UnsupportedFormat) << "its new files lie where the data were";
    for (const wchar_t* file : {L"stick_launcher.exe", L"tr\\stick_launcher_ru.qm"})
        std::filesystem::remove(WindowsService::folder_of_tests() / file);
}

TEST_F(DiskService, OverwritesNoDiskThatIsInItsList)
{
    ImageVolumeName stick = m_disks.show(image(L"stick", 128 * MiB), 'K', true);
    uint32_t id = 0, again = 0;
    ASSERT_EQ(encrypt(stick, 'P', DiskCreation::HeaderOnly, id), Error::Success);
    CPMFlashCreateReq flash;
    flash.password = Secret;
    flash.device_name = stick.device;
    EXPECT_EQ(complete(flash), Error::AlreadyExists);
    std::ranges::transform(stick.device, stick.device.begin(), towupper); // Windows finds it all the same
    flash.device_name = stick.device;
    EXPECT_EQ(complete(flash), Error::AlreadyExists);
    EXPECT_EQ(encrypt(stick, 'Q', DiskCreation::HeaderOnly, again), Error::AlreadyExists);
    EXPECT_EQ(open(id, 'P'), Error::Success);
    EXPECT_EQ(close(id), Error::Success);
}

TEST_F(DiskService, ShowsADriveAgainWhoseDestructionWasCutShort)
{
    const ImageVolumeName stick = m_disks.show(image(L"stick", 64 * MiB), 'K', true);
    uint32_t id = 0;
    ASSERT_EQ(encrypt(stick, 'P', DiskCreation::HeaderOnly, id), Error::Success);
    EXPECT_EQ(volume(stick).mount_path, L"");
    m_disks.behave(stick, 0, 0, 4); // after both passes over the header
    CPMDiskRemoveAndDestroyReq destroy;
    destroy.object_id = id;
    destroy.wipe_algorithm = 1;
    EXPECT_NE(complete(destroy), Error::Success);
    EXPECT_EQ(info(id).state, CryptoObjectState_NoAccess);
    EXPECT_NE(volume(stick).mount_path, L"");
}

TEST_F(DiskService, OpensNoStickThatWasFormattedElsewhere)
{
    const std::wstring file = image(L"stick", 64 * MiB);
    const ImageVolumeName stick = m_disks.show(file, 'K', true);
    uint32_t id = 0;
    ASSERT_EQ(encrypt(stick, 'P', DiskCreation::HeaderOnly, id), Error::Success);
    ASSERT_EQ(open(id, 'P'), Error::Success);
    ASSERT_EQ(close(id), Error::Success);
    on_image(file, R"(mkfs.fat -F 16 -s 4 -n HOLIDAY "$image" && seq 9999999 | head -c 66953216 >photo &&
        mcopy -i "$image" photo ::)"); // up to the last 6 KiB
    EXPECT_EQ(open(id, 'P'), Error::UnsupportedFormat);
    EXPECT_EQ(change_password(id, Secret, L"another password"), Error::UnsupportedFormat);

    EXPECT_EQ(complete(CPMDiskRemoveReq(id)), Error::Success);
    on_image(file, "seq 9999999 | head -c 66953216 >photo && mcopy -i \"$image\" ::photo back && cmp photo back");
    const VolumeInfo found = volume(stick);
    EXPECT_EQ(found.header_found, VolumeInfo::NoHeader);
    EXPECT_EQ(found.volume_label, L"HOLIDAY");
    EXPECT_NE(found.mount_path, L"") << "its user would look for it in vain";
}

TEST_F(DiskService, OpensADiskWhoseHeaderWasTornWhileItWasWritten)
{
    // With a GUID partition table, as new sticks come.
    const std::wstring file = image(L"stick", 64 * MiB, R"(
        printf 'label: gpt\nstart=2048,size=126976,type=EBD0A0A2-B9E5-4433-87C0-68B6B72699C7\n' | sfdisk "$image"
        mkfs.fat --offset 2048 "$image" 63488)");
    const ImageVolumeName stick = m_disks.add_volume({{m_disks.add_drive(file, true), 0, MiB, 62 * MiB}}, 'K');
    uint32_t id = 0;
    ASSERT_EQ(encrypt(stick, 'P', DiskCreation::HeaderOnly, id), Error::Success);
    ASSERT_EQ(change_password(id, Secret, L"another password"), Error::Success);
    on_image(file, "dd if=/dev/urandom of=\"$image\" bs=4096 count=1 seek=$((63 * 256 - 8)) conv=notrunc");
    restart_service();
    ASSERT_EQ(list().size(), 1u);
    id = list()[0].object_id;
    EXPECT_EQ(open(id, 'P', L"another password"), Error::Success);
    EXPECT_EQ(close(id), Error::Success);
    EXPECT_EQ(complete(CPMDiskRemoveReq(id)), Error::Success);
    EXPECT_EQ(volume(stick).header_found, VolumeInfo::NoHeader) << "both of them";
}

TEST_F(DiskService, KeepsTheKeyOfAHalfEncryptedDiskThatLeftItsList)
{
    const std::wstring file = image(L"disk", 64 * MiB, "mkfs.fat \"$image\"");
    const ImageVolumeName disk = m_disks.show(file, 'K');
    uint32_t id = 0, again = 0;
    ASSERT_EQ(encrypt(disk, 'P', DiskCreation::KeepData, id), Error::Success);
    ASSERT_EQ(ask(CPMDiskRemoveFromListReq(id)), Error::Success);
    EXPECT_EQ(encrypt(disk, 'P', DiskCreation::KeepData, again), Error::AlreadyExists);
    CPMDiskIdReply added;
    ASSERT_EQ(ask(CPMDiskAddReq(disk.device, uint8_t('P')), added), Error::Success);
    EXPECT_EQ(open(added.object_id, 'P'), Error::Success);
    EXPECT_EQ(close(added.object_id), Error::Success);

    on_image(file, "mkfs.fat \"$image\"");
    EXPECT_EQ(open(added.object_id, 'P'), Error::UnsupportedFormat) << "the new files would be taken for enciphered ones";
    ASSERT_EQ(ask(CPMDiskRemoveFromListReq(added.object_id)), Error::Success);
    EXPECT_EQ(encrypt(disk, 'P', DiskCreation::KeepData, again), Error::Success) << "nothing of the old disk is left";
}

TEST_F(DiskService, LeavesAPartitionItsLetterWhenItIsNotEncrypted)
{
    const ImageVolumeName volume = m_disks.show(image(L"disk", 64 * MiB, "mkfs.fat -n FILES \"$image\""), 'K');
    uint32_t id = 0;
    for (const uint32_t refusal : {REFUSE_LOCK, REFUSE_DISMOUNT, REFUSE_WRITES, REFUSE_UNMOUNT}) {
        m_disks.behave(volume, refusal);
        EXPECT_NE(encrypt(volume, 'P', DiskCreation::KeepData, id), Error::Success);
        EXPECT_EQ(this->volume(volume).mount_path, L"K:\\") << refusal;
        EXPECT_EQ(this->volume(volume).volume_label, L"FILES") << refusal;
        EXPECT_EQ(this->volume(volume).header_found, VolumeInfo::NoHeader) << refusal;
    }
    m_disks.behave(volume, 0);
    EXPECT_EQ(encrypt(volume, 'P', DiskCreation::KeepData, id), Error::Success);
    EXPECT_EQ(this->volume(volume).mount_path, L"");
    EXPECT_EQ(this->volume(volume).volume_label, L"PRIVATE");
}

TEST_F(DiskService, LeavesCraftedDisksAlone)
{
    static constexpr struct { const char* what; const char* make; } cases[] = {
        {"a header that goes on and on", "printf 'OVK\\0\\4\\0\\1\\377\\377\\377\\377\\377\\377\\377\\377' | dd of=\"$image\" bs=1 seek=$((16777216 - 32768)) conv=notrunc"},
        {"a header cut short", "printf 'OVK\\0\\4' | dd of=\"$image\" bs=1 seek=$((16777216 - 32768)) conv=notrunc"},
        {"FAT without sectors", "mkfs.fat \"$image\"; printf '\\0\\0\\0' | dd of=\"$image\" bs=1 seek=11 conv=notrunc"},
        {"FAT with clusters of clusters", "mkfs.fat \"$image\"; printf '\\377\\377\\377\\377\\377' | dd of=\"$image\" bs=1 seek=13 conv=notrunc"},
        {"NTFS larger than its partition", "mkntfs -F -Q \"$image\"; printf '\\377\\377\\377\\377\\377\\377\\377\\177' | dd of=\"$image\" bs=1 seek=40 conv=notrunc"},
        {"NTFS without sectors", "mkntfs -F -Q \"$image\"; printf '\\0\\0\\0' | dd of=\"$image\" bs=1 seek=11 conv=notrunc"},
    };
    char letter = 'K';
    for (const auto& one : cases) {
        const std::wstring path = image(std::wstring(L"disk ") + wchar_t(letter), 16 * MiB, one.make);
        const std::string before = on_image(path, "sha1sum <\"$image\"");
        const ImageVolumeName disk = m_disks.show(path, letter++, true);
        EXPECT_EQ(volume(disk).header_found, VolumeInfo::NoHeader) << one.what;
        CPMDiskIdReply added;
        EXPECT_NE(ask(CPMDiskAddReq(disk.device, uint8_t('P')), added), Error::Success) << one.what;
        uint32_t id = 0;
        EXPECT_NE(encrypt(disk, 'P', DiskCreation::KeepData, id), Error::Success) << one.what;
        EXPECT_EQ(on_image(path, "sha1sum <\"$image\""), before) << one.what;
        EXPECT_TRUE(exists((std::wstring(1, wchar_t(letter - 1)) + L":\\").c_str())) << one.what;
    }
    EXPECT_TRUE(list().empty());
}

TEST_F(DiskService, FindsADiskThatHasAnotherNameAfterTheNextStart)
{
    const std::wstring path = image(L"stick", 16 * MiB);
    ImageVolumeName stick = m_disks.show(path, 'K', true);
    uint32_t id = 0;
    ASSERT_EQ(encrypt(stick, 'P', DiskCreation::HeaderOnly, id), Error::Success);
    m_disks.remove(stick);
    const ImageVolumeName other = m_disks.show(image(L"other", 16 * MiB), 'L', true);
    ASSERT_EQ(other.device, stick.device) << "another drive under the old name";
    restart_service();
    EXPECT_FALSE(volume(other).listed);
    stick = m_disks.show(path, 'K', true);
    restart_service();

    const std::vector<CPCryptoObjectInfo> disks = list();
    ASSERT_EQ(disks.size(), 1u);
    EXPECT_EQ(disks[0].location, stick.device);
    EXPECT_EQ(open(disks[0].object_id, 'P'), Error::Success);
    EXPECT_EQ(close(disks[0].object_id), Error::Success);
    uint32_t second = 0;
    EXPECT_EQ(encrypt(other, 'Q', DiskCreation::HeaderOnly, second), Error::Success);
}

TEST_F(DiskService, LetsGoOfADriveThatIsPulledOutWhileOpen)
{
    const ImageVolumeName stick = m_disks.show(image(L"stick", 16 * MiB), 'K', true);
    uint32_t id = 0;
    ASSERT_EQ(encrypt(stick, 'P', DiskCreation::HeaderOnly, id), Error::Success);
    ASSERT_EQ(open(id, 'P'), Error::Success);
    m_disks.remove(stick);
    EXPECT_EQ(complete(CPMDiskUnmountReq(id, true)), Error::Success);
    EXPECT_NE(open(id, 'P'), Error::Success);
    EXPECT_EQ(ask(CPMDiskRemoveFromListReq(id)), Error::Success);
}

// A card reader's drive keeps its name when another card comes into it.
TEST_F(DiskService, LeavesACardAloneThatTookThePlaceOfTheChosenOne)
{
    const std::string make = "mkfs.fat -F 32 -s 1 -n CAMERA \"$image\"";
    const std::wstring second = image(L"second", 64 * MiB, make);
    const std::string before = on_image(second, "md5sum <\"$image\"");
    const ImageVolumeName chosen = m_disks.show(image(L"first", 64 * MiB, make), 'K', true);
    ASSERT_EQ(volume(chosen).volume_label, L"CAMERA");
    m_disks.remove(chosen);
    uint32_t id = 0;
    EXPECT_EQ(encrypt(chosen, 'P', DiskCreation::HeaderOnly, id), Error::NotFound) << "there is no card";
    const ImageVolumeName present = m_disks.show(second, 'K', true);
    ASSERT_EQ(present.device, chosen.device);

    EXPECT_EQ(encrypt(chosen, 'P', DiskCreation::HeaderOnly, id), Error::NotFound);
    CPMFlashCreateReq flash;
    flash.device_name = chosen.device;
    flash.algorithm_id = 1;
    flash.letter = 'K';
    flash.password = Secret;
    EXPECT_EQ(complete(flash), Error::NotFound);
    EXPECT_EQ(on_image(second, "md5sum <\"$image\""), before);

    ASSERT_EQ(volume(present).volume_label, L"CAMERA");
    EXPECT_EQ(encrypt(present, 'P', DiskCreation::HeaderOnly, id), Error::Success) << "now the user means it";
}

TEST_F(DiskService, KeepsAPartitionWholeWheneverItIsKilled)
{
    constexpr int Kills = 8;
    const std::wstring file = image(L"disk", 8 * MiB, "mkfs.fat \"$image\"");
    const ImageVolumeName disk = m_disks.show(file, 'K');
    for (int kill = 0; kill < Kills; ++kill) {
        SCOPED_TRACE(kill);
        on_image(file, R"(cd "${image%/*}" && mkfs.fat -F 16 -s 1 "$image" && seq 2000000 | head -c 3700000 >numbers &&
                          mcopy -i "$image" numbers ::first && mcopy -i "$image" numbers ::second && mdel -i "$image" ::first)");
        volumes(); // what the user chooses from
        CPMDiskCreateReq request;
        request.kind = 3;
        request.device_name = disk.device;
        request.algorithm_id = 1;
        request.create_mode = DiskCreation::KeepData;
        request.letter = 'P';
        request.password = Secret;
        CPMDiskIdReply reply;
        ASSERT_EQ(ask(request, reply), Error::Success);
        Sleep(kill * 50); // it takes about 200 ms
        ASSERT_TRUE(m_service.kill());
        on_image(file, R"(cd "${image%/*}" && mcopy -n -i "$image" ::second copy && cmp numbers copy && rm copy)");

        m_client.reset();
        ASSERT_TRUE(m_service.start());
        m_client = std::make_unique<ServiceClient>();
        std::vector<CPCryptoObjectInfo> disks = list();
        uint32_t id = 0;
        if (disks.empty()) {
            EXPECT_NE(volume(disk).mount_path, L"");
            EXPECT_EQ(volume(disk).header_found, VolumeInfo::NoHeader);
            EXPECT_EQ(encrypt(disk, 'P', DiskCreation::KeepData, id), Error::Success);
        } else {
            id = disks.front().object_id;
        }
        EXPECT_EQ(open(id, 'P'), Error::Success);
        EXPECT_EQ(close(id), Error::Success);
        on_image(file, R"(cd "${image%/*}" && mcopy -n -i "$image" ::second copy && cmp numbers copy && rm copy)");
        EXPECT_EQ(complete(CPMDiskRemoveReq(id)), Error::Success);
    }
}
