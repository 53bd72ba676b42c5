// What an object does with its volume: the disk-encryption driver shows it as a drive, which gets its shares back and runs
// its user's scripts.
#include "common/files/SystemFile.h"
#include "common/results/ErrorCodeException.h"
#include "common/users/UserProcess.h"
#include "service/log/Logger.h"
#include "service/objects/CryptoObjectInterfaces.h"
#include "service/objects/drives/ConversionWatch.h"
#include "service/objects/drives/ScriptVariables.h"
#include "service/objects/drives/VolumeFormatting.h"
#include "service/objects/lists/WorkJournal.h"

#include <algorithm>
#include <windows.h>

#include <dbt.h>

namespace {

constexpr uint32_t ScriptTimeOut = 10 * 60 * 1000; // ms

bool is_local_system(const UserToken& token)
{
    alignas(TOKEN_USER) uint8_t buffer[sizeof(TOKEN_USER) + SECURITY_MAX_SID_SIZE];
    DWORD size = 0;
    return GetTokenInformation(token.handle(), TokenUser, buffer, sizeof buffer, &size)
        && IsWellKnownSid(reinterpret_cast<TOKEN_USER*>(buffer)->User.Sid, WinLocalSystemSid);
}

}

ErrorCode CryptoObject::attach(const DriverMountParams& params, uint32_t kind_of_work, uint16_t& volume) const
{
    note_work(kind_of_work, params.drive_letter);
    const ErrorCode result = attach_as(*m_people.served_token(), params, volume);
    if (result == Error::Success)
        note_work(kind_of_work, params.drive_letter, volume);
    return result;
}

void CryptoObject::note_work(uint32_t kind, char letter, std::optional<uint16_t> volume) const
{
    WorkJournal::keep({m_guid, m_kind, static_cast<UnfinishedWork::Kind>(kind), letter, volume, path()});
}

void CryptoObject::fill_mount_params(char letter, const KeyMaterial& key, DriverMountParams& params) const
{
    const MutexLock lock(m_lock);
    params.guid = m_header.guid;
    params.kind = m_kind == CryptoObjectKind::Container ? DriverVolumeKind::Container : DriverVolumeKind::Disk;
    params.path = m_path;
    params.cipher_mode = m_header.cipher_mode;
    params.cipher_id = m_header.cipher_id;
    params.key = key.data();
    params.key_length = key.length();
    params.transform_type = m_header.data_type;
    params.data_offset = m_header.data_offset;
    params.data_size = m_header.data_size;
    params.transform_position = m_header.transform_second;
    params.drive_letter = letter;
}

void CryptoObject::refresh_label(char letter)
{
    std::wstring label;
    if (get_volume_label(drive_root_path(letter), label) != Error::Success)
        return;
    const MutexLock lock(m_lock);
    m_label = label;
}

ErrorCode CryptoObject::refresh_conversion()
{
    uint16_t volume = 0;
    {
        const MutexLock lock(m_lock);
        if (!m_volume || !is_half_converted()) // no container is, whatever its user has written into its header
            return Error::Success;
        volume = *m_volume;
    }
    DriverVolumeStatus status;
    const ErrorCode result = DiskDriverControl::query_volume(volume, status);
    if (result != Error::Success)
        return result;
    const MutexLock lock(m_lock);
    m_converted = status.conversion_position;
    // A driver that does not know yet answers 0 of 0.
    if (status.conversion_end > 0 && status.conversion_position == status.conversion_end) {
        m_header.data_type = m_header.data_type == EncryptingInPlace ? Encrypted : NotEncrypted;
        m_header_dirty = true;
    } else if (!m_conversion_watch && m_volume) {
        m_conversion_watch = std::make_unique<ConversionWatch>(volume);
    }
    return Error::Success;
}

void CryptoObject::close_at_once(const UserIdentity& requester)
{
    MutexLock lock(m_lock);
    const bool was_mounted = is_mounted(), is_opening = m_state == CryptoObjectState_Opening;
    const std::shared_ptr<Task> opening = is_opening ? m_task.lock() : nullptr;
    lock.unlock();
    if (opening)
        opening->stages().cancel(); // one that refuses has its volume already
    if (was_mounted) {
        detach(requester, true);
    } else if (remove_volume(true) == Error::Success) {
        if (is_opening) // it may have made only some of the object's shares, and may have ended by now
            remove_drive_shares(letter());
        else
            remove_shares(); // for whoever was at it
    }
    // Who is still at it says so at the end. Who has ended meanwhile still saw the volume.
    lock.relock();
    if (is_mounted() && !m_volume)
        set_state(CryptoObjectState_Closed);
    lock.unlock(); // before `opening` goes: the last to let go of a task waits for it, and it needs this lock
}

ErrorCode CryptoObject::unmount_now(const UserIdentity& requester, bool force)
{
    MutexLock lock(m_lock);
    if (m_state == CryptoObjectState_Opened)
        set_state(CryptoObjectState_Closing); // nothing else begins while the script runs
    lock.unlock();
    ErrorCode result = Error::Success;
    try {
        run_unmount_script();
        result = detach(requester, force);
    } catch (const std::exception&) { // whoever waits for the object's end would wait for ever
        result = error_code_of_current_exception();
    }
    lock.relock();
    if (m_volume)
        set_state(CryptoObjectState_Opened);
    else // storage that a killed service left attached may not have let its header be read
        set_state(m_header.version == Version() ? CryptoObjectState_NoAccess : CryptoObjectState_Closed);
    return result;
}

