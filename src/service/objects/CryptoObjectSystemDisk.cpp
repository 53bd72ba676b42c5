#include "service/objects/CryptoObjectSystemDisk.h"

#include "common/results/ErrorCodeException.h"
#include "service/log/Logger.h"
#include "service/objects/tasks/ObjectTask.h"
#include "storage/driver/FilterDriverControl.h"

using FilterDriverControl::Direction;

class CryptoObjectSystemDisk::TaskUpdate final : public ObjectTask {
public:
    TaskUpdate(std::shared_ptr<CryptoObject> object, CryptoObjectState during, CryptoObjectState before)
        : ObjectTask(std::move(object), during, before)
    {
    }

private:
    void run() override
    {
        if (!may_run(Error::NotReady))
            return;
        auto& disk = static_cast<CryptoObjectSystemDisk&>(*m_object);
        disk.refresh_label(disk.letter());
        disk.prepare_next_start(); // the power may fail before the service is told to end
        if (before() == CryptoObjectState_Opened)
            disk.sync_conversion();
        // As long as the old boot sectors are not back the object stays, and the next update tries again.
        const bool gone = disk.data_type() == NotEncrypted && disk.m_backend->delete_storage(disk.path()) == Error::Success;
        leave_object_in(gone ? CryptoObjectState_Idle : before());
        progress().complete();
        if (gone)
            tell(&Observer::on_remove_finished, Error::Success);
    }
};

class CryptoObjectSystemDisk::TaskRemove final : public ObjectTask {
public:
    TaskRemove(std::shared_ptr<CryptoObject> object, CryptoObjectState during, CryptoObjectState before,
               const UserIdentity& requester, RemovalMethod method)
        : ObjectTask(std::move(object), during, before), m_requester(requester), m_method(method)
    {
    }

private:
    void run() override
    {
        if (!may_run(Error::NotReady))
            return;
        auto& disk = static_cast<CryptoObjectSystemDisk&>(*m_object);
        const ErrorCode result = m_method == RemovalMethod::Delete ? begin_decryption(disk) : Error::InvalidArgument;
        if (result == Error::Success) {
            progress().complete();
            const char letter = disk.letter();
            Logger::instance().log_user(2401015, m_requester, L"Cryptodisk '%ls' %c: %hs.", disk.path().c_str(),
                                        letter ? letter : ' ', "deleted");
        } else {
            progress().fail(result);
        }
        leave_object_in(before());
    }

    ErrorCode begin_decryption(CryptoObjectSystemDisk& disk) const
    {
        const MutexLock lock(disk.m_conversion_lock);
        FilterDriverControl::finish_conversion(); // it may only be about to begin one
        if (!disk.m_backend->is_enciphered(disk.path()))
            return disk.store_data_type(NotEncrypted);
        ErrorCode result = disk.m_backend->may_convert(disk.path(), disk.header());
        if (result != Error::Success)
            return result;
        const uint32_t type_before = disk.data_type();
        // The header changes first: after a restart the driver has to go on in the right direction.
        result = disk.store_data_type(DecryptingInPlace);
        if (result == Error::Success) {
            result = FilterDriverControl::start_conversion(Direction::Decrypt);
            if (result != Error::Success)
                disk.store_data_type(type_before);
        }
        if (result != Error::Success)
            disk.go_on();
        return result;
    }

    const UserIdentity m_requester;
    const RemovalMethod m_method;
};

CryptoObjectSystemDisk::CryptoObjectSystemDisk(std::unique_ptr<Backend> backend, Observer* observer)
    : CryptoObject(CryptoObjectKind::SystemDisk, std::move(backend), observer)
{
}

void CryptoObjectSystemDisk::close_down()
{
    end_task();
    if (in_state({CryptoObjectState_Closed, CryptoObjectState_Opened}))
        prepare_next_start();
}

void CryptoObjectSystemDisk::prepare_next_start()
{
    if (data_type() == NotEncrypted)
        return;
    // Another program may have written over both copies. Another partition's header is NotFound.
    CryptoHeaderInfo found;
    const ErrorCode result = m_backend->read_header(path(), found);
    if (result != Error::Success && result != Error::NotFound)
        while_nothing_is_converted([this] { return m_backend->write_header(path(), header()); });
    m_backend->prepare_next_start(guid());
}

ErrorCode CryptoObjectSystemDisk::init(const UserIdentity&, const UserToken& token, uint32_t id, const std::wstring&, char, bool)
{
    CryptoObjectSettings settings;
    const ErrorCode result = m_backend->find_unlisted(settings);
    return result == Error::Success ? import_params(token, id, settings) : result;
}

ErrorCode CryptoObjectSystemDisk::import_params(const UserToken& token, uint32_t id, const CryptoObjectSettings& settings)
{
    const MutexLock lock(m_lock);
    if (!in_state({CryptoObjectState_Idle}))
        return Error::Busy;
    take_settings(token, id, settings);
    m_people.set_user(UserIdentity::any_user());
    std::wstring volume; // the stored name may be that of another one now
    const ErrorCode result = m_backend->find_by_guid(guid(), volume);
    if (result == Error::NotFound) {
        CryptoObjectSettings other; // made after this one was lost
        if (m_backend->find_unlisted(other) != Error::Success)
            m_backend->delete_storage(path()); // its removal was cut short
        return result;
    }
    if (result != Error::Success || open_header(volume) != Error::Success) {
        set_state(CryptoObjectState_NoAccess);
        return Error::NotFound;
    }
    if (m_header.data_type != NotEncrypted && !m_backend->is_in_use(volume, m_header))
        store_data_type(NotEncrypted);
    prepare_next_start();
    if (m_backend->may_convert(volume, m_header) == Error::NotReady) {
        set_state(CryptoObjectState_Closed);
        return Error::Success;
    }
    go_on();
    sync_conversion();
    set_state(CryptoObjectState_Opened);
    return Error::Success;
}

