// ObjectRequests.h
// The handlers of requests that disks and containers have alike, each for the body that both types of request
// share. DiskInterface and ContainerInterface register them for their own types and add what only they have.
// Every request gets exactly one reply: its own one, a plain success, or the code of the step that failed.
#pragma once

#include "protocol/messages/CertificateMessages.h"
#include "protocol/messages/ObjectInfoMessages.h"
#include "protocol/messages/ProtectionMessages.h"
#include "protocol/records/SecurityPolicy.h"
#include "service/Session.h"
#include "service/objects/CryptoObjectManager.h"
#include "service/requests/Answer.h"

// What the new and the older descriptions for clients have in common.
template <class Description> Description describe(const CryptoObjectInfo& info)
{
    Description sent;
    sent.object_id = info.id;
    sent.guid = info.guid;
    sent.state = static_cast<uint16_t>(info.state);
    sent.location = info.path;
    sent.version = info.version;
    sent.created = info.created;
    sent.description = info.description;
    sent.algorithm_id = static_cast<uint16_t>(info.cipher_id);
    sent.algorithm_name = info.cipher_name;
    sent.data_size = info.data_size;
    sent.letter = static_cast<uint8_t>(info.letter);
    sent.volume_label = info.label;
    sent.mount_script = info.mount_script;
    sent.unmount_script = info.unmount_script;
    return sent;
}

// What the requests for new objects have in common.
template <class Creation> CryptoObjectCreateParams creation_params(const Creation& request)
{
    CryptoObjectCreateParams params;
    params.description = request.description;
    params.cipher_id = request.algorithm_id;
    params.key_length = request.cipher_param;
    params.password = request.password;
    params.certificates = request.certificates;
    params.drive_letter = static_cast<char>(request.letter);
    params.label = request.volume_label;
    params.key = request.key_bytes;
    return params;
}

class ObjectRequests : public Resource {
protected:
    // `kind`: of storage that a request names by its path.
    ObjectRequests(CryptoObjectManager& objects, CryptoObjectKind kind) : m_objects(objects), m_kind(kind) {}

    static Requester requester(const Session& session);

    void on_mount_by_computer_certs(const ObjectAtLetter& request, Session& session);
    void on_mount_by_key_material(const MountWithKey& request, Session& session);
    void on_unmount(const ObjectUnmount& request, Session& session);
    void on_unmount_all(const EmptyBody& request, Session& session);

    void on_remove_from_list(const CPMId& request, Session& session);
    void on_remove(const CPMId& request, Session& session);
    void on_remove_and_destroy(const ObjectDestruction& request, Session& session);

    void on_set_scripts(const ObjectScripts& request, Session& session);
    void on_set_key_containers(const NewKeyContainers& request, Session& session);
    void on_change_protection(const ProtectionChange& request, Session& session);
    template <class Reply> void on_key_containers(const CPMId& request, Session& session);

    void on_info(const ObjectInfoById& request, Session& session);
    void on_list(const TranslatedItemsReq& request, Session& session);
    void on_all_users_list(const CPMItemsReq& request, Session& session);
    void on_cert_list(const CPMId& request, Session& session);

    // For requests that start a task: Busy while the client's last one runs.
    static ErrorCode check_task_slot(const Session& session);

    // Starts the task that a successful operation handed out.
    static void answer_started(Session& session, ErrorCode result, std::shared_ptr<Task> task,
                               const CPMessage& reply = CPMSuccessReply());

    template <class Reply> void create(Session& session, const CryptoObjectCreateParams& params);

    // One page of what the client may see; its reply ends before an object that no longer fits.
    template <class Reply, class Convert>
    void answer_list(Session& session, uint16_t language, const CPMItemsReq& range, Convert convert) const;

    // From the storage itself, whether it is in the list or not.
    void answer_stored_info(Session& session, const std::wstring& path, uint16_t language) const;
    void answer_stored_certs(Session& session, const std::wstring& path) const;

    static void answer_certs(Session& session, const std::list<CertEntry>& certificates,
                             const std::vector<CertEntry>& master_certificates);
    static CPCryptoObjectInfo to_object_info(const CryptoObjectInfo& info);

    CryptoObjectManager& m_objects;

private:
    void remove(Session& session, uint32_t id, RemovalMethod method, uint32_t wipe_algorithm);

    const CryptoObjectKind m_kind;
};

template <class Reply> void ObjectRequests::on_key_containers(const CPMId& request, Session& session)
{
    Reply reply;
    const ErrorCode result = m_objects.get_key_containers(requester(session), request.object_id, &reply.password, &reply.certs);
    answer(session, result, reply);
}

template <class Reply> void ObjectRequests::create(Session& session, const CryptoObjectCreateParams& params)
{
    Reply reply;
    std::shared_ptr<Task> task;
    ErrorCode result = check_task_slot(session);
    if (result == Error::Success)
        result = m_objects.create(requester(session), params, reply.object_id, task);
    answer_started(session, result, std::move(task), reply);
}

template <class Reply, class Convert>
void ObjectRequests::answer_list(Session& session, uint16_t language, const CPMItemsReq& range, Convert convert) const
{
    std::vector<CryptoObjectInfo> page;
    Reply reply;
    m_objects.list(requester(session), language, range.start, range.count, page, reply.total);
    if (page.empty())
        return answer(session, Error::PastEnd);
    for (CryptoObjectInfo& info : page) {
        if (add_to_page(reply, reply.items, convert(info)))
            continue;
        if (!reply.items.empty())
            break;
        // A single object whose texts fill more than a packet. With it no client could list those behind it.
        info.description = info.mount_script = info.unmount_script = L"";
        add_to_page(reply, reply.items, convert(info));
    }
    answer(session, reply.items.empty() ? Error::NoSpace : Error::Success, reply);
}
