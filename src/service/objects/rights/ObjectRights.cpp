#include "service/objects/rights/ObjectRights.h"

#include "common/files/OpenFile.h"
#include "common/paths/Paths.h"
#include "common/threads/ScopedHandle.h"
#include "common/users/Impersonation.h"
#include "service/objects/rights/RedButtonUser.h"
#include "storage/volumes/VolumeLayout.h"

#include <windows.h>

namespace {

// What lies on a fixed disk is everybody's, so only administrators may make or remove one. Whoever made a system partition
// of a stick would have Windows start with a filter driver for it.
bool may_overwrite_disk(CryptoObjectKind kind, bool is_removable, const Requester& requester)
{
    const bool is_own = kind == CryptoObjectKind::Disk && is_removable;
    return requester.permissions.test(Permissions::CreateDisks) && (is_own || requester.is_administrator());
}

}

bool ObjectRights::may_use() const
{
    return m_requester.permissions.test(Permissions::SeeAllObjects) || m_object.people().has_user(m_requester.identity);
}

bool ObjectRights::may_open_first() const
{
    // With a key of junk the driver would destroy a half converted disk. Where nobody can tell, who opens it first has to be
    // somebody who could destroy it anyway.
    return !m_object.is_half_converted() || m_object.knows_key() || may_remove();
}

bool ObjectRights::may_force_closing() const
{
    // Nobody else takes the drive from under the files that its user has open.
    return m_object.people().opener() == m_requester.identity || m_requester.is_administrator();
}

bool ObjectRights::may_change_protection() const
{
    if (m_object.kind() == CryptoObjectKind::Container) // whose file has rights of its own
        return true;
    // Anybody can add a disk, and everybody has the system partition in the list: a record of junk would take the key from
    // everybody. So would who had the key before the last change of the password, and has lost it since.
    if (m_object.people().has_key_since_start(m_requester.identity))
        return true;
    return m_requester.is_administrator()
        && (m_object.kind() == CryptoObjectKind::Disk || m_requester.permissions.test(Permissions::CreateDisks));
}

bool ObjectRights::may_remove() const
{
    return m_object.kind() == CryptoObjectKind::Container
        || may_overwrite_disk(m_object.kind(), m_object.is_removable(), m_requester);
}

bool ObjectRights::may_have_protection_read() const
{
    // Whoever shares a container may have come to it by another file that lay at its path for a while. Its key, and be it
    // protected, is for those who can read the real one.
    return m_object.kind() != CryptoObjectKind::Container || m_requester.permissions.test(Permissions::SeeAllObjects);
}

const UserToken& ObjectRights::writer(CryptoObjectKind kind, const Requester& requester)
{
    // Nobody has a file changed or destroyed that only the service could write. No user has rights of their own on a disk.
    static const UserToken service;
    return kind == CryptoObjectKind::Container ? requester.token : service;
}

bool ObjectRights::may_make(CryptoObjectKind kind, const std::wstring& path, const Requester& requester)
{
    if (kind == CryptoObjectKind::Container)
        return requester.permissions.test(Permissions::CreateContainers);
    bool is_removable = false;
    if (kind == CryptoObjectKind::Disk)
        volume_is_removable(path, is_removable);
    return may_overwrite_disk(kind, is_removable, requester);
}

bool ObjectRights::may_make_flash(const Requester& requester)
{
    return may_overwrite_disk(CryptoObjectKind::Disk, true, requester);
}

bool ObjectRights::may_write_file(const std::wstring& path, const Requester& requester)
{
    const Impersonation user(requester.token);
    if (user.refused())
        return false;
    const ScopedHandle file(CreateFileW(path.c_str(), GENERIC_WRITE, ShareWithAll, nullptr, OPEN_EXISTING, 0, nullptr));
    // An open container is busy, and one on a drive that is away not found: neither says no.
    return file || (GetLastError() != ERROR_ACCESS_DENIED && GetLastError() != ERROR_WRITE_PROTECT);
}

bool ObjectRights::may_be_lost(const CryptoObject& object, const RedButtonPress& press)
{
    if (!press.token)
        return false;
    const auto may_use = [&](const RedButtonUser& user) {
        // Anybody can add a disk to the list, but not open it.
        const bool has_key = object.kind() == CryptoObjectKind::Container || object.people().has_key(user.identity);
        return user.may_use_everything || (object.people().has_user(user.identity) && has_key);
    };
    return may_use(press.presser) && (!press.armer || may_use(*press.armer));
}

bool ObjectRights::may_administrator_take_key(const CryptoObject& object, const UserIdentity& administrator)
{
    // Another user who alone has a container in the list may have listed somebody else's. The administrator's own one may still
    // serve a user who has left it. And an administrator's password is not shown to a server that another user may have named.
    const bool is_own_or_shared = object.people().has_user(administrator) || object.people().users().size() > 1;
    return object.kind() == CryptoObjectKind::Container && is_own_or_shared && !is_on_server(object.path());
}
