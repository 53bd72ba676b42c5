#include "standins/brask/DiskDriverStandIn.h"
#include "tests/support/ContainerService.h"
#include "tests/support/SmallDisk.h"
#include "tests/support/TemporaryFolder.h"

using FullDisk = SmallDisk;

TEST_F(FullDisk, LosesNoContainerAndNoList)
{
    DiskDriverStandIn driver;
    const std::wstring path = disk + L"\\letters.ovk", list = disk + L"\\tovex.ini";
    make_container_file(path);
    ContainerService service(list);
    ContainerClient owner(service, L"owner");
    CPMContainerAddReq addition;
    addition.path = path;
    CPMContainerIdReply added;
    ASSERT_EQ(owner.ask(addition, added), Error::Success);

    // There is room for the data, but not for what surrounds it.
    ContainerCreation container;
    container.path = disk + L"\\new.ovk";
    container.password = Password;
    container.algorithm_id = 1;
    container.letter = 'V';
    container.data_size = std::filesystem::space(disk).available / 4096 * 4096;
    uint32_t id = 0;
    EXPECT_EQ(owner.create(container, id), Error::NoSpace);
    EXPECT_FALSE(std::filesystem::exists(container.path));

    fill();
    EXPECT_EQ(owner.ask(CPMContainerSetScriptsReq(added.object_id, L"rem", L"")), Error::InputOutput);
    EXPECT_EQ(owner.open(added.object_id, 'V', Password), Error::Success);
    CPMContainerKeyContainersResp protection;
    ASSERT_EQ(owner.ask(CPMContainerKeyContainersReq(added.object_id), protection), Error::Success);
    KeyMaterial key;
    ASSERT_EQ(protection.password.decrypt(Password, key), Error::Success);
    CPMContainerSetKeyContainersReq change;
    change.object_id = added.object_id;
    change.password.encrypt(L"new", key);
    EXPECT_EQ(owner.ask(change), Error::Success); // needs no room
    EXPECT_EQ(owner.close(added.object_id), Error::Success);

    ContainerService restarted(list);
    ContainerClient later(restarted, L"owner");
    ASSERT_EQ(later.list().size(), 1u);
    EXPECT_EQ(later.open(0, 'V', L"new"), Error::Success);
    EXPECT_EQ(later.close(0), Error::Success);
    make_room();
}

TEST_F(FullDisk, MakesNoContainerThatWouldBeForgotten)
{
    const DiskDriverStandIn driver;
    const TemporaryFolder elsewhere;
    ContainerService service(disk + L"\\full.ini");
    ContainerClient owner(service, L"owner");
    ContainerCreation container;
    container.path = elsewhere / L"new.ovk";
    container.password = Password;
    container.algorithm_id = 1;
    container.letter = 'V';
    container.data_size = 1048576;
    uint32_t id = 0;
    fill();
    EXPECT_EQ(owner.create(container, id), Error::NoSpace);
    EXPECT_FALSE(std::filesystem::exists(container.path));
    make_room();
    EXPECT_EQ(owner.create(container, id), Error::Success);
}

TEST_F(FullDisk, IsToldAsSuchWhenItTakesOnlyAPart)
{
    constexpr size_t Room = 300000;
    fill(Room);
    File file;
    ASSERT_EQ(file.create(disk + L"\\part", File::WriteOnly, false), Error::Success);
    const std::vector<uint8_t> block(131072, 'x'); // as containers are filled
    ErrorCode result = Error::Success;
    for (size_t written = 0; result == Error::Success && written <= Room; written += block.size())
        result = file.write(block.data(), block.size());
    EXPECT_EQ(result, Error::NoSpace);
    file.close();
    std::filesystem::remove(disk + L"\\part");
    make_room();
}
