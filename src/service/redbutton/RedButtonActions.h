// RedButtonActions.h
// What the red button can do: close or destroy the encrypted objects, destroy files, switch the computer off.
#pragma once

#include "common/threads/Mutex.h"
#include "service/redbutton/RedButtonAction.h"

#include <vector>
#include <windows.h>

class CryptoObjectManager;
class WipeThread;

class RedButtonCryptoObjectsActionsFactory final : public RedButtonAction::Factory {
public:
    RedButtonCryptoObjectsActionsFactory(CryptoObjectManager& disks, CryptoObjectManager& containers)
        : m_disks(disks), m_containers(containers)
    {
    }
    std::unique_ptr<RedButtonAction> create(const RedButtonActionsConfig& config) override;

private:
    CryptoObjectManager& m_disks;
    CryptoObjectManager& m_containers;
};

// Returns when all objects are closed. Those that are destroyed have lost their keys by then; their data is
// overwritten afterwards.
class RedButtonCryptoObjectsActions final : public RedButtonAction {
public:
    RedButtonCryptoObjectsActions(const RedButtonCryptoObjectsConfig& config, CryptoObjectManager& disks,
                                  CryptoObjectManager& containers)
        : m_options(config.options), m_disks(disks), m_containers(containers)
    {
    }
    void execute(const UserToken* client) override;

private:
    const uint8_t m_options;
    CryptoObjectManager& m_disks;
    CryptoObjectManager& m_containers;
};

// Keeps the wipes that were begun until they end: a changed setting does not cut them short.
class RunningWipes {
public:
    void add(std::shared_ptr<WipeThread> wipe);

private:
    Mutex m_lock;
    std::vector<std::shared_ptr<WipeThread>> m_wipes;
};

// Only begins to destroy the files, so nothing waits for it.
class RedButtonFilesActions final : public RedButtonAction {
public:
    RedButtonFilesActions(const RedButtonFilesConfig& config, RunningWipes& wipes)
        : m_paths(config.paths), m_wipes(wipes)
    {
    }
    void execute(const UserToken* client) override;

private:
    const std::vector<std::wstring> m_paths;
    RunningWipes& m_wipes;
};

// At once and forced: no program is asked.
class RedButtonComputerActions final : public RedButtonAction {
public:
    using ShutdownCall = decltype(&InitiateSystemShutdownA);

    RedButtonComputerActions(const RedButtonComputerConfig& config, ShutdownCall shut_down)
        : m_options(config.options), m_shut_down(shut_down)
    {
    }
    void execute(const UserToken* client) override;

private:
    const uint8_t m_options;
    const ShutdownCall m_shut_down;
};
