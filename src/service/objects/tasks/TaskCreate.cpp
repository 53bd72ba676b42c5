#include "service/objects/tasks/TaskCreate.h"

#include "common/users/Impersonation.h"
#include "service/log/Logger.h"
#include "service/objects/drives/VolumeFormatting.h"
#include "service/objects/lists/WorkJournal.h"
#include "service/objects/protection/UserCertificates.h"
#include "storage/volumes/MountPoints.h"
#include "storage/volumes/VolumeInformation.h"

CryptoObject::TaskCreate::TaskCreate(std::shared_ptr<CryptoObject> object, CryptoObjectState during,
                                     CryptoObjectState before, const UserIdentity& owner,
                                     const CryptoObjectCreateParams& params)
    : ObjectTask(std::move(object), during, before), m_params(params), m_owner(owner)
{
}

void CryptoObject::TaskCreate::run()
{
    if (!may_run())
        return m_params.wipe_secrets();
    const ErrorCode result = make_object();
    m_params.wipe_secrets(); // the task itself stays until its session replaces it
    if (result != Error::Success)
        return fail(result);

    Logger::instance().log_user(2401010, m_owner, L"Cryptodisk '%ls' has been created successfully.",
                                m_object->path().c_str());
    {
        const MutexLock lock(m_object->m_lock);
        m_object->set_state(CryptoObjectState_Closed);
    }
    tell(finished(), Error::Success);
    WorkJournal::end(m_object->guid(), UnfinishedWork::Creating);
}

ErrorCode CryptoObject::TaskCreate::make_object()
{
    ErrorCode result = m_params.validate();
    if (result != Error::Success)
        return result;
    KeyMaterial key = m_params.key;
    if (key.length() == 0)
        key.generate();

    CryptoHeaderInfo header;
    header.version = m_object->m_backend->header_version();
    header.guid = m_object->guid();
    header.description = m_params.description;
    header.cipher_id = m_params.cipher_id;
    header.cipher_param = m_params.key_length;
    header.data_size = m_params.size;
    header.created = DateTime::now();

    result = protect_key(key, header);
    if (result == Error::Success)
        result = m_object->key_management().keep(header.guid, header.version, header.description, header.cipher_id, header.master);
    if (result != Error::Success)
        return result;
    result = begin_storage(key);
    if (result != Error::Success)
        return result;
    list_mount_paths(m_params.path, m_mount_paths);
    if (m_params.method == CreationMethod::EncryptInPlace && !m_params.label.empty())
        label_existing_volume();
    result = m_object->m_backend->create(m_params.path, m_params.method, header, progress());
    if (result != Error::Success)
        return result;
    m_storage_written = true;
    if (progress().error() == Error::Cancelled) // when it was too late for the storage to notice
        return Error::Cancelled;
    result = m_object->open_header(m_params.path);
    if (result == Error::Success)
        result = prepare_volume(key);
    return result == Error::Success && !stages().refuse_cancel() ? Error::Cancelled : result;
}

ErrorCode CryptoObject::TaskCreate::begin_storage(const KeyMaterial& key)
{
    m_object->note_work(UnfinishedWork::Creating);
    m_object->remember_key(digest_of_key(m_object->guid(), key));
    {
        const MutexLock lock(m_object->m_lock);
        m_object->m_people.add_key_holder(m_owner);
        m_object->m_people.set_script_author(m_owner);
        m_object->m_letter = m_params.drive_letter;
        m_object->m_label = m_params.label;
        m_object->m_auto_mount = m_params.auto_mount;
        m_object->m_mount_script = m_params.mount_script;
        m_object->m_unmount_script = m_params.unmount_script;
        m_object->m_is_being_filled = true;
    }
    CryptoObject::Observer* const keeper = m_object->m_observer;
    return keeper ? keeper->on_create_begins(m_object->id()) : Error::Success;
}

ErrorCode CryptoObject::TaskCreate::protect_key(const KeyMaterial& key, CryptoHeaderInfo& header) const
{
    ErrorCode result = Error::Success;
    if (!m_params.password.empty())
        result = header.password.encrypt(m_params.password, key);
    if (result == Error::Success && !m_params.certificates.empty())
        result = header.certs.encrypt(m_params.certificates, key);
    if (result == Error::Success && !m_params.cert_serials.empty())
        result = protect_with_serials(key, header.certs);
    return result == Error::Success ? protect_for_administrators(key, header) : result;
}

ErrorCode CryptoObject::TaskCreate::protect_with_serials(const KeyMaterial& key,
                                                         KeyContainerCertList& certificates) const
{
    // The store is the requester's own, or the service's when there is no requester's token.
    std::vector<std::string> missing;
    const ErrorCode result = add_certs_by_serial(*m_object->people().served_token(), m_params.cert_serials, key, certificates, missing);
    if (result != Error::Success || missing.empty())
        return result;
    return m_object->key_management().protect(missing, key, certificates);
}

ErrorCode CryptoObject::TaskCreate::protect_for_administrators(const KeyMaterial& key, CryptoHeaderInfo& header) const
{
    CertList certificates;
    m_object->key_management().get_master_certs(m_owner, certificates);
    return certificates.empty() ? Error::Success : header.master.encrypt(certificates, key);
}

ErrorCode CryptoObject::TaskCreate::prepare_volume(const KeyMaterial& key)
{
    switch (m_params.method) {
    case CreationMethod::NewVolume:
    case CreationMethod::NewRandomVolume:
        return m_object->format(m_params.drive_letter, m_params.label, key, progress());
    case CreationMethod::EncryptInPlace:
        return Error::Success;
    default:
        return Error::InvalidArgument;
    }
}

// While Windows still has the volume: it would mount it again for that.
void CryptoObject::TaskCreate::label_existing_volume()
{
    std::wstring volume, label;
    if (get_volume_guid_path(m_params.path, volume) == Error::Success && get_volume_label(volume, label) == Error::Success
        && set_volume_label(volume, m_params.label) == Error::Success)
        m_old_label = label;
}

void CryptoObject::TaskCreate::fail(ErrorCode error)
{
    progress().fail(error);
    Logger::instance().log_user(2301011, m_owner, L"Cryptodisk '%ls' creation failed, error code=%d",
                                m_object->path().c_str(), error);
    if (m_storage_written)
        delete_storage();
    give_back_what_was_there();
    leave_object_in(CryptoObjectState_Idle);
    tell(finished(), error); // whoever keeps the list ends the journal's entry with the list's
}

void CryptoObject::TaskCreate::delete_storage()
{
    // A file goes with the rights that made it.
    const UserToken service;
    const auto user = m_object->people().served_token();
    const Impersonation owner(m_object->kind() == CryptoObjectKind::Container ? *user : service);
    if (!owner.refused())
        m_object->m_backend->delete_own_storage(m_params.path, m_object->wanted_header());
}

// A partition that stays the user's own must not vanish from the desktop.
void CryptoObject::TaskCreate::give_back_what_was_there()
{
    // Others may have led a folder's path into Windows meanwhile.
    const bool may_mount_in_folders = m_object->people().served_token()->is_administrator();
    for (const std::wstring& path : m_mount_paths)
        if (may_mount_in_folders || path == drive_root_path(static_cast<char>(path.front())))
            set_mount_point(path, m_params.path);
    std::wstring volume;
    if (m_old_label && get_volume_guid_path(m_params.path, volume) == Error::Success)
        set_volume_label(volume, *m_old_label);
}

void CryptoObject::TaskCreate::abandon(ErrorCode error)
{
    m_params.wipe_secrets();
    if (m_object->state() == CryptoObjectState_Creating)
        fail(error);
}
