// CryptoObjectManager.h
// Keeps the encrypted objects of one family and is the only door to them. The service has two: one for disks
// and one for containers. Ids hold while the service runs, and each manager gives its own.
//
// Every operation holds the manager's lock, but never while a script runs, a client's path is read or the list is saved.
// Operations that start long work hand out a task for the caller to start; the task tells the manager when it ends.
//
// Whatever is asked for a Requester begins with the question whether that one may (ObjectRights.h): AccessDenied, or
// NotFound for an object that the requester may neither see nor use.
#pragma once

#include "service/objects/CryptoObjectInterfaces.h"
#include "service/objects/ObjectsUpdater.h"
#include "service/objects/rights/Requester.h"
#include "service/objects/lists/ObjectList.h"
#include "service/objects/lists/ObjectListFile.h"

#include <chrono>
#include <functional>
#include <string>
#include <vector>

class ObjectRights;

// Raised after the list of objects changed.
struct ObjectListEvent {
    uint32_t kind = 3;
    uint32_t code = 1;
    uint64_t count = 0; // objects in the list now
    std::wstring text;
};

class EventsHandler {
public:
    virtual void handle_event(const ObjectListEvent& event) = 0; // with the manager's lock held

protected:
    ~EventsHandler() = default;
};

class CryptoObjectManager {
public:
    class TaskUnmountAll;

    // Null for a kind that the manager does not keep.
    using Factory = std::function<std::shared_ptr<CryptoObject>(CryptoObjectKind, CryptoObject::Observer*)>;

    // `group_name` is the manager's array in the options file. Clients outlive the service: a number that one of them has
    // kept from the service before must not mean another object now, so each service begins with another `first_id`.
    CryptoObjectManager(Factory factory, const std::wstring& group_name,
                        CryptoObject::KeyManagement& keys = CryptoObject::KeyManagement::nobody(), uint32_t first_id = 0);
    ~CryptoObjectManager();
    CryptoObjectManager(const CryptoObjectManager&) = delete;
    CryptoObjectManager& operator=(const CryptoObjectManager&) = delete;

    // Once, before the first request.
    void set_events_handler(EventsHandler& handler);
    ErrorCode load(const UserToken& token, const std::wstring& list_path);
    // The list may have been lost, and nobody else can decrypt what Windows runs from.
    void find_system_disk(const UserToken& token);
    CryptoObject::KeyManagement& key_management() const { return m_keys; }
    UpdatedObjectInterface& update_interface() { return m_updates; }

    // After that time whoever waits for a user's script goes on without it, and no later one is waited for.
    void leave_scripts_after(std::chrono::milliseconds patience);
    // For all managers before the first one closes down: a closed object's task may wait for a disk that never answers.
    void close_mounted();
    // Unmounts every object and saves the list for the last time.
    void close_down();

    // What changes the list.
    ErrorCode create(const Requester& requester, const CryptoObjectCreateParams& params, uint32_t& id,
                     std::shared_ptr<Task>& task);
    // Takes existing storage into the list; for one that is listed already it adds the requester. AccessDenied for
    // storage that only claims to be a listed object's. When the requester's own object was moved, it is found again.
    ErrorCode add(const Requester& requester, CryptoObjectKind kind, const std::wstring& path, char letter, bool auto_mount,
                  uint32_t& id);
    // The same for a disk that was just plugged in. One that is listed is found again there, whoever has it in the list.
    ErrorCode add_arrived(const Requester& requester, const Guid& guid, const std::wstring& device, uint32_t& id);
    // From a user's older list. AccessDenied for another user's object as long as the storage cannot be read. After the
    // last one the list is saved; InputOutput when it could not be. In both cases the old list must stay.
    ErrorCode import_object(const UserToken& token, const CryptoObjectSettings& settings);
    ErrorCode save_imported() { return save_and_tell(); }
    ErrorCode remove_from_list(const Requester& requester, uint32_t id);

    // For the red button, which changes the objects themselves: it cannot wait for this list.
    using ObjectPointer = ObjectList::Pointer;
    std::vector<ObjectPointer> objects() const;
    ErrorCode save() { return m_file.save(); }
    ErrorCode forget(const std::vector<ObjectPointer>& objects);

