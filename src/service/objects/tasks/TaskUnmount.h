// TaskUnmount.h
// Detaches a mounted object.
#pragma once

#include "service/objects/tasks/ObjectTask.h"

class CryptoObject::TaskUnmount final : public ObjectTask {
public:
    TaskUnmount(std::shared_ptr<CryptoObject> object, CryptoObjectState during, CryptoObjectState before,
                const UserIdentity& requester, bool force)
        : ObjectTask(std::move(object), during, before), m_requester(requester), m_force(force)
    {
    }

private:
    void run() override;
    Finished finished() const override { return &Observer::on_unmount_finished; }

    const UserIdentity m_requester;
    const bool m_force;
};
