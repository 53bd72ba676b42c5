// ObjectRequests.h
// What the handlers of disk and of container requests do alike. Every request gets exactly one reply:
// its own one, a plain success, or the code of the step that failed.
#pragma once

#include "protocol/messages/CertificateMessages.h"
#include "protocol/messages/ObjectInfoMessages.h"
#include "service/core/Session.h"
#include "service/objects/CryptoObjectManager.h"
#include "service/users/SecurityPolicy.h"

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

class ObjectRequests : public Resource {
protected:
    explicit ObjectRequests(CryptoObjectManager& objects) : m_objects(objects) {}

    static void answer(Session& session, ErrorCode result, const CPMessage& reply = CPMSuccessReply());

    // For requests that start a task: Busy while the client's last one runs. NotFound for an object
    // that the client's user may not use.
    static ErrorCode check_task_slot(const Session& session);
    ErrorCode check_access(const Session& session, uint32_t id) const;
    ErrorCode check_both(const Session& session, uint32_t id) const;

    // Starts the task that a successful operation handed out.
    static void answer_started(Session& session, ErrorCode result, std::shared_ptr<Task> task,
                               const CPMessage& reply = CPMSuccessReply());

    // One page of what the client may see; its reply ends before an object that no longer fits.
    template <class Reply, class Convert>
    void answer_list(Session& session, uint16_t language, const CPMItemsReq& range, Convert convert) const;

    void mount_by_computer_certs(Session& session, uint32_t id, char letter);
    static void answer_certs(Session& session, const std::list<CertEntry>& certificates,
                             const std::vector<CertEntry>& master_certificates);

    static CPCryptoObjectInfo to_object_info(const CryptoObjectInfo& info);
    // Whether this computer can open an object with the certificate.
    static bool computer_has_private_key(const CertID& id);

    CryptoObjectManager& m_objects;
};

template <class Reply, class Convert>
void ObjectRequests::answer_list(Session& session, uint16_t language, const CPMItemsReq& range, Convert convert) const
{
    std::vector<CryptoObjectInfo> page;
    Reply reply;
    m_objects.list(session.user_identity(), session.security_policy().permissions(), language, range.start,
                   range.count, page, reply.total);
    if (page.empty())
        return answer(session, Error::PastEnd);
    for (const CryptoObjectInfo& info : page)
        if (!add_to_page(reply, reply.items, convert(info)))
            break;
    // A single object whose texts fill more than a packet.
    answer(session, reply.items.empty() ? Error::NoSpace : Error::Success, reply);
}
