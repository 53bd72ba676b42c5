#include "service/objects/tasks/TaskMount.h"

#include "common/system/Registry.h"
#include "common/users/UserProcess.h"
#include "service/log/Logger.h"
#include "service/objects/backends/CryptoDiskBackend.h"
#include "service/objects/drives/VolumeFormatting.h"
#include "service/objects/lists/WorkJournal.h"
#include "storage/driver/DiskDriverControl.h"
#include "storage/volumes/VolumeInformation.h"

#include <windows.h>

#include <dbt.h>

namespace {

const char* mount_failure_reason(ErrorCode error)
{
    switch (error) {
    case Error::NothingAvailable: return "unknown certificate";
    case Error::WrongKey: return "wrong password";
    default: return "unknown reason";
    }
}

// Explorer forgets what it remembers of the letter's last volume.
void reset_shell_folder(char letter)
{
    Registry key;
    if (key.open(Registry::CurrentUser, L"SOFTWARE\\Microsoft\\Windows\\CurrentVersion\\Explorer\\Shell Folders",
                 Registry::ForWriting) == Error::Success)
        key.set_string(std::wstring(1, letter) + L":\\", L"");
}

}

CryptoObject::TaskMount::TaskMount(std::shared_ptr<CryptoObject> object, CryptoObjectState during,
                                   CryptoObjectState before, const UserIdentity& requester, char letter,
                                   const KeyMaterial& key)
    : ObjectTask(std::move(object), during, before), m_requester(requester), m_letter(letter), m_key(key)
{
}

void CryptoObject::TaskMount::run()
{
    if (!may_run())
        return;
    const ErrorCode result = attach();
    const KeyDigest digest = digest_of_key(m_object->guid(), m_key);
    m_key.wipe(); // the task itself stays until its session replaces it
    if (result != Error::Success)
        return fail(result);

    reset_shell_folder(m_letter);
    broadcast_drive_change(DBT_DEVICEARRIVAL, m_letter);
    // The key of a forged copy must not become that of the real disk.
    const bool is_right_key = m_object->knows_key()
        || (has_file_system(drive_root_path(m_letter))
            && m_object->m_backend->is_only_one(m_object->path(), m_object->wanted_header()));
    {
        const MutexLock lock(m_object->m_lock);
        if (is_right_key) {
            m_object->m_key_digest = digest;
            m_object->m_people.add_key_holder(m_requester);
        }
    }
    m_object->add_shares();
    m_object->run_mount_script();
    Logger::instance().log_user(2501012, m_requester, L"Cryptodisk '%ls' has been mounted as %c:",
                                m_object->path().c_str(), m_letter);
    if (leave_object_in(CryptoObjectState_Opened) != CryptoObjectState_Opened) {
        remove_drive_shares(m_letter);
        progress().fail(Error::Cancelled);
    }
    tell(finished(), Error::Success);
}

ErrorCode CryptoObject::TaskMount::attach()
{
    if (m_letter < 'A' || m_letter > 'Z')
        return Error::Failure;
    // With what the header says now. Under another object's the drive would show garbage, which Windows offers to
    // format.
    ErrorCode result = m_object->open_storage(m_object->path());
    if (result == Error::Success)
        result = m_object->check_key(m_key);
    if (result != Error::Success)
        return result;
    DriverMountParams params;
    m_object->fill_mount_params(m_letter, m_key, params);
    params.user_mount = true;
    CryptoHeaderInfo header;
    {
        const MutexLock lock(m_object->m_lock);
        header = m_object->m_header;
    }
    if (m_object->kind() == CryptoObjectKind::Disk && was_formatted_anew(params.path, header))
        return Error::UnsupportedFormat;
    if (m_object->kind() == CryptoObjectKind::Disk && header.is_transforming())
        result = take_letters_from_half_converted(params.path);
    if (result != Error::Success)
        return result;
    uint16_t volume = 0;
    result = m_object->attach(params, UnfinishedWork::Mounted, volume);
    if (result != Error::Success) {
        WorkJournal::end(m_object->guid(), UnfinishedWork::Mounted);
        return result;
    }
    {
        const MutexLock lock(m_object->m_lock);
        m_object->m_volume = volume;
        m_object->m_letter = m_letter; // both say what lies on what, should everything be closed now
        m_object->count_opening();
    }
    m_attached = true;
    m_object->refresh_label(m_letter);
    result = m_object->refresh_conversion();
    if (result == Error::Success && !stages().refuse_cancel())
        result = Error::Cancelled;
    if (result != Error::Success)
        detach();
    return result;
}

void CryptoObject::TaskMount::detach()
{
    if (std::exchange(m_attached, false))
        m_object->remove_volume(true);
}

void CryptoObject::TaskMount::abandon(ErrorCode error)
{
    m_key.wipe();
    if (m_object->state() == CryptoObjectState_Opening)
        detach();
    ObjectTask::abandon(error);
}

void CryptoObject::TaskMount::fail(ErrorCode error)
{
    progress().fail(error);
    Logger::instance().log_user(2301016, m_requester, L"Access denied to cryptodisk '%ls': %hs.",
                                m_object->path().c_str(), mount_failure_reason(error));
    leave_object_in(CryptoObjectState_Closed);
    tell(finished(), error);
}
