#include "common/files/SystemOwnership.h"
#include "common/users/Impersonation.h"
#include "service/objects/lists/LegacyObjectList.h"
#include "service/objects/lists/SharePassword.h"
#include "tests/support/ContainerService.h"
#include "tests/support/TemporaryFolder.h"
#include "tests/support/UserRights.h"

#include <QLockFile>
#include <QSettings>
#include <fstream>
#include <gtest/gtest.h>
#include <sstream>
#include <thread>

namespace {

class StoredList : public testing::Test {
protected:
    ErrorCode add(ContainerClient& client, const std::wstring& name)
    {
        if (!std::filesystem::exists(m_folder / name))
            make_container_file(m_folder / name);
        CPMContainerAddReq request;
        request.path = m_folder / name;
        request.letter = 'V';
        CPMContainerIdReply reply;
        return client.ask(request, reply);
    }
    static std::string content(const std::wstring& list)
    {
        std::ostringstream text;
        text << std::ifstream(list.c_str(), std::ios::binary).rdbuf();
        return text.str();
    }

    TemporaryFolder m_folder;
    const std::wstring m_list = m_folder / L"tovex.ini";
};

}

TEST_F(StoredList, BringsEverythingBackAfterARestart)
{
    const std::wstring odd_text = L"echo \"50 %\", a=b; [c] @x \\ \u0416\u00E9>>c:\\x";
    std::ofstream(m_list.c_str()) << "[TOVEX]\nautomount_mode=disable\n";
    {
        ContainerService service(m_list);
        ContainerClient owner(service, L"owner"), other(service, L"other");
        EXPECT_EQ(add(owner, L"first.ovk"), Error::Success);
        EXPECT_EQ(add(other, L"second.ovk"), Error::Success);
        EXPECT_EQ(add(owner, L"\u0416\u00E9.ovk"), Error::Success);
        EXPECT_EQ(add(other, L"first.ovk"), Error::Success);
        EXPECT_EQ(owner.ask(CPMContainerSetScriptsReq(2, odd_text, L"")), Error::Success);
        EXPECT_EQ(owner.ask(CPMContainerAutoMountReq(2, true)), Error::Success);
        EXPECT_EQ(other.ask(CPMContainerRemoveFromListReq(1)), Error::Success);
    }
    ContainerService service(m_list);
    ContainerClient owner(service, L"OWNER"), other(service, L"other");
    const std::vector<CPCryptoObjectInfo> mine = owner.list();
    ASSERT_EQ(mine.size(), 2u);
    EXPECT_EQ(other.list().size(), 1u);
    EXPECT_EQ(mine[0].object_id, 0u);
    EXPECT_EQ(mine[0].location, m_folder / L"first.ovk");
    EXPECT_EQ(mine[0].letter, 'V');
    EXPECT_EQ(mine[0].mount_script, L"");
    EXPECT_EQ(mine[1].object_id, 1u);
    EXPECT_EQ(mine[1].location, m_folder / L"\u0416\u00E9.ovk");
    EXPECT_EQ(mine[1].mount_script, odd_text);
    EXPECT_TRUE(mine[1].auto_mount);
    EXPECT_FALSE(mine[0].auto_mount);
    EXPECT_NE(content(m_list).find("automount_mode=disable"), std::string::npos);
}

TEST_F(StoredList, IsForNoUsersEyesAtAnyMoment)
{
    const std::wstring data = m_folder / L"data";
    ASSERT_EQ(take_folder_for_system(data, FilesFor::Everybody), Error::Success);
    std::ofstream(std::filesystem::path(data) / L"config.ini") << "for everybody";
    ASSERT_TRUE(users_may_read(data + L"\\config.ini"));
    std::atomic<bool> is_over = false;
    int seen = 0;
    std::thread looks([&] {
        while (!is_over)
            for (const auto& file : std::filesystem::directory_iterator(data))
                seen += file.path().filename() != L"config.ini" && !file.is_directory() && users_may_read(file.path());
    });
    {
        ContainerService service(data + L"\\tovex.ini");
        ContainerClient owner(service, L"owner");
        EXPECT_EQ(add(owner, L"first.ovk"), Error::Success);
        for (int i = 0; i < 30; ++i)
            EXPECT_EQ(owner.ask(CPMContainerSetScriptsReq(0, L"secret " + std::to_wstring(i), L"")), Error::Success);
    }
    is_over = true;
    looks.join();
    EXPECT_EQ(seen, 0);
    EXPECT_NE(content(data + L"\\tovex.ini").find("secret"), std::string::npos);
}

