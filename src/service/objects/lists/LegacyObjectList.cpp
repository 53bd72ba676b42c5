#include "service/objects/lists/LegacyObjectList.h"

#include "service/objects/lists/ObjectList.h"

#include <QFileInfo>
#include <QLockFile>
#include <QSaveFile>
#include <QUrl>
#include <algorithm>

namespace {

const QString Disks = QStringLiteral("List cryptodisk");
const QString Containers = QStringLiteral("List cryptocontainer");

constexpr int MostEntries = 10000;
constexpr int64_t LargestFile = 16 * 1048576;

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
    const int count = std::min(list.file->beginReadArray(name), MostEntries);
    for (int index = 0; index < count; ++index) {
        list.file->setArrayIndex(index);
        if (!list.file->contains(QStringLiteral("guid")))
            break; // the stored size says more than there is
        CryptoObjectSettings object;
        legacy_list_read_entry(list, object);
        object.owners.add(owner);
        object.script_owner = owner;
        object.kind = kind;
        objects.push_back(object);
    }
    list.file->endArray();
}

// Takes the section of the array out of the text, whatever else stands there.
QByteArray without_section(const QByteArray& content, const QString& name)
{
    const QByteArray header = '[' + QUrl::toPercentEncoding(name) + ']';
    QByteArray kept;
    bool is_inside = false;
    for (int start = 0; start < content.size();) {
        const int end = content.indexOf('\n', start);
        const QByteArray line = content.mid(start, end < 0 ? -1 : end + 1 - start);
        start += line.size();
        if (line.startsWith('['))
            is_inside = line.trimmed() == header;
        if (!is_inside)
            kept += line;
    }
    return kept;
}

void legacy_list_remove_array(const LegacyObjectList& list, const QString& name)
{
    const QString path = QString::fromStdWString(list.path);
    QLockFile lock(path + QStringLiteral(".lock")); // as every QSettings that writes the file
    QFile old_file(path);
    if (!old_file.exists() || old_file.size() > LargestFile || !lock.tryLock(0) || !old_file.open(QIODevice::ReadOnly))
        return;
    const QByteArray content = old_file.readAll();
    old_file.close();
    const QByteArray kept = without_section(content, name);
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
    const QString file = QString::fromStdWString(path);
    list.file = std::make_unique<QSettings>(QFileInfo(file).size() > LargestFile ? QString() : file, QSettings::IniFormat);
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
    legacy_list_remove_array(list, Disks);
}

void legacy_list_remove_containers(LegacyObjectList& list)
{
    legacy_list_remove_array(list, Containers);
}
