#include "service/objects/lists/LegacyObjectList.h"

#include "service/objects/lists/StoredSection.h"

#include <QFile>
#include <QLockFile>
#include <QSaveFile>
#include <algorithm>

namespace {

const char Disks[] = "List%20cryptodisk";
const char Containers[] = "List%20cryptocontainer";

constexpr uint32_t MostEntries = 300;
constexpr uint32_t MostShares = 20; // of one object
constexpr int64_t LargestFile = 16 * 1048576;

ShareInfo read_share(const StoredSection& section, const QByteArray& entry)
{
    return {section.text(entry + "netname"),  section.text(entry + "remark"),        section.text(entry + "path"),
            section.number(entry + "max_uses"), section.number(entry + "permissions"), section.text(entry + "password"),
            section.text(entry + "security_descriptor")};
}

CryptoObjectSettings legacy_list_read_entry(const StoredSection& section, const QByteArray& entry)
{
    CryptoObjectSettings object;
    const QByteArray guid = section.bytes(entry + "guid");
    object.guid.assign_bytes(guid.constData(), guid.size());
    object.path = section.text(entry + "path");
    const std::wstring letter = section.text(entry + "letter");
    object.letter = letter.empty() || letter[0] > 127 ? 0 : static_cast<char>(letter[0]);
    object.label = section.text(entry + "label");
    const std::wstring auto_mount = section.text(entry + "auto_mount");
    object.auto_mount = !auto_mount.empty() && auto_mount != L"0" && auto_mount != L"false";
    object.mount_script = section.text(entry + "mount_script");
    object.unmount_script = section.text(entry + "unmount_script");
    const uint32_t shares = std::min(section.number(entry + "shares\\size"), MostShares);
    for (uint32_t number = 1; number <= shares; ++number)
        object.shares.push_back(read_share(section, entry + "shares\\" + QByteArray::number(number) + '\\'));
    return object;
}

void legacy_list_read_array(const LegacyObjectList& list, const char* name, CryptoObjectKind kind, const UserIdentity& owner,
                            std::list<CryptoObjectSettings>& objects)
{
    const StoredSection section(list.content, name);
    const uint32_t count = std::min(section.number("size"), MostEntries);
    for (uint32_t number = 1; number <= count; ++number) {
        const QByteArray entry = QByteArray::number(number) + '\\';
        if (section.bytes(entry + "guid").isEmpty())
            break; // the stored size says more than there is
        CryptoObjectSettings object = legacy_list_read_entry(section, entry);
        object.owners.add(owner);
        object.script_owner = owner;
        object.kind = kind;
        objects.push_back(std::move(object));
    }
}

QByteArray read_file(const std::wstring& path)
{
    QFile file(QString::fromStdWString(path));
    return file.open(QIODevice::ReadOnly) && file.size() <= LargestFile ? file.read(LargestFile) : QByteArray();
}

void legacy_list_remove_array(const LegacyObjectList& list, const char* name)
{
    const QString path = QString::fromStdWString(list.path);
    QLockFile lock(path + QStringLiteral(".lock")); // as every QSettings that writes the file
    if (!QFile::exists(path) || !lock.tryLock(0))
        return;
    const QByteArray content = read_file(list.path);
    const QByteArray kept = StoredSection::removed_from(content, name);
    if (kept.size() == content.size())
        return;
    QSaveFile new_file(path);
    if (new_file.open(QIODevice::WriteOnly) && new_file.write(kept) == kept.size())
        new_file.commit();
}

}

void legacy_list_open(LegacyObjectList& list, const std::wstring& path)
{
    list.path = path;
    list.content = read_file(path);
}

void legacy_list_for_each_disk(const LegacyObjectList& list, const UserIdentity& owner,
                               std::list<CryptoObjectSettings>& objects)
{
    legacy_list_read_array(list, Disks, CryptoObjectKind::Disk, owner, objects);
}

void legacy_list_for_each_container(const LegacyObjectList& list, const UserIdentity& owner,
                                    std::list<CryptoObjectSettings>& objects)
{
    legacy_list_read_array(list, Containers, CryptoObjectKind::Container, owner, objects);
}

void legacy_list_remove_disks(LegacyObjectList& list)
{
    legacy_list_remove_array(list, Disks);
}

void legacy_list_remove_containers(LegacyObjectList& list)
{
    legacy_list_remove_array(list, Containers);
}