TEST_F(StoredList, IsNeverReplacedWhenItCouldNotBeRead)
{
    {
        ContainerService service(m_list);
        ContainerClient owner(service, L"owner");
        ASSERT_EQ(add(owner, L"first.ovk"), Error::Success);
    }
    // Under new names, since this process remembers what it has read from a file.
    const std::wstring locked = m_folder / L"locked.ini", damaged = m_folder / L"damaged.ini";
    std::filesystem::copy_file(m_list, locked);
    std::ofstream(damaged.c_str(), std::ios::binary) << content(m_list) << "what is this\n";
    for (const std::wstring& list : {locked, damaged}) {
        const std::string before = content(list);
        ScopedHandle holder(CreateFileW(list.c_str(), GENERIC_READ, list == locked ? 0 : FILE_SHARE_READ, nullptr, OPEN_EXISTING,
                                        0, nullptr));
        ASSERT_TRUE(holder);
        ContainerService service(list);
        holder.close();
        ContainerClient owner(service, L"owner");
        EXPECT_EQ(add(owner, L"second.ovk"), Error::InputOutput);
        EXPECT_EQ(content(list), before);
    }
}

TEST_F(StoredList, IsSavedLaterWhenItCannotBeNow)
{
    ContainerService service(m_list);
    ContainerClient owner(service, L"owner");
    ASSERT_EQ(add(owner, L"first.ovk"), Error::Success);
    const std::string before = content(m_list);
    ScopedHandle locked(CreateFileW(m_list.c_str(), GENERIC_READ, 0, nullptr, OPEN_EXISTING, 0, nullptr));
    EXPECT_EQ(owner.ask(CPMContainerSetScriptsReq(0, L"echo", L"")), Error::InputOutput);
    EXPECT_EQ(owner.complete(CPMContainerRemoveFromDiskReq(0)), Error::Success);
    locked.close();
    for (std::string now = before; now.empty() || now.find("first.ovk") != std::string::npos; now = content(m_list))
        Sleep(20); // nobody has to ask again
}

TEST_F(StoredList, TakesInAUsersOlderList)
{
    make_container_file(m_folder / L"old.ovk");
    const std::wstring old_path = m_folder / L"config.ini";
    Guid lost;
    lost.generate();
    {
        QSettings old(QString::fromStdWString(old_path), QSettings::IniFormat);
        old.setValue(QStringLiteral("language"), QStringLiteral("en"));
        old.beginWriteArray(QStringLiteral("List cryptocontainer"));
        old.setArrayIndex(0);
        old.setValue(QStringLiteral("guid"), QByteArray(reinterpret_cast<const char*>(&lost), sizeof lost) + "more");
        old.setValue(QStringLiteral("path"), QString::fromWCharArray(L"X:\\away; \u0416\"a\".ovk"));
        old.setValue(QStringLiteral("letter"), QStringLiteral("W"));
        old.endArray();
        old.setValue(QStringLiteral("List cryptocontainer/size"), 2147483647); // users write what they like
    }
    // Such as a list that takes more memory than there is.
    std::ofstream(old_path.c_str(), std::ios::app)
        << "[List%20cryptodisk]\nsize=1\n1\\guid=@Variant(\\0\\0\\0\\t\\x7f\\xff\\xff\\xff)\n";
    ContainerService service(m_list);
    ContainerClient owner(service, L"owner"), other(service, L"other");
    {
        // At a logon the thread acts as the user, who may not write the service's list.
        const Impersonation user(owner.user_token());
        LegacyObjectList list;
        legacy_list_open(list, old_path);
        std::list<CryptoObjectSettings> objects;
        legacy_list_for_each_disk(list, owner.user_identity(), objects);
        legacy_list_for_each_container(list, owner.user_identity(), objects);
        ASSERT_EQ(objects.size(), 1u);
        EXPECT_EQ(objects.front().guid, lost);
        EXPECT_EQ(objects.front().path, L"X:\\away; \u0416\"a\".ovk");
        EXPECT_EQ(service.objects.import_object(owner.user_token(), objects.front()), Error::Success);
        EXPECT_EQ(service.objects.save_imported(), Error::Success);
        // A lock that the user's own program holds keeps no logon waiting.
        QLockFile held(QString::fromStdWString(old_path + L".lock"));
        ASSERT_TRUE(held.lock());
        legacy_list_remove_containers(list);
        EXPECT_NE(content(old_path).find("X:"), std::string::npos);
        held.unlock();
        legacy_list_remove_disks(list);
        legacy_list_remove_containers(list);
        HANDLE token = nullptr;
        EXPECT_TRUE(OpenThreadToken(GetCurrentThread(), TOKEN_QUERY, TRUE, &token));
        CloseHandle(token);
    }
    const std::vector<CPCryptoObjectInfo> mine = owner.list();
    ASSERT_EQ(mine.size(), 1u);
    EXPECT_EQ(mine[0].state, CryptoObjectState_NoAccess);
    EXPECT_EQ(mine[0].letter, 'W');
    EXPECT_TRUE(other.list().empty());
    QSettings old(QString::fromStdWString(old_path), QSettings::IniFormat);
    EXPECT_EQ(old.allKeys(), QStringList(QStringLiteral("language")));
}

TEST(SharePassword, IsNotReadableInTheList)
{
    const QString stored = protect_share_password(L"secret \u0416");
    EXPECT_FALSE(stored.contains(QStringLiteral("secret")));
    EXPECT_EQ(open_share_password(stored), L"secret \u0416");
    EXPECT_EQ(open_share_password(QStringLiteral("from an earlier release")), L"from an earlier release");
    EXPECT_EQ(protect_share_password(L""), QString());
}
