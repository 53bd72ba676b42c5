// Recovery.h
// What a service does when the one before it was killed: it takes back the volumes that are still attached to the driver,
// and removes what is left of objects that were only being made or removed.
#pragma once

#include "service/objects/CryptoObjectInterfaces.h"
#include "service/objects/lists/WorkJournal.h"

#include <functional>

class CryptoObject::Recovery {
public:
    // The list of one manager.
    struct List {
        std::function<std::shared_ptr<CryptoObject>(CryptoObjectKind)> make; // null for the other manager's kinds
        std::function<std::shared_ptr<CryptoObject>(const Guid&)> find;
        std::function<ErrorCode(const std::shared_ptr<CryptoObject>&)> forget; // also in the stored list
    };

    explicit Recovery(List list) : m_list(std::move(list)) {}

    void take_up_unfinished_work() const;

private:
    void take_up(const UnfinishedWork& work) const;
    static void resume(CryptoObject& listed, const UnfinishedWork& work);
    static void discard(CryptoObject& unlisted, const UnfinishedWork& work);

    const List m_list;
};
