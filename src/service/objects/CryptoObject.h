// CryptoObject.h
// One encrypted container, partition or removable drive as the service keeps it. Short operations run
// on the caller's thread. Long ones are tasks: the object checks its state, switches to the one that says
// what is being done, and hands out the task that brings it to its end.
//
// Locks are taken in the order updater, manager, object, task. The object's own is never held while the
// driver, a script or the storage works for long, nor while an observer is called.
#pragma once

#include "common/threads/Mutex.h"
#include "crypto/certificates/CertStoreID.h"
#include "crypto/header/CryptoHeaderInfo.h"
#include "service/objects/rights/ObjectPeople.h"
#include "service/tasks/Task.h"

#include <atomic>
#include <condition_variable>
#include <initializer_list>
#include <memory>
#include <mutex>
#include <optional>

class ConversionWatch;
struct DriverMountParams;
enum class FsType : uint32_t;

class CryptoObject : public std::enable_shared_from_this<CryptoObject> {
public:
    class Backend;                 // the storage behind an object, in CryptoObjectInterfaces.h
    class Observer;                // whoever keeps the object
    class KeyManagement;           // whoever has a say in its keys besides its users

    class Recovery; // after the service was killed
    class TaskCreate;
    class TaskMount;
    class TaskUnmount;
    class TaskUpdate;
    class TaskRemove;

    CryptoObject(CryptoObjectKind kind, std::unique_ptr<Backend> backend, Observer* observer);
    virtual ~CryptoObject();
    CryptoObject(const CryptoObject&) = delete;
    CryptoObject& operator=(const CryptoObject&) = delete;

    // Before an object is dropped: ends its task and detaches it. Not with the manager's lock held
    // while a task runs, because the task's end takes that lock.
    virtual void close_down();

    // The three beginnings of an object. Busy unless it is new.
    ErrorCode create(const UserIdentity& requester, const UserToken& token, uint32_t id,
                     const CryptoObjectCreateParams& params, std::shared_ptr<Task>& task);
    virtual ErrorCode init(const UserIdentity& owner, const UserToken& token, uint32_t id, const std::wstring& path,
                           char letter, bool auto_mount);
    virtual ErrorCode import_params(const UserToken& token, uint32_t id, const CryptoObjectSettings& settings);
    // Does not look at the storage: the object is away until its next update.
    ErrorCode import_unread(const UserToken& token, uint32_t id, const CryptoObjectSettings& settings);

    // Busy in a state that does not allow the operation; nothing changes then.
    // Busy too when there was nobody new among them.
    ErrorCode add_user(const UserIdentity& user);
    ErrorCode add_users(const UserList& users);
    virtual ErrorCode remove_user(const UserIdentity& user);
    virtual ErrorCode set_location(const std::wstring& path); // Busy unless its storage is gone from the old place
    bool has_lost_storage(); // looks for it, after an update that is going on
    virtual ErrorCode set_user_token(const UserIdentity& user, const UserToken& token);
    virtual ErrorCode set_scripts(const UserIdentity& user, const std::wstring& mount_script,
                                  const std::wstring& unmount_script);
    virtual ErrorCode set_auto_mount(bool auto_mount);
    virtual ErrorCode set_shares(const std::vector<ShareInfo>& shares);

    // Both write with the rights of `writer`, or the service's when it is empty. They refuse, with
    // NothingAvailable, to leave the object without any protection that opens it.
    virtual ErrorCode set_key_containers(const UserToken& writer, const KeyContainerPassword& password,
                                         const KeyContainerCertList& certificates);
    virtual ErrorCode change_protection(const UserToken& writer, const CertStoreID& store, const std::list<CertID>& kept,
                                        const CertList& added, bool change_password, const std::wstring& password);

