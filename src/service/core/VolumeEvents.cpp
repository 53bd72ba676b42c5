#include "service/core/VolumeEvents.h"

#include "common/users/TerminalSession.h"
#include "common/users/UserProcess.h"
#include "service/objects/CryptoObjectManager.h"
#include "service/objects/backends/CryptoDiskBackend.h"
#include "service/users/UserManager.h"
#include "storage/volumes/VolumeInformation.h"

void VolumeEvents::on_arrival(const std::wstring& name)
{
    uint32_t session = 0;
    if (!m_disk_storage || active_console_session_id(session) != Error::Success)
        return;
    const std::shared_ptr<UserContext> user = m_users.find_context_by_session(session);
    UserToken token;
    if (!user || token.open_session(session) != Error::Success)
        return;
    std::wstring device;
    uint32_t id = 0;
    if (list_dos_devices(name, device) == Error::Success
        && take_in(device, {user->identity(), token}, id) == Error::Success)
        start_companion(L"objshell.exe", L"-i" + std::to_wstring(id), token);
}

ErrorCode VolumeEvents::take_in(const std::wstring& device, const Requester& user, uint32_t& id)
{
    CryptoHeaderInfo header;
    const ErrorCode result = m_disk_storage->read_header(device, header);
    if (result != Error::Success)
        return result;
    if (header.data_offset != 0 || was_formatted_anew(device, header))
        return Error::NotFound; // a drive with a plain area brings its own program
    return m_disks.add_arrived(user, header.guid, device, id);
}

void VolumeEvents::on_removal()
{
    std::list<std::shared_ptr<Task>> updates;
    m_containers.update_interface().collect_update_tasks(updates);
    m_disks.update_interface().collect_update_tasks(updates);
    m_updater.start_tasks(std::move(updates));
}
