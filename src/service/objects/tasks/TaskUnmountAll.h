// TaskUnmountAll.h
// Unmounts every mounted object of one manager that the requester may use, one after another.
#pragma once

#include "service/objects/CryptoObjectManager.h"

class CryptoObjectManager::TaskUnmountAll final : public Task {
public:
    TaskUnmountAll(const UserIdentity& requester, CryptoObjectManager& manager, bool force)
        : Task(1), m_requester(requester), m_manager(manager), m_force(force)
    {
    }

private:
    void run() override;

    const UserIdentity m_requester;
    CryptoObjectManager& m_manager;
    const bool m_force;
};
