// ObjectTask.h
// What the tasks of one encrypted object share. While the task is under way the object is in the state
// that says so, and nothing else may begin on it; whatever happens, the task leaves another state behind.
#pragma once

#include "service/objects/CryptoObjectInterfaces.h"

class CryptoObject::ObjectTask : public Task {
protected:
    ObjectTask(std::shared_ptr<CryptoObject> object, CryptoObjectState during, CryptoObjectState before)
        : Task(1), m_object(std::move(object)), m_during(during), m_before(before)
    {
    }

    // False, with the progress failed, when the object is not where the task expects it.
    bool may_run(ErrorCode otherwise = Error::Busy);
    // Closed instead of opened when the volume was taken away meanwhile. Tells the state that it is.
    CryptoObjectState leave_object_in(CryptoObjectState state);
    void abandon(ErrorCode error) override;

    // Told to the observer after a failure or an abandoned task.
    using Finished = void (Observer::*)(uint32_t id, ErrorCode result);
    void tell(Finished finished, ErrorCode result);
    virtual Finished finished() const { return nullptr; }

    CryptoObjectState before() const { return m_before; }

    const std::shared_ptr<CryptoObject> m_object;

private:
    const CryptoObjectState m_during;
    const CryptoObjectState m_before;
};
