#include "service/requests/DiskOrders.h"

#include "common/settings/ProductInfo.h"
#include "common/text/TextConversion.h"
#include "common/users/Impersonation.h"
#include "protocol/messages/DiskMessages.h"
#include "protocol/records/DiskActionRecords.h"
#include "service/objects/protection/UserCertificates.h"
#include "storage/volumes/MountPoints.h"
#include "storage/volumes/VolumeInformation.h"

namespace {

constexpr uint8_t DiskKind = 1; // of an action's object
enum DiskAction : uint8_t { CreateDisk = 1, ReprotectDisk = 5 };

ErrorCode read_order(const DiskCreateCtx& order, CryptoObjectCreateParams& params)
{
    if (order.drive.empty())
        return Error::NotConnected;
    params.path = order.device;
    const ErrorCode result = order.device.empty() ? list_dos_devices(order.drive, params.path) : Error::Success;
    std::string drive;
    if (result != Error::Success)
        return result;
    if (wide_to_ansi(order.drive, drive) != 0 || drive.empty())
        return Error::BadLength;
    params.path = volume_device_name(params.path);
    params.kind = static_cast<CryptoObjectKind>(order.kind);
    params.cipher_id = order.cipher;
    params.password = order.password;
    params.method = static_cast<CreationMethod>(order.mode);
    params.drive_letter = drive[0];
    params.auto_mount = params.kind == CryptoObjectKind::Disk;
    params.cert_serials = order.serials;
    params.mount_script = order.mount_script;
    params.unmount_script = order.unmount_script;
    params.for_everybody = true;
    return Error::Success;
}

}

void DiskOrders::register_handlers(CPMessageDispatcher<Session>& dispatcher)
{
    dispatcher.add_handler(&DiskOrders::on_action, *this);
}

void DiskOrders::on_action(const CPMActionReq& request, Session& session)
{
    const ActionInfo& action = request;
    if (action.object_kind == DiskKind && action.action == CreateDisk) {
        DiskCreateCtx order;
        const ErrorCode result = action.data.read_object(DiskActionData::Create, order);
        return result == Error::Success ? create_by_action(order, session) : answer(session, result);
    }
    if (action.object_kind == DiskKind && action.action == ReprotectDisk) {
        DiskReprotectCtx order;
        const ErrorCode result = action.data.read_object(DiskActionData::Reprotect, order);
        return answer(session, result == Error::Success ? reprotect_by_action(order, session) : result);
    }
    answer(session, Error::UnsupportedFormat);
}

void DiskOrders::create_by_action(const DiskCreateCtx& order, Session& session)
{
    CryptoObjectCreateParams params;
    CPMDiskIdReply reply;
    std::shared_ptr<Task> task;
    ErrorCode result = check_task_slot(session);
    if (result == Error::Success)
        result = read_order(order, params);
    if (result == Error::Success)
        result = m_objects.create(requester(session), params, reply.object_id, task);
    answer_started(session, result, std::move(task), reply);
}

ErrorCode DiskOrders::reprotect_by_action(const DiskReprotectCtx& order, Session& session)
{
    uint32_t id = 0;
    const ErrorCode found = m_objects.find_id_by_guid(order.guid, id);
    if (found != Error::Success)
        return found;
    const auto change = [&](const CryptoObject& object, KeyContainerPassword& password, KeyContainerCertList& certificates) {
        if (object.kind() == CryptoObjectKind::SystemDisk && !can_be_typed_at_start(order.new_password))
            return Error::InvalidArgument;
        KeyMaterial key;
        ErrorCode result = open_key(order.old_password, session, password, certificates, key);
        if (result == Error::Success)
            result = object.check_key(key);
        if (result == Error::Success && !order.serials.empty())
            result = protect_by_serials(order.serials, session, key, certificates);
        if (result == Error::Success && !order.new_password.empty())
            result = password.encrypt(order.new_password, key);
        return result;
    };
    return m_objects.reprotect(requester(session), id, change);
}

// With the old password, or else with the first certificate whose private key is at hand.
ErrorCode DiskOrders::open_key(const std::wstring& old_password, const Session& session, const KeyContainerPassword& password,
                                  const KeyContainerCertList& certificates, KeyMaterial& key) const
{
    if (!password.empty() && password.decrypt(old_password, key) == Error::Success)
        return Error::Success;
    if (certificates.empty())
        return Error::NothingAvailable;
    ErrorCode result = certificates.decrypt(CertStoreID(LocalMachineStore, L"MY"), key);
    if (result != Error::Success) {
        const Impersonation user(session.user_token());
        result = user.refused() ? Error::AccessDenied : certificates.decrypt(CertStoreID(CurrentUserStore, L"MY"), key);
    }
    return result == Error::Success ? result : m_objects.key_management().recover(certificates, key);
}

ErrorCode DiskOrders::protect_by_serials(const std::vector<std::string>& serials, const Session& session,
                                            const KeyMaterial& key, KeyContainerCertList& certificates) const
{
    std::vector<std::string> missing;
    certificates.clear();
    ErrorCode result = add_certs_by_serial(session.user_token(), serials, key, certificates, missing);
    if (result == Error::Success && !missing.empty())
        result = m_objects.key_management().protect(missing, key, certificates);
    return result == Error::Success && certificates.empty() ? Error::NothingAvailable : result;
}
