// CryptoObjectManager.h
// Keeps the encrypted objects of one family and is the only door to them. The service has two: one for disks
// and one for containers. Ids hold while the service runs, and each manager gives its own.
//
// Every operation holds the manager's lock, but never while a script runs, a client's path is read or the list is saved.
// Operations that start long work hand out a task for the caller to start; the task tells the manager when it ends.
#pragma once

#include "protocol/records/Permissions.h"
#include "service/objects/CryptoObjectInterfaces.h"
#include "service/objects/ObjectsUpdater.h"
#include "service/objects/lists/ListSaver.h"

#include <functional>
#include <optional>
#include <string>
#include <vector>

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

    static constexpr size_t MostObjects = 10000;
    static constexpr size_t MostOfOneUser = 1000; // so that nobody fills the list for all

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

    // For a look at storage that no list may have. Null for a kind that the manager does not keep.
    std::shared_ptr<CryptoObject> make_unlisted(CryptoObjectKind kind) const { return m_factory(kind, nullptr); }

    // For all managers before the first one closes down: a closed object's task may wait for a disk that never answers.
    void close_mounted();
    // Unmounts every object and saves the list for the last time.
    void close_down();

    ErrorCode create(const UserIdentity& requester, const UserToken& token, const CryptoObjectCreateParams& params,
                     uint32_t& id, std::shared_ptr<Task>& task);
    // Takes existing storage into the list; for one that is listed already it adds the requester. AccessDenied for
    // storage that only claims to be a listed object's. When the requester's own object was moved, it is found again.
    ErrorCode add(const UserIdentity& requester, const UserToken& token, CryptoObjectKind kind,
                  const std::wstring& path, char letter, bool auto_mount, uint32_t& id);
    // From a user's older list. AccessDenied for another user's object as long as the storage cannot be read. After the
    // last one the list is saved; InputOutput when it could not be. In both cases the old list must stay.
    ErrorCode import_object(const UserToken& token, const CryptoObjectSettings& settings);
    ErrorCode save_imported();
    ErrorCode remove_from_list(const UserIdentity& requester, uint32_t id);

    // For the red button, which changes the objects themselves: it cannot wait for this list.
    using ObjectPointer = std::shared_ptr<CryptoObject>;
    std::vector<ObjectPointer> objects() const;
    ErrorCode save(); // and again as soon as there is room, when it fails
    ErrorCode forget(const std::vector<ObjectPointer>& objects);

    // NotFound when there is no such object or the requester may neither see nor use it.
    // To be asked before every request that names an object by its id.
    ErrorCode check_access(const UserIdentity& requester, const Permissions& permissions, uint32_t id) const;
    bool may_protect(const UserIdentity& requester, uint32_t id) const;
    bool is_opener(const UserIdentity& requester, uint32_t id) const; // the last one
    ErrorCode check_key(uint32_t id, const KeyMaterial& key) const; // WrongKey when another one is known
    // A half converted disk that this computer has never seen open: any key would be believed.
    bool believes_any_key(uint32_t id) const;

    // With the requester's own rights on the storage, whoever shares the object.
    ErrorCode mount(const UserIdentity& requester, const UserToken& token, uint32_t id, char letter, const KeyMaterial& key,
                    std::shared_ptr<Task>& task);
    ErrorCode unmount(const UserIdentity& requester, uint32_t id, bool force, std::shared_ptr<Task>& task);
    ErrorCode remove(const UserIdentity& requester, uint32_t id, RemovalMethod method, uint32_t wipe_algorithm,
                     std::shared_ptr<Task>& task);
    ErrorCode unmount_all(const UserIdentity& requester, bool force, std::shared_ptr<Task>& task);

    ErrorCode set_auto_mount(uint32_t id, bool auto_mount);
    ErrorCode set_scripts(const UserIdentity& requester, uint32_t id, const std::wstring& mount_script,
                          const std::wstring& unmount_script);
    ErrorCode set_location(uint32_t id, const std::wstring& path); // AlreadyExists when another object is there
    // The same for a path that the requester has named: it is opened with the requester's rights, from now on too.
    ErrorCode move(const UserIdentity& requester, const UserToken& token, uint32_t id, const std::wstring& path);
    // Both with the rights of `writer` on the storage, or the service's when it is empty.
    ErrorCode set_key_containers(const UserToken& writer, uint32_t id, const KeyContainerPassword& password,
                                 const KeyContainerCertList& certificates);
    ErrorCode change_protection(const UserToken& writer, uint32_t id, const std::list<CertID>& kept,
                                const CertList& added, bool change_password, const std::wstring& password);

    ErrorCode get_info(const UserIdentity& requester, const Permissions& permissions, uint32_t id, uint16_t language,
                       CryptoObjectInfo& info) const;
    ErrorCode get_info_by_letter(char letter, uint16_t language, CryptoObjectInfo& info) const; // a mounted object
    ErrorCode get_info_by_path(const std::wstring& path, uint16_t language, CryptoObjectInfo& info) const;
    // One page of what the requester may see; `total` counts all of that.
    void list(const UserIdentity& requester, const Permissions& permissions, uint16_t language, uint32_t start,
              uint32_t count, std::vector<CryptoObjectInfo>& page, uint32_t& total) const;
    ErrorCode get_cert_list(uint32_t id, std::list<CertEntry>& certificates) const;
    ErrorCode get_master_cert_list(uint32_t id, std::vector<CertEntry>& certificates) const;
    ErrorCode get_key_containers(uint32_t id, KeyContainerPassword* password, KeyContainerCertList* certificates) const;
    ErrorCode find_id_by_path(const std::wstring& path, uint32_t& id) const;
    ErrorCode find_id_by_guid(const Guid& guid, uint32_t& id) const;
    bool has_object_at(const std::wstring& path) const; // one that is there, or is being made
    bool has_auto_mount_objects() const;

    // Logon and logoff. Objects that another user, still logged on, may use too are left alone.
    using IsLoggedOn = std::function<bool(const UserIdentity&)>;
    // `updates` gets tasks, not started yet, for storage that was away: the user may reach it.
    void give_user_token(const UserIdentity& user, const UserToken& token, const IsLoggedOn& is_logged_on,
                         std::list<std::shared_ptr<Task>>& updates);
    // What nobody else who is logged on may use, each with the token that it has.
    using ObjectsOfUser = std::vector<std::pair<std::shared_ptr<CryptoObject>, std::shared_ptr<const UserToken>>>;
    ObjectsOfUser objects_only_for(const UserIdentity& user, const IsLoggedOn& is_logged_on) const;
    // At logoff. By force, and from then on they work as the service. Takes as long as their scripts.
    void close_left_objects(const UserIdentity& user, const ObjectsOfUser& objects);

