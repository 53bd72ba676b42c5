#include "service/redbutton/RedButtonActions.h"

#include "common/system/ComputerNames.h"
#include "common/system/Privileges.h"
#include "common/users/Impersonation.h"
#include "service/objects/CryptoObjectManager.h"
#include "service/redbutton/WipeThread.h"

namespace {

// Only names the one who acts in the log, so a missing name stops nothing.
UserIdentity system_identity()
{
    std::wstring computer;
    if (computer_dns_name(computer) != Error::Success)
        computer = L"localhost";
    return {L"SYSTEM", computer, UserIdentity::Sam};
}

// One family of objects that cannot be reached does not save the other.
template <class Operation> void for_both(CryptoObjectManager& first, CryptoObjectManager& second, Operation operation)
{
    for (CryptoObjectManager* objects : {&first, &second}) {
        try {
            operation(*objects);
        } catch (...) {
        }
    }
}

}

std::unique_ptr<RedButtonAction> RedButtonCryptoObjectsActionsFactory::create(const RedButtonActionsConfig& config)
{
    return std::make_unique<RedButtonCryptoObjectsActions>(config.crypto_objects, m_disks, m_containers);
}

void RedButtonCryptoObjectsActions::execute(const UserToken*)
{
    // Containers first: their files may lie on an encrypted disk. Nothing comes before the keys,
    // and what an earlier wipe still keeps from being destroyed is closed at least.
    const UserIdentity system = system_identity();
    if (m_options & RedButtonCryptoObjectsConfig::DestroyAll)
        for_both(m_containers, m_disks, [&](CryptoObjectManager& objects) { objects.destroy_all(system); });
    if (m_options & (RedButtonCryptoObjectsConfig::CloseAll | RedButtonCryptoObjectsConfig::DestroyAll))
        for_both(m_containers, m_disks, [&](CryptoObjectManager& objects) { objects.close_all(system); });
}

void RunningWipes::add(std::shared_ptr<WipeThread> wipe)
{
    const MutexLock lock(m_lock);
    std::erase_if(m_wipes, [](const auto& earlier) { return !earlier->is_running(); });
    m_wipes.push_back(std::move(wipe));
}

void RedButtonFilesActions::execute(const UserToken* client)
{
    std::vector<WipeTarget> targets;
    for (const std::wstring& path : m_paths)
        targets.push_back({path, WipeTarget::Tree});
    const auto wipe = make_task<WipeThread>(system_identity(), WipeAlgorithmId::GOST, std::move(targets));

    // The thread takes on whom this one acts as. Nobody has files destroyed that only the service could delete.
    std::unique_ptr<Impersonation> user;
    if (client) {
        user = std::make_unique<Impersonation>(*client);
        if (user->result() != Error::Success)
            return;
    }
    wipe->start();
    m_wipes.add(wipe);
}

void RedButtonComputerActions::execute(const UserToken*)
{
    SavedThreadToken user; // the privilege is the service's
    user.save();
    if (enable_privilege("SeShutdownPrivilege") != Error::Success)
        return;
    const bool restart = m_options & RedButtonComputerConfig::Reboot;
    m_shut_down(nullptr, nullptr, 0, TRUE, restart);
}
