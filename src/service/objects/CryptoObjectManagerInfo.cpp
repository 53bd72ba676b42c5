// What users are told of the encrypted objects in the manager's list.
#include "service/objects/CryptoObjectManager.h"
#include "service/objects/rights/ObjectRights.h"

ErrorCode CryptoObjectManager::get_info(const Requester& requester, uint32_t id, uint16_t language, CryptoObjectInfo& info) const
{
    ObjectPointer object;
    const ErrorCode result = find_for(requester, id, object);
    if (result == Error::Success)
        object->get_info(language, info);
    return result;
}

ErrorCode CryptoObjectManager::get_info_by_letter(char letter, uint16_t language, CryptoObjectInfo& info) const
{
    const MutexLock lock(m_lock);
    const ObjectPointer object = m_list.find_if([letter](const CryptoObject& listed) {
        return listed.has_letter(letter) && listed.is_open();
    });
    if (!object)
        return Error::NotFound;
    object->get_info(language, info);
    info.state = CryptoObjectState_Opened;
    return Error::Success;
}

ErrorCode CryptoObjectManager::get_info_by_path(const std::wstring& path, uint16_t language, CryptoObjectInfo& info) const
{
    const MutexLock lock(m_lock);
    const ObjectPointer object = m_list.find_by_path(path);
    if (!object)
        return Error::NotFound;
    object->get_info(language, info);
    if (object->is_open())
        info.state = CryptoObjectState_Opened;
    return Error::Success;
}

void CryptoObjectManager::hide_from(const Requester& requester, CryptoObjectInfo& info) const
{
    ObjectPointer own;
    if (find_for(requester, info.id, own) == Error::Success)
        return;
    info.guid = Guid();
    info.description = info.mount_script = info.unmount_script = L"";
}

void CryptoObjectManager::list(const Requester& requester, uint16_t language, uint32_t start, uint32_t count,
                               std::vector<CryptoObjectInfo>& page, uint32_t& total) const
{
    const MutexLock lock(m_lock);
    page.clear();
    total = 0;
    for (const ObjectPointer& object : m_list.objects()) {
        if (!ObjectRights(*object, requester).may_use())
            continue;
        if (total >= start && page.size() < count)
            object->get_info(language, page.emplace_back());
        ++total;
    }
}

ErrorCode CryptoObjectManager::get_cert_list(const Requester& requester, uint32_t id, std::list<CertEntry>& certificates) const
{
    ObjectPointer object;
    const ErrorCode result = find_for(requester, id, object);
    if (result == Error::Success)
        certificates = object->get_cert_list();
    return result;
}

ErrorCode CryptoObjectManager::get_master_cert_list(const Requester& requester, uint32_t id,
                                                    std::vector<CertEntry>& certificates) const
{
    ObjectPointer object;
    const ErrorCode result = find_for(requester, id, object);
    if (result == Error::Success)
        certificates = object->get_master_cert_list();
    return result;
}

ErrorCode CryptoObjectManager::get_key_containers(const Requester& requester, uint32_t id, KeyContainerPassword* password,
                                                  KeyContainerCertList* certificates) const
{
    ObjectPointer object;
    ErrorCode result = find_for(requester, id, object);
    if (result == Error::Success && !ObjectRights(*object, requester).may_have_protection_read()) {
        ObjectPointer found;
        result = read_storage(requester, object->kind(), object->path(), found);
        if (result == Error::Success && !found->has_guid(object->guid()))
            result = Error::OtherObject;
        object = found;
    }
    return result == Error::Success ? object->get_key_containers(password, certificates) : result;
}

ErrorCode CryptoObjectManager::find_id_by_path(const std::wstring& path, uint32_t& id) const
{
    const MutexLock lock(m_lock);
    const ObjectPointer object = m_list.find_by_path(path);
    if (!object)
        return Error::NotFound;
    id = object->id();
    return Error::Success;
}

ErrorCode CryptoObjectManager::find_id_by_guid(const Guid& guid, uint32_t& id) const
{
    const MutexLock lock(m_lock);
    const ObjectPointer object = m_list.find_by_guid(guid);
    if (!object)
        return Error::NotFound;
    id = object->id();
    return Error::Success;
}

bool CryptoObjectManager::has_object_at(const std::wstring& path) const
{
    MutexLock lock(m_lock);
    return is_taken(lock, path);
}

bool CryptoObjectManager::has_auto_mount_objects() const
{
    const MutexLock lock(m_lock);
    return m_list.find_if([](const CryptoObject& object) { return object.has_auto_mount(); }) != nullptr;
}

ErrorCode CryptoObjectManager::read_storage(const Requester& requester, CryptoObjectKind kind, const std::wstring& path,
                                            ObjectPointer& found) const
{
    found = m_factory(kind, nullptr);
    return found ? found->init(requester.identity, requester.token, 0, path, 0, false) : Error::OutOfMemory;
}
