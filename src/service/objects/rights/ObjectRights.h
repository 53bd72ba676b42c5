// ObjectRights.h
// Who may do what with an encrypted object. Nobody else decides that: the managers ask here where each operation begins,
// once the object has settled and with the lock held that keeps it so.
#pragma once

#include "service/objects/CryptoObject.h"
#include "service/objects/rights/Requester.h"

struct RedButtonPress;

class ObjectRights {
public:
    ObjectRights(const CryptoObject& object, const Requester& requester) : m_object(object), m_requester(requester) {}

    bool may_use() const; // and see. Whoever may not gets the answer for an object that is not there.
    bool may_open_first() const;  // with a key of which nobody can tell whether it is the right one
    bool may_force_closing() const;
    bool may_change_protection() const;
    bool may_remove() const; // what is there, not only the entry in the list

    // Whether the service reads the protection of the object's key for the requester, who else has to read it alone.
    bool may_have_protection_read() const;

    // With whose rights storage of a kind is changed for the requester. Empty: the service's own.
    static const UserToken& writer(CryptoObjectKind kind, const Requester& requester);

    // About what is no object yet, or not in the list. They may ask the system, which can take long: without a lock.
    static bool may_make(CryptoObjectKind kind, const std::wstring& path, const Requester& requester);
    static bool may_make_flash(const Requester& requester); // of a removable drive, which its task makes sure of
    static bool may_write_file(const std::wstring& path, const Requester& requester);

    // What the red button destroys: the others are only closed.
    static bool may_be_lost(const CryptoObject& object, const RedButtonPress& press);
    // With an administrator's own rights, where those of the user whom the object serves do not suffice.
    static bool may_administrator_take_key(const CryptoObject& object, const UserIdentity& administrator);

private:
    const CryptoObject& m_object;
    const Requester& m_requester;
};