    // What is done with one object, with the requester's own rights on a container's file, whoever shares it.
    ErrorCode mount(const Requester& requester, uint32_t id, char letter, const KeyMaterial& key, std::shared_ptr<Task>& task);
    ErrorCode mount_by_computer_certs(const Requester& requester, uint32_t id, char letter, std::shared_ptr<Task>& task);
    // By force only for whoever may.
    ErrorCode unmount(const Requester& requester, uint32_t id, bool force, std::shared_ptr<Task>& task);
    ErrorCode remove(const Requester& requester, uint32_t id, RemovalMethod method, uint32_t wipe_algorithm,
                     std::shared_ptr<Task>& task);
    ErrorCode set_auto_mount(const Requester& requester, uint32_t id, bool auto_mount);
    ErrorCode set_scripts(const Requester& requester, uint32_t id, const std::wstring& mount_script,
                          const std::wstring& unmount_script);
    ErrorCode set_location(uint32_t id, const std::wstring& path); // AlreadyExists when another object is there
    // The same for a path that the requester has named: it is opened with the requester's rights, from now on too.
    ErrorCode move(const Requester& requester, uint32_t id, const std::wstring& path);
    ErrorCode set_key_containers(const Requester& requester, uint32_t id, const KeyContainerPassword& password,
                                 const KeyContainerCertList& certificates);
    ErrorCode change_protection(const Requester& requester, uint32_t id, const std::list<CertID>& kept, const CertList& added,
                                bool change_password, const std::wstring& password);
    // Of a closed object: `change` gets the stored protection, and leaves the new one.
    using ProtectionChange = std::function<ErrorCode(const CryptoObject&, KeyContainerPassword&, KeyContainerCertList&)>;
    ErrorCode reprotect(const Requester& requester, uint32_t id, const ProtectionChange& change);

    // What is told of them.
    ErrorCode get_info(const Requester& requester, uint32_t id, uint16_t language, CryptoObjectInfo& info) const;
    ErrorCode get_info_by_letter(char letter, uint16_t language, CryptoObjectInfo& info) const; // a mounted object
    ErrorCode get_info_by_path(const std::wstring& path, uint16_t language, CryptoObjectInfo& info) const;
    // Whoever asks about a path or a letter may not know the object behind it, and does not learn more of it.
    void hide_from(const Requester& requester, CryptoObjectInfo& info) const;
    // One page of what the requester may see; `total` counts all of that.
    void list(const Requester& requester, uint16_t language, uint32_t start, uint32_t count, std::vector<CryptoObjectInfo>& page,
              uint32_t& total) const;
    ErrorCode get_cert_list(const Requester& requester, uint32_t id, std::list<CertEntry>& certificates) const;
    ErrorCode get_master_cert_list(const Requester& requester, uint32_t id, std::vector<CertEntry>& certificates) const;
    ErrorCode get_key_containers(const Requester& requester, uint32_t id, KeyContainerPassword* password,
                                 KeyContainerCertList* certificates) const;
    ErrorCode find_id_by_path(const std::wstring& path, uint32_t& id) const;
    ErrorCode find_id_by_guid(const Guid& guid, uint32_t& id) const;
    bool has_object_at(const std::wstring& path) const; // one that is there, or is being made
    bool has_auto_mount_objects() const;
    // Looks at storage, in the list or not, with the requester's rights. OutOfMemory for a kind that the manager does not keep.
    ErrorCode read_storage(const Requester& requester, CryptoObjectKind kind, const std::wstring& path, ObjectPointer& found) const;

