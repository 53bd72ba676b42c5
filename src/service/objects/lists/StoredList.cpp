#include "service/objects/lists/StoredList.h"

#include "common/settings/OptionsSettings.h"
#include "common/text/Hexadecimal.h"
#include "common/users/UserToken.h"
#include "crypto/ciphers/Gost3411.h"
#include "service/objects/lists/SharePassword.h"

#include <algorithm>

namespace {

QString text(const std::wstring& value)
{
    return QString::fromStdWString(value);
}

std::wstring read_text(const QSettings& file, const char* key)
{
    return file.value(QLatin1String(key), QString()).toString().toStdWString();
}

void write_digest(const std::vector<uint8_t>& digest, const char* key, QSettings& file)
{
    if (!digest.empty())
        file.setValue(QLatin1String(key), QString::fromStdString(bytes_to_hex_string(digest.data(), digest.size())));
}

// Empty in a list of an earlier release.
std::vector<uint8_t> read_digest(const char* key, const QSettings& file)
{
    std::vector<uint8_t> digest(Gost3411Size);
    const std::string stored = file.value(QLatin1String(key)).toString().toStdString();
    return hex_decode(digest.data(), Gost3411Size, stored) == Gost3411Size ? digest : std::vector<uint8_t>();
}

void write_identity(const UserIdentity& user, QSettings& file)
{
    file.setValue(QStringLiteral("login"), text(user.name));
    file.setValue(QStringLiteral("type"), user.location_type);
    file.setValue(QStringLiteral("location"), text(user.domain));
}

UserIdentity read_identity(const QSettings& file)
{
    return {read_text(file, "login"), read_text(file, "location"), file.value(QStringLiteral("type")).toUInt()};
}

void write_users(const char* key, const UserList& users, QSettings& file)
{
    file.beginWriteArray(QLatin1String(key), static_cast<int>(users.size()));
    int index = 0;
    for (const UserIdentity& user : users) {
        file.setArrayIndex(index++);
        write_identity(user, file);
    }
    file.endArray();
}

void read_users(const char* key, UserList& users, QSettings& file)
{
    users.clear();
    const int count = file.beginReadArray(QLatin1String(key));
    for (int index = 0; index < count; ++index) {
        file.setArrayIndex(index);
        users.add(read_identity(file));
    }
    file.endArray();
}

void write_shares(const std::vector<ShareInfo>& shares, QSettings& file)
{
    file.beginWriteArray(QStringLiteral("shares"), static_cast<int>(shares.size()));
    int index = 0;
    for (const ShareInfo& share : shares) {
        file.setArrayIndex(index++);
        file.setValue(QStringLiteral("netname"), text(share.netname));
        file.setValue(QStringLiteral("remark"), text(share.remark));
        file.setValue(QStringLiteral("path"), text(share.path));
        file.setValue(QStringLiteral("max_uses"), share.max_uses);
        file.setValue(QStringLiteral("permissions"), share.permissions);
        file.setValue(QStringLiteral("password"), protect_share_password(share.password));
        file.setValue(QStringLiteral("security_descriptor"), text(share.security_descriptor));
    }
    file.endArray();
}

void read_stored_shares(std::vector<ShareInfo>& shares, QSettings& file)
{
    shares.clear();
    const int count = file.beginReadArray(QStringLiteral("shares"));
    for (int index = 0; index < count; ++index) {
        file.setArrayIndex(index);
        shares.push_back({read_text(file, "netname"), read_text(file, "remark"), read_text(file, "path"),
                          file.value(QStringLiteral("max_uses")).toUInt(),
                          file.value(QStringLiteral("permissions")).toUInt(),
                          open_share_password(file.value(QStringLiteral("password")).toString()),
                          read_text(file, "security_descriptor")});
    }
    file.endArray();
}

void read_stored_place(CryptoObjectSettings& object, const QSettings& file)
{
    object.path = read_text(file, "path");
    const QByteArray letter = file.value(QStringLiteral("letter")).toString().toLatin1();
    object.letter = letter.isEmpty() ? 0 : letter[0];
    object.label = read_text(file, "label");
    object.auto_mount = file.value(QStringLiteral("auto_mount"), false).toBool();
    object.mount_script = read_text(file, "mount_script");
    object.unmount_script = read_text(file, "unmount_script");
}

}

