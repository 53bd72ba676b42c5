// TaskUpdate.h
// Looks whether an object's storage is still, or again, there.
#pragma once

#include "service/objects/tasks/ObjectTask.h"

class CryptoObject::TaskUpdate final : public ObjectTask {
public:
    TaskUpdate(std::shared_ptr<CryptoObject> object, CryptoObjectState during, CryptoObjectState before)
        : ObjectTask(std::move(object), during, before)
    {
    }

private:
    void run() override;

    CryptoObjectState check_closed();
    CryptoObjectState check_mounted();
};
