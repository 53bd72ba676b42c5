#include "service/requests/ObjectRequests.h"

#include "crypto/certificates/CertStore.h"

void ObjectRequests::answer(Session& session, ErrorCode result, const CPMessage& reply)
{
    if (result == Error::Success)
        session.send(reply);
    else
        session.send(CPMErrorReply(result));
}

ErrorCode ObjectRequests::check_task_slot(const Session& session)
{
    return session.can_start_task() ? Error::Success : Error::Busy;
}

ErrorCode ObjectRequests::check_access(const Session& session, uint32_t id) const
{
    return m_objects.check_access(session.user_identity(), session.security_policy().permissions(), id);
}

ErrorCode ObjectRequests::check_both(const Session& session, uint32_t id) const
{
    const ErrorCode result = check_task_slot(session);
    return result == Error::Success ? check_access(session, id) : result;
}

void ObjectRequests::answer_started(Session& session, ErrorCode result, std::shared_ptr<Task> task,
                                    const CPMessage& reply)
{
    if (result == Error::Success)
        session.start_task(std::move(task));
    answer(session, result, reply);
}

void ObjectRequests::mount_by_computer_certs(Session& session, uint32_t id, char letter)
{
    KeyContainerCertList certificates;
    ErrorCode result = check_both(session, id);
    if (result == Error::Success)
        result = m_objects.get_key_containers(id, nullptr, &certificates);
    if (result == Error::Success && !m_objects.decrypt_keymat_interface())
        result = Error::NothingAvailable;
    KeyMaterial key;
    if (result == Error::Success)
        result = m_objects.decrypt_keymat_interface()->decrypt(certificates, key);
    std::shared_ptr<Task> task;
    if (result == Error::Success)
        result = m_objects.mount(session.user_identity(), id, letter, key, task);
    answer_started(session, result, std::move(task));
}

void ObjectRequests::answer_certs(Session& session, const std::list<CertEntry>& certificates,
                                  const std::vector<CertEntry>& master_certificates)
{
    CPMCryptoObjectCertListReply reply;
    reply.master_entries.assign(master_certificates.begin(), master_certificates.end());
    for (const CertEntry& entry : certificates)
        reply.entries.push_back({computer_has_private_key(entry.id), OldCertEntry(entry)});
    session.send(reply);
}

CPCryptoObjectInfo ObjectRequests::to_object_info(const CryptoObjectInfo& info)
{
    CPCryptoObjectInfo sent = describe<CPCryptoObjectInfo>(info);
    sent.kind = static_cast<uint16_t>(info.kind);
    sent.cipher_mode = static_cast<uint16_t>(info.cipher_mode);
    sent.protection = (info.has_password ? CPCryptoObjectInfo::ByPassword : 0)
        | (info.has_certificates ? CPCryptoObjectInfo::ByCertificates : 0);
    sent.data_state = static_cast<uint16_t>(info.transform);
    sent.data_done = info.converted;
    sent.auto_mount = info.auto_mount;
    return sent;
}

bool ObjectRequests::computer_has_private_key(const CertID& id)
{
    CertStore store;
    Cert certificate;
    return store.open(CertStoreID(LocalMachineStore, L"MY"), false) == 0
        && store.find_by_id(id, certificate) == CertStore::Found && certificate.has_private_key()
        && certificate.has_key_spec(Cert::ExchangeKey);
}
