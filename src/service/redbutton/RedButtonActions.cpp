#include "service/redbutton/RedButtonActions.h"

#include "common/system/Privileges.h"
#include "common/users/Impersonation.h"
#include "protocol/records/RedButtonSettings.h"
#include "service/redbutton/ListedPaths.h"

#include <algorithm>
#include <map>
#include <stdexcept>

void RunningWipes::begin(std::vector<WipeTarget> targets)
{
    std::map<std::wstring, std::vector<WipeTarget>> storages;
    for (WipeTarget& target : targets) {
        const size_t length = target.kind == WipeTarget::Partition ? target.path.size() : 2; // C: or the backslashes before a server
        storages[target.path.substr(0, length)].push_back(std::move(target));
    }
    const MutexLock lock(m_lock);
    std::erase_if(m_wipes, [](const auto& earlier) { return !earlier->is_running(); });
    for (auto& [storage, on_it] : storages) {
        auto wipe = std::make_unique<WipeThread>(std::move(on_it));
        try {
            wipe->start();
            m_wipes.push_back(std::move(wipe));
        } catch (const std::runtime_error&) { // no thread is left: the next storage may get one
        }
    }
}

void RunningWipes::let_end(uint32_t longest_ms) const
{
    const MutexLock lock(m_lock);
    const uint64_t end = GetTickCount64() + longest_ms;
    while (GetTickCount64() < end && std::ranges::any_of(m_wipes, [](const auto& wipe) { return wipe->is_running(); }))
        Sleep(10);
}

void destroy_files(const std::vector<std::wstring>& paths, const UserToken* client, RunningWipes& wipes)
{
    std::vector<WipeTarget> targets;
    for (const std::wstring& path : paths)
        targets.push_back({.path = path, .kind = WipeTarget::Tree, .without_links = path_to_destroy});
    if (!client)
        return wipes.begin(std::move(targets));
    // Nobody has files destroyed that only the service could delete.
    const Impersonation user(*client);
    if (user.result() == Error::Success)
        wipes.begin(std::move(targets));
}

void switch_computer_off(uint8_t options, ShutdownCall shut_down)
{
    SavedThreadToken user; // the privilege is the service's
    user.save();
    if (enable_privilege("SeShutdownPrivilege") != Error::Success)
        return;
    const bool restart = options & RedButtonComputerConfig::Reboot;
    shut_down(nullptr, nullptr, 0, TRUE, restart);
}