    // Logon and logoff. Objects that another user, still logged on, may use too are left alone.
    using IsLoggedOn = std::function<bool(const UserIdentity&)>;
    // `updates` gets tasks, not started yet, for storage that was away: the user may reach it.
    void give_user_token(const UserIdentity& user, const UserToken& token, const IsLoggedOn& is_logged_on,
                         std::list<std::shared_ptr<Task>>& updates);
    // What nobody else who is logged on has in the list or open, each with the token that it has.
    using ObjectsOfUser = std::vector<std::pair<std::shared_ptr<CryptoObject>, std::shared_ptr<const UserToken>>>;
    ObjectsOfUser objects_only_for(const UserIdentity& user, const IsLoggedOn& is_logged_on) const;
    // At logoff. By force, and from then on they work as the service. Takes as long as their scripts.
    void close_left_objects(const UserIdentity& user, const ObjectsOfUser& objects);
    ErrorCode unmount_all(const UserIdentity& requester, bool force, std::shared_ptr<Task>& task); // the requester's own

private:
    class ObserverInterface final : public CryptoObject::Observer {
    public:
        explicit ObserverInterface(CryptoObjectManager& manager) : m_manager(manager) {}
        CryptoObject::KeyManagement& key_management() const override { return m_manager.m_keys; }
        ScopedHandle::Handle enough_of_scripts() const override { return m_manager.m_enough_of_scripts.get(); }
        ErrorCode on_create_begins(uint32_t id) override;
        void on_create_finished(uint32_t id, ErrorCode result) override;
        void on_mount_finished(uint32_t id, ErrorCode result) override;
        void on_unmount_finished(uint32_t id, ErrorCode result) override;
        void on_remove_finished(uint32_t id, ErrorCode result) override;

    private:
        CryptoObjectManager& m_manager;
    };

    class UpdateInterface final : public UpdatedObjectInterface {
    public:
        explicit UpdateInterface(CryptoObjectManager& manager) : m_manager(manager) {}
        void collect_update_tasks(std::list<std::shared_ptr<Task>>& tasks) override;

    private:
        CryptoObjectManager& m_manager;
    };

    void load_list(const UserToken& token, const std::wstring& path);
    // Windows gives device names again: an absent object does not keep others from its last one.
    bool is_taken(MutexLock& lock, const std::wstring& path) const;
    // Takes existing storage into the list, whose lock is free while the storage is read.
    template <class Read, class Listed> ErrorCode take_in(CryptoObjectKind kind, Read read_storage, Listed on_listed);
    ObjectPointer take_out(uint32_t id);
    // Looks as the service: whoever the object serves may not reach its storage, even on purpose.
    bool is_in_its_place(const CryptoObject& object) const;

    // The object once its update is over, with the lock held, and what the requester may do with it.
    template <class Operation> ErrorCode with_settled(const Requester& requester, uint32_t id, Operation operation);
    // For what is only read, or may be slow: the lock is free again.
    ErrorCode find_for(const Requester& requester, uint32_t id, ObjectPointer& object) const;
    ErrorCode find_for_protector(const Requester& requester, uint32_t id, ObjectPointer& object);
    static ErrorCode begin_mount(CryptoObject& object, const Requester& requester, char letter, const KeyMaterial& key,
                                 std::shared_ptr<Task>& task);

    // False when there was none to wait for. The lock, which must be held once only, is free meanwhile.
    static bool let_update_end(MutexLock& lock, const CryptoObject& object);
    // Once for every chosen object, at last for those that are being updated. No other one's update is waited for.
    using Chosen = std::function<bool(const CryptoObject&)>;
    template <class Work> void for_each_settled(MutexLock& lock, const Chosen& is_chosen, Work work, bool only_open = false);
    // The first failure, after all have been tried. The lock is free while a script runs.
    // At a logoff what is just being opened is closed too, and what somebody else is closing is waited for. A client does not
    // wait: it may be the script that the closing waits for.
    ErrorCode unmount_mounted(const UserIdentity& requester, bool force, const Chosen& is_chosen, bool at_logoff = false);

    // Both without the lock.
    ErrorCode save_after(ErrorCode result) { return result == Error::Success ? save() : result; }
    ErrorCode save_and_tell();

    const Factory m_factory;
    ObserverInterface m_observer{*this};
    UpdateInterface m_updates{*this};
    CryptoObject::KeyManagement& m_keys;
    EventsHandler* m_events = nullptr;
    const ScopedHandle m_enough_of_scripts; // a timer

    Mutex m_lock;
    ObjectList m_list; // with the lock held
    ObjectListFile m_file;
};