void CryptoObjectSystemDisk::go_on()
{
    const CryptoHeaderInfo header = this->header();
    if (header.is_transforming() && m_backend->may_convert(path(), header) == Error::Success)
        FilterDriverControl::start_conversion(header.data_type == EncryptingInPlace ? Direction::Encrypt : Direction::Decrypt);
}

template <class Write> ErrorCode CryptoObjectSystemDisk::while_nothing_is_converted(Write write)
{
    const MutexLock lock(m_conversion_lock);
    FilterDriverControl::finish_conversion();
    ErrorCode result = Error::Success;
    try {
        result = write();
    } catch (const std::exception&) { // the conversion would rest until the next start
        result = error_code_of_current_exception();
    }
    go_on();
    return result;
}

ErrorCode CryptoObjectSystemDisk::set_key_containers(const UserToken& writer, const KeyContainerPassword& password,
                                                     const KeyContainerCertList& certificates)
{
    return while_nothing_is_converted([&] { return CryptoObject::set_key_containers(writer, password, certificates); });
}

ErrorCode CryptoObjectSystemDisk::change_protection(const UserToken& writer, const CertStoreID& store,
                                                    const std::list<CertID>& kept, const CertList& added,
                                                    bool change_password, const std::wstring& password)
{
    return while_nothing_is_converted(
        [&] { return CryptoObject::change_protection(writer, store, kept, added, change_password, password); });
}

ErrorCode CryptoObjectSystemDisk::update(std::shared_ptr<Task>& task)
{
    const MutexLock lock(m_lock);
    if (!in_state({CryptoObjectState_Closed, CryptoObjectState_Opened}))
        return Error::NotReady;
    task = begin_task<TaskUpdate>(CryptoObjectState_Updating);
    return Error::Success;
}

ErrorCode CryptoObjectSystemDisk::remove(const UserIdentity& requester, RemovalMethod method, uint32_t,
                                         std::shared_ptr<Task>& task)
{
    const MutexLock lock(m_lock);
    if (!in_state({CryptoObjectState_Closed, CryptoObjectState_Opened}) || m_header.data_type == DecryptingInPlace)
        return Error::NotReady;
    task = begin_task<TaskRemove>(CryptoObjectState_Removing, requester, method);
    return Error::Success;
}

CryptoHeaderInfo CryptoObjectSystemDisk::header() const
{
    const MutexLock lock(m_lock);
    return m_header;
}

uint32_t CryptoObjectSystemDisk::data_type() const
{
    const MutexLock lock(m_lock);
    return m_header.data_type;
}

ErrorCode CryptoObjectSystemDisk::store_data_type(uint32_t type)
{
    const uint32_t before = data_type();
    const auto set_type = [this](uint32_t wanted, bool dirty) {
        const MutexLock lock(m_lock);
        m_header.data_type = wanted;
        m_header_dirty = dirty;
    };
    set_type(type, true);
    write_changed_header();
    const MutexLock lock(m_lock);
    if (!m_header_dirty)
        return Error::Success;
    set_type(before, false);
    return Error::InputOutput;
}

ErrorCode CryptoObjectSystemDisk::sync_conversion()
{
    const uint32_t type = data_type();
    if (type != EncryptingInPlace && type != DecryptingInPlace)
        return Error::Success;
    uint64_t total = 0, position = 0;
    ErrorCode result = FilterDriverControl::query_conversion(total, position);
    const bool is_encrypted = result == Error::Success && total != 0 && position == total;
    // When the header cannot be written, the conversion goes on and the next update repeats it.
    if (type == EncryptingInPlace ? is_encrypted : !m_backend->is_enciphered(path()))
        result = while_nothing_is_converted([&] { return store_data_type(type == EncryptingInPlace ? Encrypted : NotEncrypted); });
    if (result != Error::Success)
        return result;
    const MutexLock lock(m_lock);
    m_converted = m_header.data_type == Encrypted ? m_header.data_size : position;
    return Error::Success;
}

// What nobody can do with the partition that Windows runs from.
ErrorCode CryptoObjectSystemDisk::remove_user(const UserIdentity&) { return Error::Busy; } // who would decrypt it?
ErrorCode CryptoObjectSystemDisk::set_location(const std::wstring&) { return Error::Busy; }
ErrorCode CryptoObjectSystemDisk::set_user_token(const UserIdentity&, const UserToken&) { return Error::Busy; }
ErrorCode CryptoObjectSystemDisk::set_scripts(const UserIdentity&, const std::wstring&, const std::wstring&)
{
    return Error::Busy;
}
ErrorCode CryptoObjectSystemDisk::set_auto_mount(bool) { return Error::Busy; }
ErrorCode CryptoObjectSystemDisk::set_shares(const std::vector<ShareInfo>&) { return Error::Busy; }
ErrorCode CryptoObjectSystemDisk::auto_mount(const UserIdentity&, const KeyMaterial&, std::shared_ptr<Task>&)
{
    return Error::Busy;
}
ErrorCode CryptoObjectSystemDisk::mount(const UserIdentity&, char, const KeyMaterial&, std::shared_ptr<Task>&)
{
    return Error::Busy;
}
ErrorCode CryptoObjectSystemDisk::unmount(const UserIdentity&, bool, std::shared_ptr<Task>&) { return Error::Busy; }
ErrorCode CryptoObjectSystemDisk::unmount_now(const UserIdentity&, bool) { return Error::Busy; }
