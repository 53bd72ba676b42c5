#include "service/core/UserManagerObserver.h"

#include "common/paths/Folders.h"
#include "common/paths/Paths.h"
#include "common/settings/ProductInfo.h"
#include "common/users/UserProcess.h"
#include "service/core/TovexOptions.h"
#include "service/objects/CryptoObjectManager.h"
#include "service/objects/lists/LegacyObjectList.h"
#include "service/users/UserSettingsMigration.h"

#include <windows.h>

namespace {

// At one logon, while others wait.
constexpr uint64_t LongestImport = 3000; // ms

// False when an object is not in the manager's own list now: then the user's list is the only one that names it.
bool import_objects(CryptoObjectManager& manager, const UserToken& token, const std::list<CryptoObjectSettings>& objects)
{
    if (objects.empty())
        return true;
    bool all_kept = true;
    const uint64_t begin = GetTickCount64();
    for (CryptoObjectSettings object : objects) {
        if (!token.is_administrator())
            object.shares.clear(); // the service would share the drive with the network, which Windows leaves to administrators
        const ErrorCode result = GetTickCount64() - begin <= LongestImport ? manager.import_object(token, object)
                                                                           : Error::TimeOut; // the next logon goes on
        all_kept &= result == Error::Success || result == Error::AlreadyExists;
    }
    return manager.save_imported() == Error::Success && all_kept;
}

// Other users, and Windows itself, do not wait for the scripts of one who has left.
class TaskCloseAfterLogoff final : public Task {
public:
    using Objects = CryptoObjectManager::ObjectsOfUser;

    TaskCloseAfterLogoff(const UserIdentity& user, CryptoObjectManager& containers, Objects left_containers,
                         CryptoObjectManager& disks, Objects left_disks)
        : Task(1), m_user(user), m_containers(containers), m_left_containers(std::move(left_containers)), m_disks(disks),
          m_left_disks(std::move(left_disks))
    {
    }

private:
    void run() override
    {
        m_containers.close_left_objects(m_user, m_left_containers); // first: their files may lie on an encrypted disk
        m_disks.close_left_objects(m_user, m_left_disks);
        m_left_containers.clear(); // the user's token ends with the user
        m_left_disks.clear();
    }

    void abandon(ErrorCode) override // closed they must be
    {
        try {
            run();
        } catch (const std::exception&) {
        }
    }

    const UserIdentity m_user;
    CryptoObjectManager& m_containers;
    Objects m_left_containers;
    CryptoObjectManager& m_disks;
    Objects m_left_disks;
};

}

// Acts as the user, as who starts it does.
class UserManagerObserver::TaskTakeOver final : public Task {
public:
    TaskTakeOver(UserManagerObserver& observer, const UserIdentity& user, std::shared_ptr<const UserToken> token)
        : Task(1), m_observer(observer), m_user(user), m_token(std::move(token))
    {
    }

private:
    void run() override { m_observer.take_over(m_user, *m_token); }

    UserManagerObserver& m_observer;
    const UserIdentity m_user;
    const std::shared_ptr<const UserToken> m_token;
};

void UserManagerObserver::on_login(const UserIdentity& user, const std::shared_ptr<const UserToken>& token)
{
    // What the user's files and old lists lead to may never answer, and others wait for this logon.
    const std::shared_ptr<Task> task = make_task<TaskTakeOver>(*this, user, token);
    m_updater.start_tasks({task});
    std::wstring folder;
    const bool may_be_away = user_app_data_folder(token->handle(), folder) == 0 && is_on_server(folder);
    const uint64_t end = GetTickCount64() + (may_be_away ? 0 : LongestImport);
    while (task->stages().state() == TaskProgressState::Running && GetTickCount64() < end)
        Sleep(5);
    give_token(user, *token);
    start_auto_mount(*token);
}

void UserManagerObserver::take_over(const UserIdentity& user, const UserToken& token)
{
    migrate_user_settings(token);
    import_legacy_lists(user, token);
}

void UserManagerObserver::import_legacy_lists(const UserIdentity& user, const UserToken& token)
{
    std::wstring path;
    if (user_app_data_folder(token.handle(), path) != 0)
        return;
    append_component(path, get_product_info().maker_name);
    append_component(path, get_product_info().short_name);
    append_component(path, L"config.ini");

    LegacyObjectList list;
    legacy_list_open(list, path);
    std::list<CryptoObjectSettings> disks, containers;
    legacy_list_for_each_disk(list, user, disks);
    const auto import_disks = [&] {
        SavedThreadToken own; // Windows lets users look at no partition
        own.save();
        return import_objects(m_disks, token, disks);
    };
    if (import_disks())
        legacy_list_remove_disks(list);
    legacy_list_for_each_container(list, user, containers);
    if (import_objects(m_containers, token, containers))
        legacy_list_remove_containers(list);
}

void UserManagerObserver::give_token(const UserIdentity& user, const UserToken& token)
{
    const auto is_here = [&](const UserIdentity& other) { return is_logged_on(other, user); };
    std::list<std::shared_ptr<Task>> updates;
    m_containers.give_user_token(user, token, is_here, updates);
    m_disks.give_user_token(user, token, is_here, updates);
    SavedThreadToken own; // tasks take on who starts them, and disks are the service's business
    own.save();
    m_updater.start_tasks(std::move(updates));
}

void UserManagerObserver::start_auto_mount(const UserToken& token) const
{
    if (TovexOptionsGlobal::instance().skip_auto_mount)
        return;
    if (!m_disks.has_auto_mount_objects() && !m_containers.has_auto_mount_objects())
        return;
    SavedThreadToken user; // who has no right to start programs for others
    user.save();
    start_companion(L"objshell.exe", L"-a", token);
}

void UserManagerObserver::on_logout(const UserIdentity& user)
{
    const auto is_here = [&](const UserIdentity& other) { return is_logged_on(other, user); };
    m_updater.start_tasks({make_task<TaskCloseAfterLogoff>(user, m_containers, m_containers.objects_only_for(user, is_here),
                                                           m_disks, m_disks.objects_only_for(user, is_here))});
}