void write_stored_object(const CryptoObjectSettings& object, QSettings& file)
{
    file.setValue(QStringLiteral("guid"), text(object.guid.to_wstring()));
    file.setValue(QStringLiteral("type"), static_cast<int>(object.kind));
    file.setValue(QStringLiteral("path"), text(object.path));
    file.setValue(QStringLiteral("letter"), QString(QLatin1Char(object.letter)));
    file.setValue(QStringLiteral("label"), text(object.label));
    file.setValue(QStringLiteral("auto_mount"), object.auto_mount ? 1 : 0);
    file.setValue(QStringLiteral("mount_script"), text(object.mount_script));
    file.setValue(QStringLiteral("unmount_script"), text(object.unmount_script));
    file.beginGroup(QStringLiteral("script_owner"));
    write_identity(object.script_owner, file);
    file.endGroup();
    write_digest(object.key_digest, "key_digest", file);
    write_digest(object.protection_digest, "protection_digest", file);
    if (!object.key_holders.empty())
        write_users("key_holders", object.key_holders, file);
    write_users("owners", object.owners, file);
    write_shares(object.shares, file);
}

void read_stored_object(CryptoObjectSettings& object, QSettings& file)
{
    object.guid = Guid();
    object.guid.parse(file.value(QStringLiteral("guid")).toString().toStdString());
    object.kind = static_cast<CryptoObjectKind>(file.value(QStringLiteral("type"), 0).toInt());
    read_stored_place(object, file);
    read_users("owners", object.owners, file);
    read_users("key_holders", object.key_holders, file);
    file.beginGroup(QStringLiteral("script_owner"));
    object.script_owner = read_identity(file);
    file.endGroup();
    if (object.script_owner.name.empty() && !object.owners.empty()) // of an earlier release
        object.script_owner = *object.owners.begin();
    read_stored_shares(object.shares, file);
    object.key_digest = read_digest("key_digest", file);
    object.protection_digest = read_digest("protection_digest", file);
}

ErrorCode load_object_list(const std::wstring& path, const std::wstring& group, std::vector<CryptoObjectSettings>& objects)
{
    OptionsSettings file(path);
    if (file.status() != QSettings::NoError)
        return Error::InputOutput;
    const int count = file.beginReadArray(text(group));
    for (int index = 0; index < count; ++index) {
        file.setArrayIndex(index);
        read_stored_object(objects.emplace_back(), file);
    }
    file.endArray();
    return Error::Success;
}

ErrorCode save_object_list(const std::wstring& path, const std::wstring& group,
                           const std::vector<CryptoObjectSettings>& objects,
                           const std::vector<CryptoObjectSettings>& stored)
{
    // A user at logon has no right to write the service's file.
    SavedThreadToken user;
    user.save();
    const ErrorCode result = change_options(path, [&](QSettings& file) {
        file.beginGroup(text(group));
        const bool is_as_stored = file.value(QStringLiteral("size")).toULongLong() == stored.size();
        if (!is_as_stored)
            file.remove(QString());
        const size_t kept = is_as_stored ? stored.size() : 0;
        for (size_t i = 0; i < std::max(objects.size(), kept); ++i) {
            if (i < objects.size() && i < kept && objects[i] == stored[i])
                continue;
            file.beginGroup(QString::number(i + 1)); // as Qt numbers an array's entries
            file.remove(QString());
            if (i < objects.size())
                write_stored_object(objects[i], file);
            file.endGroup();
        }
        file.setValue(QStringLiteral("size"), static_cast<int>(objects.size()));
        file.endGroup();
    });
    return result == Error::Success ? result : Error::InputOutput;
}