    virtual ErrorCode auto_mount(const UserIdentity& requester, const KeyMaterial& key, std::shared_ptr<Task>& task);
    virtual ErrorCode mount(const UserIdentity& requester, char letter, const KeyMaterial& key,
                            std::shared_ptr<Task>& task);
    virtual ErrorCode unmount(const UserIdentity& requester, bool force, std::shared_ptr<Task>& task);
    virtual ErrorCode update(std::shared_ptr<Task>& task);
    virtual ErrorCode remove(const UserIdentity& requester, RemovalMethod method, uint32_t wipe_algorithm,
                             std::shared_ptr<Task>& task); // NotReady unless closed
    // Takes the volume from the driver at once, whatever else is under way. Waits for no script.
    void close_at_once(const UserIdentity& requester);
    // The same, and the key goes from the storage too, from a container's file with the rights of `writer` or the
    // service's when it is empty. AccessDenied when they do not allow it, Busy when somebody keeps the file. NotFound when
    // there is no storage of this object: what lies at its path now is somebody else's.
    ErrorCode destroy_key(const UserIdentity& requester, const UserToken& writer);
    // Ends what could still write a header: a creation, a removal, a change of the protection.
    void end_header_changes();

    // Detaches a mounted object on the calling thread. With `force` it ends detached whatever the driver says.
    virtual ErrorCode unmount_now(const UserIdentity& requester, bool force);

    void get_info(uint16_t language, CryptoObjectInfo& info) const;
    void get_settings(CryptoObjectSettings& settings) const;
    std::list<CertEntry> get_cert_list() const;
    std::vector<CertEntry> get_master_cert_list() const;
    ErrorCode get_key_containers(KeyContainerPassword* password, KeyContainerCertList* certificates) const;

    bool has_id(uint32_t id) const { return m_id == id; }
    bool has_guid(const Guid& guid) const { return m_guid == guid; }
    std::wstring path() const;
    bool has_path(const std::wstring& path) const; // the same letters, also in case
    ErrorCode find_at(const std::wstring& path) const; // looks whether the object's storage is there
    bool has_letter(char letter) const;
    const ObjectPeople& people() const { return m_people; }
    bool has_auto_mount() const;
    bool works_as_service() const; // until its user logs on
    bool is_being_filled() const { return m_is_being_filled; } // while it is created: its storage may be there
    // The key is known from the creation on, or from the first opening that showed files. With any other one the driver
    // would go on converting a disk into what nobody can read.
    bool knows_key() const;
    ErrorCode check_key(const KeyMaterial& key) const; // WrongKey when another one of a disk is known
    void remember_key(const KeyDigest& digest);
    bool is_removable() const; // the disk, since its header was last read
    bool is_half_converted() const; // a disk that the driver goes on converting whenever it is open
    uint64_t opening() const { return m_opening; } // grows with every object that is opened
    // Whether `read`, which somebody has just read, is this object's own storage, under whatever name. A GUID is no
    // proof, since anybody can write one into a file, nor is a path that leads others elsewhere.
    bool is_same_storage(const CryptoObject& read) const;

    CryptoObjectKind kind() const { return m_kind; }
    uint32_t id() const { return m_id; }
    const Guid& guid() const { return m_guid; }
    CryptoObjectState state() const { return m_state; }
    static const char* state_name(CryptoObjectState state);

    bool has_running_task() const { return is_transitional(m_state); }
    bool is_open() const; // also while it is being updated
    bool has_volume() const; // attached to the driver, whatever is being done with it
    // Mounted through the driver. Windows runs from the system disk, which nobody can close.
    bool is_mounted() const { return m_state == CryptoObjectState_Opened && m_kind != CryptoObjectKind::SystemDisk; }
    // Cancels it and waits for its end, also when it is only about to start.
    void end_task();
    // In a state that passes by itself. Without any lock held.
    void wait_while(CryptoObjectState state) const;

protected:
    class ObjectTask;
    friend class ObjectTask;

    // All with the lock held.
    void set_state(CryptoObjectState state);
    bool in_state(std::initializer_list<CryptoObjectState> states) const;
    template <class T, class... Arguments>
    std::shared_ptr<Task> begin_task(CryptoObjectState during, Arguments&&... arguments);
    void take_settings(const UserToken& token, uint32_t id, const CryptoObjectSettings& settings);

