// VolumeEvents.h
// What the service does when a volume is plugged in or taken away.
#pragma once

#include "service/objects/CryptoObjectInterfaces.h"

class CryptoObjectManager;
class ObjectsUpdater;
class UserManager;
struct Requester;

class VolumeEvents {
public:
    // `disk_storage` reads the headers of encrypted partitions; without one no volume carries a header.
    VolumeEvents(CryptoObjectManager& disks, CryptoObjectManager& containers, const UserManager& users,
                 ObjectsUpdater& updater, std::unique_ptr<CryptoObject::Backend> disk_storage)
        : m_disks(disks), m_containers(containers), m_users(users), m_updater(updater),
          m_disk_storage(std::move(disk_storage))
    {
    }

    // An encrypted partition is taken into the list for the user at the console, who is then asked to open it.
    // `name` is the volume's name among the DOS devices.
    void on_arrival(const std::wstring& name);

    // Looks after every object, because nobody tells whose storage the volume was.
    void on_removal();

private:
    ErrorCode take_in(const std::wstring& device, const Requester& user, uint32_t& id);

    CryptoObjectManager& m_disks;
    CryptoObjectManager& m_containers;
    const UserManager& m_users;
    ObjectsUpdater& m_updater;
    const std::unique_ptr<CryptoObject::Backend> m_disk_storage;
};
