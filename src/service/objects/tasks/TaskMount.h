// TaskMount.h
// Attaches an object's volume to the disk-encryption driver under a drive letter.
#pragma once

#include "service/objects/tasks/ObjectTask.h"

class CryptoObject::TaskMount final : public ObjectTask {
public:
    TaskMount(std::shared_ptr<CryptoObject> object, CryptoObjectState during, CryptoObjectState before,
              const UserIdentity& requester, char letter, const KeyMaterial& key);

private:
    void run() override;
    void abandon(ErrorCode error) override;
    Finished finished() const override { return &Observer::on_mount_finished; }

    ErrorCode attach();
    void detach();
    void fail(ErrorCode error);

    const UserIdentity m_requester;
    const char m_letter;
    KeyMaterial m_key;
    bool m_attached = false;
};
