// TaskRemove.h
// Removes an object with its storage: the key information alone, or everything wiped.
// Works with the rights of the user who asked for it.
#pragma once

#include "service/objects/tasks/ObjectTask.h"

class CryptoObject::TaskRemove final : public ObjectTask {
public:
    TaskRemove(std::shared_ptr<CryptoObject> object, CryptoObjectState during, CryptoObjectState before,
               const UserIdentity& requester, RemovalMethod method, uint32_t wipe_algorithm)
        : ObjectTask(std::move(object), during, before), m_requester(requester), m_method(method),
          m_wipe_algorithm(wipe_algorithm)
    {
    }

private:
    void run() override;
    Finished finished() const override { return &Observer::on_remove_finished; }

    ErrorCode remove_storage();
    ErrorCode destroy();

    const UserIdentity m_requester;
    const RemovalMethod m_method;
    const uint32_t m_wipe_algorithm;
};