private:
    class ObserverInterface final : public CryptoObject::Observer {
    public:
        explicit ObserverInterface(CryptoObjectManager& manager) : m_manager(manager) {}
        CryptoObject::KeyManagement& key_management() const override { return m_manager.m_keys; }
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

    // All with the lock held.
    template <class Test> ObjectPointer find_if(Test test) const;
    ObjectPointer find(uint32_t id) const;
    ObjectPointer find_by_path(const std::wstring& path) const; // the one whose storage is there, if any
    ObjectPointer find_present_by_path(const std::wstring& path) const;
    // Windows gives device names again: an absent object does not keep others from its last one.
    bool is_taken(MutexLock& lock, const std::wstring& path) const;
    ObjectPointer find_by_guid(const Guid& guid) const;
    uint32_t next_id();
    bool has_room_for(const UserIdentity& user) const;
    ErrorCode insert(const ObjectPointer& object);
    // Storage that is listed already gets the object's users instead; `object` is the listed one then.
    // AlreadyExists when they are all there.
    ErrorCode merge_or_insert(ObjectPointer& object);
    ObjectPointer take_out(uint32_t id); // null when it was not there
    void remember_left(const CryptoObject& disk); // unless it is wholly encrypted
    void load_list(const UserToken& token);
    static bool is_stored(const CryptoObject& object);
    // Takes existing storage into the list, whose lock is free while the storage is read.
    template <class Read, class Listed> ErrorCode take_in(CryptoObjectKind kind, Read read_storage, Listed on_listed);
    template <class Operation> ErrorCode with_object(uint32_t id, Operation operation) const;
    // For work on the storage, which may be slow: the lock is free meanwhile. Not for what changes the state.
    template <class Operation> ErrorCode with_storage(uint32_t id, Operation operation) const;
    // For what has to wait until the object's update is over.
    template <class Operation> ErrorCode with_settled(uint32_t id, Operation operation);
    // The lock, which must be held once only, is free meanwhile.
    static void let_update_end(MutexLock& lock, const CryptoObject& object);
    // A container's file may lie in another one, which must be closed after it: what is still to be written to the
    // inner one would be lost.
    std::vector<ObjectPointer> last_opened_first() const;
    // Once for every object, at last for those that are being updated.
    template <class Work> void for_each_settled(MutexLock& lock, Work work, bool only_open = false);
    // The first failure, after all have been tried. The lock is free while a script runs.
    using Chosen = std::function<bool(const CryptoObject&)>;
    ErrorCode unmount_mounted(const UserIdentity& requester, bool force, const Chosen& is_chosen);
    bool other_user_logged_on(const CryptoObject& object, const UserIdentity& user, const IsLoggedOn& is_logged_on) const;

    // All without the lock.
    ErrorCode save_after(ErrorCode result) { return result == Error::Success ? save() : result; }
    ErrorCode save_and_tell();
    ErrorCode write_list(); // only as the saver

    static bool may_use(const CryptoObject& object, const UserIdentity& requester, const Permissions& permissions);

    const Factory m_factory;
    const std::wstring m_group_name;
    ObserverInterface m_observer{*this};
    UpdateInterface m_updates{*this};
    CryptoObject::KeyManagement& m_keys;
    EventsHandler* m_events = nullptr;

    Mutex m_lock; // guards what follows
    std::wstring m_list_path;
    bool m_list_was_read = true; // false: what stands in the file must not be replaced
    std::vector<ObjectPointer> m_objects; // in the order of entry, which is the stored order
    // Half converted disks that nobody has in the list any more, with their keys' digests. They are stored behind the
    // objects, as entries without a user.
    std::vector<CryptoObjectSettings> m_left_disks;
    uint32_t m_next_id;

    std::optional<std::vector<CryptoObjectSettings>> m_stored; // what was saved last, if that is known; the saver's
    ListSaver m_saver{[this] { return write_list(); }};
};
