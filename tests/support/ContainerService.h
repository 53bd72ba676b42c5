// ContainerService.h
// The part of the service that keeps encrypted containers, on a list file of its own, and clients whose
// requests reach it as from the pipe: packed, dispatched, handled and answered one after another.
#pragma once

#include "common/users/UserToken.h"
#include "protocol/messages/ContainerMessages.h"
#include "protocol/messages/ObjectInfoMessages.h"
#include "protocol/messages/ProtectionMessages.h"
#include "protocol/pipe/NetPacket.h"
#include "service/objects/backends/CryptoContainerBackend.h"
#include "service/requests/ContainerInterface.h"
#include "service/tasks/TaskManager.h"

#include <filesystem>

class ContainerService {
    // Opens keys with the certificates of this computer.
    class ComputerKeys final : public CryptoObject::KeyManagement {
        ErrorCode decrypt(const KeyContainerCertList& certificates, KeyMaterial& key) override;
    };
    ComputerKeys m_keys;

public:
    explicit ContainerService(const std::wstring& list_path,
                              CryptoObjectManager::Factory factory = make_container_object);

    CryptoObjectManager objects;
    CPMessageDispatcher<Session> dispatcher;

private:
    ContainerInterface m_requests{objects};
};

class ContainerClient final : public Session {
public:
    ContainerClient(ContainerService& service, const std::wstring& name, uint64_t permissions = Permissions::CreateContainers);
    // With other rights than the test's own user.
    ContainerClient(ContainerService& service, const std::wstring& name, uint64_t permissions, UserToken user);

    // The service's own code when it answered with an error.
    template <class Reply = CPMSuccessReply> ErrorCode ask(const CPMessage& request, Reply&& reply = {})
    {
        exchange(request);
        CPMErrorReply error;
        if (error.read_packet(m_reply) == Error::Success)
            return error.result;
        return reply.read_packet(m_reply);
    }
    // Waits for the end of the task that the request starts.
    template <class Reply = CPMSuccessReply> ErrorCode complete(const CPMessage& request, Reply&& reply = {})
    {
        const ErrorCode result = ask(request, reply);
        return result == Error::Success ? end_of_task() : result;
    }
    ErrorCode end_of_task();
    CPMTaskProgressReply progress();

    ErrorCode create(const ContainerCreation& container, uint32_t& id);
    // Opens the key with the password itself, as the GUI does.
    ErrorCode open(uint32_t id, char letter, const std::wstring& password);
    ErrorCode close(uint32_t id) { return complete(CPMContainerUnmountReq(id, false)); }
    CPCryptoObjectInfo info(uint32_t id);
    CryptoObjectState state(uint32_t id) { return static_cast<CryptoObjectState>(info(id).state); }
    std::vector<CPCryptoObjectInfo> list();

    const UserIdentity& user_identity() const override { return m_identity; }
    const UserToken& user_token() const override { return m_token; }
    const SecurityPolicy& security_policy() const override { return m_policy; }
    void send(const CPMessage& message) override;
    ErrorCode send_packet(const NetPacket& packet) override;
    bool can_start_task() const override { return m_tasks.can_start_task(); }
    void start_task(std::shared_ptr<Task> task) override { m_tasks.start_task(std::move(task)); }

private:
    void exchange(const CPMessage& request);

    ContainerService& m_service;
    UserIdentity m_identity;
    UserToken m_token;
    SecurityPolicy m_policy;
    NetPacket m_reply;
    int m_replies = 0;
    TaskManager m_tasks;
    CPMessageDispatcher<Session> m_own;
};

inline const std::wstring Password = L"correct horse";

// A container that was never formatted: made at once, for whatever needs only its header.
void make_container_file(const std::wstring& path, const std::wstring& password = Password);