    static bool is_transitional(CryptoObjectState state);
    CryptoHeaderInfo wanted_header() const; // by which its storage is known
    KeyManagement& key_management() const;
    char letter() const;

    // Reads without the lock, which nobody shall wait for because a network is slow.
    ErrorCode open_header(const std::wstring& path);
    void write_changed_header(); // when m_header_dirty is set
    void refresh_label(char letter);

    const CryptoObjectKind m_kind;
    const std::unique_ptr<Backend> m_backend;

    ObjectPeople m_people;
    mutable Mutex m_lock; // guards what follows; id and GUID stay once the object is in a list
    CryptoHeaderInfo m_header;
    uint64_t m_converted = 0;    // bytes of an in-place conversion
    bool m_header_dirty = false; // a conversion ended: to be written back

private:
    class StoredProtection;

    void serve(const UserIdentity& user, const UserToken& token); // with the lock held
    void remember_protection(); // with the lock held
    ErrorCode open_storage(const std::wstring& path); // only when it carries this object's GUID
    ErrorCode find_as(const UserToken& user) const; // whoever is served may not reach the storage, even on purpose
    ErrorCode open_as_closed(const std::wstring& path); // sets the state too

    ErrorCode format(char letter, const std::wstring& label, const KeyMaterial& key, TaskProgress& progress);
    ErrorCode choose_file_system(FsType& file_system) const;
    // The key's bytes are only referred to.
    void fill_mount_params(char letter, const KeyMaterial& key, DriverMountParams& params) const;
    // As the object's user. The journal knows of it before, and of the driver's number after it.
    ErrorCode attach(const DriverMountParams& params, uint32_t kind_of_work, uint16_t& volume) const;
    ErrorCode remove_volume(bool force); // from the driver; NotFound when somebody was faster
    ErrorCode detach(const UserIdentity& requester, bool force); // leaves the state to the caller
    void count_opening() { m_opening = ++openings; }
    void note_work(uint32_t kind, char letter = 0, std::optional<uint16_t> volume = {}) const; // in the journal

    ErrorCode refresh_conversion();
    void add_shares();
    ErrorCode remove_shares();
    // As the object's user, never as the service, and only when that user set it and opened the object.
    void run_script(const std::wstring CryptoObject::* which) const;
    void run_mount_script() const { run_script(&CryptoObject::m_mount_script); }
    void run_unmount_script() const { run_script(&CryptoObject::m_unmount_script); }

    Observer* const m_observer;
    const std::unique_ptr<StoredProtection> m_protection;

    std::atomic<CryptoObjectState> m_state = CryptoObjectState_Idle;
    static inline std::atomic<uint64_t> openings = 0; // of all objects
    std::atomic<uint64_t> m_opening = 0;
    std::atomic<bool> m_is_being_filled = false;
    mutable std::mutex m_state_lock; // only for those who wait for another state
    mutable std::condition_variable m_state_changed;
    uint32_t m_id = 0;
    Guid m_guid; // that of the header
    KeyDigest m_key_digest;
    std::vector<uint8_t> m_protection_digest;
    bool m_is_removable = false;
    std::wstring m_path;
    std::optional<uint16_t> m_volume; // the driver's number while attached
    std::unique_ptr<ConversionWatch> m_conversion_watch;
    char m_letter = 0;     // of the last mount
    std::wstring m_label;
    std::wstring m_mount_script;
    std::wstring m_unmount_script;
    std::vector<ShareInfo> m_shares;
    std::vector<ShareInfo> m_refused_shares; // by the system at the last opening: the next one may have more luck
    bool m_auto_mount = false;
    std::weak_ptr<Task> m_task;
};

template <class T, class... Arguments>
std::shared_ptr<Task> CryptoObject::begin_task(CryptoObjectState during, Arguments&&... arguments)
{
    std::shared_ptr<Task> task =
        make_task<T>(shared_from_this(), during, m_state.load(), std::forward<Arguments>(arguments)...);
    m_task = task;
    set_state(during);
    return task;
}
