#include "tests/service/disks/DiskService.h"

#include "common/settings/ConfigIni.h"

#include <fstream>

DiskService::DiskService()
{
    std::wstring list;
    product_data_path(FolderKind::CommonAppData, L"tovex.ini", list);
    std::filesystem::remove(list);
    m_service.run(L"-install");
    EXPECT_EQ(m_service.status_when(SERVICE_RUNNING).dwCurrentState, DWORD(SERVICE_RUNNING));
    m_client = std::make_unique<ServiceClient>();
}

std::wstring DiskService::image(const std::wstring& name, uint64_t size, const std::string& make)
{
    const std::wstring path = m_folder / name;
    std::ofstream(std::filesystem::path(path), std::ios::binary).put(0);
    std::filesystem::resize_file(path, size);
    on_image(path, make);
    return path;
}

std::string DiskService::on_image(const std::wstring& path, const std::string& line)
{
    std::string output;
    EXPECT_EQ(run_on_host("image='" + host_path(path) + "'\n" + line, &output), 0) << line << '\n' << output;
    return output;
}

ErrorCode DiskService::end_of_task()
{
    try {
        m_client->wait_for_task();
        return Error::Success;
    } catch (const ServiceRefusal& refusal) {
        return refusal.code();
    }
}

ErrorCode DiskService::encrypt(const ImageVolumeName& volume, char letter, uint8_t mode, uint32_t& id)
{
    CPMDiskCreateReq request;
    request.kind = 3;
    request.device_name = volume.device;
    request.description = L"Disk";
    request.algorithm_id = 1;
    request.create_mode = mode;
    request.letter = letter;
    request.volume_label = L"PRIVATE";
    request.password = Secret;
    CPMDiskIdReply reply;
    const ErrorCode result = complete(request, reply);
    id = reply.object_id;
    return result;
}

ErrorCode DiskService::open_key(uint32_t id, const std::wstring& password, CPMDiskKeyContainersResp& protection, KeyMaterial& key)
{
    const ErrorCode result = ask(CPMDiskKeyContainersReq(id), protection);
    return result == Error::Success ? protection.password.decrypt(password, key) : result;
}

ErrorCode DiskService::open(uint32_t id, char letter, const std::wstring& password)
{
    CPMDiskKeyContainersResp protection;
    KeyMaterial key;
    const ErrorCode result = open_key(id, password, protection, key);
    return result == Error::Success ? complete(CPMDiskMountByKeyMaterialReq(id, letter, key)) : result;
}

ErrorCode DiskService::change_password(uint32_t id, const std::wstring& old_password, const std::wstring& new_password)
{
    CPMDiskKeyContainersResp protection;
    KeyMaterial key;
    const ErrorCode result = open_key(id, old_password, protection, key);
    if (result != Error::Success)
        return result;
    CPMDiskSetKeyContainersReq change;
    change.object_id = id;
    change.password.encrypt(new_password, key);
    return ask(change);
}

std::vector<CPCryptoObjectInfo> DiskService::list()
{
    CPMDiskListReq request;
    request.set_range(0, 16);
    CPMCryptoObjectListReply reply;
    const ErrorCode result = ask(request, reply);
    EXPECT_TRUE(result == Error::Success || result == Error::PastEnd) << result;
    return reply.items;
}

CPCryptoObjectInfo DiskService::info(uint32_t id)
{
    CPMCryptoObjectInfoReply reply;
    EXPECT_EQ(ask(CPMDiskInfoReq(id, uint16_t(31)), reply), Error::Success);
    return reply.info;
}

std::vector<VolumeInfo> DiskService::volumes()
{
    EXPECT_EQ(complete(CPMVolumesReq()), Error::Success);
    CPMVolumesReply reply;
    EXPECT_EQ(ask(CPMTaskReq(CPMVolumesReq()), reply), Error::Success);
    return reply.volumes;
}

VolumeInfo DiskService::volume(const ImageVolumeName& name)
{
    for (const VolumeInfo& one : volumes())
        if (one.volume_name == name.device)
            return one;
    return {};
}

void DiskService::restart_service()
{
    m_client.reset();
    EXPECT_TRUE(m_service.stop());
    EXPECT_TRUE(m_service.start());
    m_client = std::make_unique<ServiceClient>();
}