ErrorCode CryptoObject::detach(const UserIdentity& requester, bool force)
{
    const char letter = this->letter();
    refresh_label(letter);
    ErrorCode result = refresh_conversion();
    if (result != Error::Success && !force)
        return result;
    result = remove_volume(force);
    if (result == Error::NotFound)
        return Error::Success; // somebody was faster, and has kept the shares
    if (result != Error::Success && !force)
        return result;
    remove_shares();
    write_changed_header();
    broadcast_drive_change(DBT_DEVICEREMOVECOMPLETE, letter);
    Logger::instance().log_user(2501012, requester, L"Cryptodisk '%ls' has been unmounted from %c:", path().c_str(),
                                letter);
    return Error::Success;
}

ErrorCode CryptoObject::remove_volume(bool force)
{
    MutexLock lock(m_lock);
    const std::optional<uint16_t> volume = m_volume;
    lock.unlock();
    if (!volume)
        return Error::NotFound;
    const ErrorCode result = DiskDriverControl::remove_volume(*volume, force);
    if (result != Error::Success && !force)
        return result;
    lock.relock();
    if (!m_volume)
        return Error::NotFound;
    m_volume.reset();
    const std::unique_ptr<ConversionWatch> ended = std::move(m_conversion_watch);
    lock.unlock();
    WorkJournal::end(m_guid, UnfinishedWork::Mounted);
    return Error::Success;
}

void CryptoObject::add_shares()
{
    std::vector<ShareInfo> shares;
    char letter = 0;
    {
        const MutexLock lock(m_lock);
        letter = m_letter;
        for (ShareInfo& share : m_shares)
            if (!share.path.empty())
                share.path[0] = letter;
        shares = m_shares;
    }
    if (remove_drive_shares(letter) == Error::Success)
        shares = ::add_shares(shares);
    // What was deleted with its folder must not come back with the next one of that name. A wrong key shows no folder at all.
    if (has_file_system(drive_root_path(letter)))
        std::erase_if(shares, [](const ShareInfo& share) { return !path_exists(share.path); });
    const MutexLock lock(m_lock);
    m_refused_shares = std::move(shares);
}

ErrorCode CryptoObject::remove_shares()
{
    const char letter = this->letter();
    // While the system is shut down it may no longer list them: the known ones are kept then.
    std::vector<ShareInfo> shares;
    const ErrorCode result = list_drive_shares(letter, shares);
    if (result != Error::Success)
        return result;
    delete_shares(shares);
    const MutexLock lock(m_lock);
    for (const ShareInfo& refused : m_refused_shares) {
        const auto has_its_name = [&](const ShareInfo& share) {
            return _wcsicmp(share.netname.c_str(), refused.netname.c_str()) == 0;
        };
        if (std::ranges::none_of(shares, has_its_name))
            shares.push_back(refused);
    }
    m_shares = shares;
    return Error::Success;
}

void CryptoObject::run_script(const std::wstring CryptoObject::* which) const
{
    MutexLock lock(m_lock); // another user may set other scripts at any time
    const std::wstring script = this->*which;
    const std::shared_ptr<const UserToken> user = m_people.script_token();
    ScriptVariables variables;
    variables.add(L"L", std::wstring(1, m_letter));
    lock.unlock();
    if (script.empty())
        return;
    if (!user)
        Logger::instance().log_user(2401018, m_people.opener(), L"A script of cryptodisk '%ls' has not been run: another user set it.",
                                    path().c_str());
    else if (*user && !is_local_system(*user))
        run_user_script(variables.expand(script), ScriptWait::WithTimeOut, ScriptTimeOut, *user,
                        m_observer ? m_observer->enough_of_scripts() : nullptr);
}

ErrorCode CryptoObject::choose_file_system(FsType& file_system) const
{
    uint32_t media_type = 0;
    const ErrorCode result = m_backend->media_type(path(), media_type);
    if (result != Error::Success)
        return result;
    const MutexLock lock(m_lock);
    return ::choose_file_system(media_type, m_header.data_size, file_system);
}

ErrorCode CryptoObject::format(char letter, const std::wstring& label, const KeyMaterial& key, TaskProgress& progress)
{
    FsType file_system = FsType::None;
    ErrorCode result = choose_file_system(file_system);
    if (result != Error::Success) {
        progress.fail(result);
        return result;
    }
    DriverMountParams volume;
    fill_mount_params(letter, key, volume);
    const auto attach_new = [this](const DriverMountParams& params, uint16_t& number) {
        return attach(params, UnfinishedWork::Creating, number);
    };
    result = format_encrypted_volume(volume, file_system, label, *m_people.served_token(), attach_new, progress);
    if (result != Error::Success)
        return result;
    const MutexLock lock(m_lock);
    m_label = label;
    return Error::Success;
}

bool CryptoObject::works_as_service() const
{
    return is_local_system(*m_people.served_token());
}
