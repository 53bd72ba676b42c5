#include "service/objects/lists/LegacyObjectList.h"

#include "service/objects/lists/ObjectList.h"

namespace {

const QString Disks = QStringLiteral("List cryptodisk");
const QString Containers = QStringLiteral("List cryptocontainer");

void legacy_list_read_entry(LegacyObjectList& list, CryptoObjectSettings& object)
{
    const QByteArray guid = list.file->value(QStringLiteral("guid")).toByteArray();
    object.guid.assign_bytes(guid.constData(), guid.size());
    read_stored_place(object, *list.file);
    read_stored_shares(object.shares, *list.file);
}

void legacy_list_read_array(LegacyObjectList& list, const QString& name, CryptoObjectKind kind,
                            const UserIdentity& owner, std::list<CryptoObjectSettings>& objects)
{
    const int count = list.file->beginReadArray(name);
    for (int index = 0; index < count; ++index) {
        list.file->setArrayIndex(index);
        CryptoObjectSettings object;
        legacy_list_read_entry(list, object);
        object.owners.add(owner);
        object.kind = kind;
        objects.push_back(object);
    }
    list.file->endArray();
}

}

void legacy_list_open(LegacyObjectList& list, const std::wstring& path)
{
    list.file = std::make_unique<QSettings>(QString::fromStdWString(path), QSettings::IniFormat);
}

void legacy_list_for_each_disk(LegacyObjectList& list, const UserIdentity& owner,
                               std::list<CryptoObjectSettings>& objects)
{
    legacy_list_read_array(list, Disks, CryptoObjectKind::Disk, owner, objects);
}

void legacy_list_for_each_container(LegacyObjectList& list, const UserIdentity& owner,
                                    std::list<CryptoObjectSettings>& objects)
{
    legacy_list_read_array(list, Containers, CryptoObjectKind::Container, owner, objects);
}

void legacy_list_remove_disks(LegacyObjectList& list)
{
    list.file->remove(Disks);
}

void legacy_list_remove_containers(LegacyObjectList& list)
{
    list.file->remove(Containers);
}
