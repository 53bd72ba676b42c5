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

    // With whose rights a client's order changes storage: a token's user, or the service when it is empty.
    virtual const UserToken& storage_rights(const Session& session) const = 0;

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

    // For requests that start a task: Busy while the client's last one runs. NotFound for an object
    // that the client's user may not use.
    static ErrorCode check_task_slot(const Session& session);
    ErrorCode check_access(const Session& session, uint32_t id) const;
    ErrorCode check_both(const Session& session, uint32_t id) const;
    // What lies on a fixed disk is everybody's, so only administrators may make or remove one. Whoever made a system
    // partition of a stick would have Windows start with a filter driver for it.
    static bool may_overwrite(const Session& session, CryptoObjectKind kind, const std::wstring& device);
    // With a key of junk the driver would destroy a half converted disk. Where nobody can tell, who opens it first has to be
    // somebody who could destroy it anyway.
    ErrorCode check_first_opening(const Session& session, uint32_t id) const;
    // Everybody has the system partition in the list, and a new password would lock out everybody.
    ErrorCode check_protection_access(const Session& session, uint32_t id) const;

    // Starts the task that a successful operation handed out.
    static void answer_started(Session& session, ErrorCode result, std::shared_ptr<Task> task,
                               const CPMessage& reply = CPMSuccessReply());

    template <class Reply>
    void create(Session& session, Permissions::Mask needed, const CryptoObjectCreateParams& params);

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

    // With the client's rights.
    ErrorCode read_storage(const Session& session, const std::wstring& path, std::shared_ptr<CryptoObject>& object) const;

private:
    void remove(Session& session, uint32_t id, RemovalMethod method, uint32_t wipe_algorithm);

    const CryptoObjectKind m_kind;
};

template <class Reply> void ObjectRequests::on_key_containers(const CPMId& request, Session& session)
{
    Reply reply;
    ErrorCode result = check_access(session, request.object_id);
    if (result == Error::Success)
        result = m_objects.get_key_containers(request.object_id, &reply.password, &reply.certs);
    answer(session, result, reply);
}

template <class Reply>
void ObjectRequests::create(Session& session, Permissions::Mask needed, const CryptoObjectCreateParams& params)
{
    if (!session.security_policy().permissions().test(needed))
        return answer(session, Error::AccessDenied);
    Reply reply;
    std::shared_ptr<Task> task;
    ErrorCode result = check_task_slot(session);
    if (result == Error::Success)
        result = m_objects.create(session.user_identity(), session.user_token(), params, reply.object_id, task);
    answer_started(session, result, std::move(task), reply);
}

template <class Reply, class Convert>
void ObjectRequests::answer_list(Session& session, uint16_t language, const CPMItemsReq& range, Convert convert) const
{
    std::vector<CryptoObjectInfo> page;
    Reply reply;
    m_objects.list(session.user_identity(), session.security_policy().permissions(), language, range.start,
                   range.count, page, reply.total);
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
