#include "tests/support/ContainerService.h"

#include <gtest/gtest.h>

ContainerService::ContainerService(const std::wstring& list_path, CryptoObjectManager::Factory factory)
    : objects(std::move(factory), L"CryptoContainers", m_keys)
{
    UserToken token;
    EXPECT_EQ(token.open_current(), Error::Success);
    objects.load(token, list_path);
    dispatcher.add_resource(m_requests);
}

ErrorCode ContainerService::ComputerKeys::decrypt(const KeyContainerCertList& certificates, KeyMaterial& key)
{
    return certificates.decrypt(CertStoreID(LocalMachineStore, L"MY"), key);
}

ContainerClient::ContainerClient(ContainerService& service, const std::wstring& name, uint64_t permissions)
    : ContainerClient(service, name, permissions, {})
{
    EXPECT_EQ(m_token.open_current(), Error::Success);
}

ContainerClient::ContainerClient(ContainerService& service, const std::wstring& name, uint64_t permissions, UserToken user)
    : m_service(service), m_identity{name, L"HOST", UserIdentity::Sam}, m_token(std::move(user))
{
    m_policy.set_permissions(Permissions(permissions));
    m_own.add_resource(m_tasks);
}

void ContainerClient::exchange(const CPMessage& request)
{
    NetPacket packet;
    ASSERT_EQ(request.write_packet(packet), Error::Success);
    m_replies = 0;
    if (m_service.dispatcher.dispatch(packet, *this) == Error::NotFound)
        m_own.dispatch(packet, *this);
    EXPECT_EQ(m_replies, 1);
    HANDLE token = nullptr;
    EXPECT_FALSE(OpenThreadToken(GetCurrentThread(), TOKEN_QUERY, TRUE, &token)) << "the thread still acts as a user";
}

void ContainerClient::send(const CPMessage& message)
{
    NetPacket packet;
    EXPECT_EQ(message.write_packet(packet), Error::Success);
    send_packet(packet);
}

ErrorCode ContainerClient::send_packet(const NetPacket& packet)
{
    ++m_replies;
    return m_reply.assign(packet.data(), packet.length());
}

CPMTaskProgressReply ContainerClient::progress()
{
    CPMTaskProgressReply progress;
    EXPECT_EQ(ask(CPMTaskProgressReq(), progress), Error::Success);
    return progress;
}

ErrorCode ContainerClient::end_of_task()
{
    for (;;) {
        const CPMTaskProgressReply now = progress();
        if (now.state != TaskProgressInfo::Running)
            return now.error;
        Sleep(5);
    }
}

ErrorCode ContainerClient::create(const ContainerCreation& container, uint32_t& id)
{
    CPMContainerCreateReq request;
    static_cast<ContainerCreation&>(request) = container;
    CPMContainerIdReply reply;
    const ErrorCode result = complete(request, reply);
    id = reply.object_id;
    return result;
}

ErrorCode ContainerClient::open(uint32_t id, char letter, const std::wstring& password)
{
    CPMContainerKeyContainersResp protection;
    ErrorCode result = ask(CPMContainerKeyContainersReq(id), protection);
    KeyMaterial key;
    if (result == Error::Success)
        result = protection.password.decrypt(password, key);
    if (result != Error::Success)
        return result;
    return complete(CPMContainerMountByKeyMaterialReq(id, letter, key));
}

CPCryptoObjectInfo ContainerClient::info(uint32_t id)
{
    CPMCryptoObjectInfoReply reply;
    EXPECT_EQ(ask(CPMContainerInfoReq(id, uint16_t(31)), reply), Error::Success);
    return reply.info;
}

std::vector<CPCryptoObjectInfo> ContainerClient::list()
{
    CPMContainerListReq request;
    request.set_range(0, 100);
    CPMCryptoObjectListReply reply;
    const ErrorCode result = ask(request, reply);
    EXPECT_TRUE(result == Error::Success || result == Error::PastEnd) << result;
    return {reply.items.begin(), reply.items.end()};
}

void make_container_file(const std::wstring& path, const std::wstring& password)
{
    CryptoHeaderInfo header;
    CryptoContainerBackend storage;
    header.version = storage.header_version();
    header.guid.generate();
    header.cipher_id = 1;
    header.data_size = 65536;
    KeyMaterial key;
    key.generate();
    ASSERT_EQ(header.password.encrypt(password, key), Error::Success);
    TaskProgress progress;
    ASSERT_EQ(storage.create(path, CreationMethod::NewRandomVolume, header, progress), Error::Success);
}
