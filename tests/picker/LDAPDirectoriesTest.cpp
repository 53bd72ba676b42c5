#include "picker/directories/LDAPDirsObtainerInterface.h"
#include "protocol/messages/SessionMessages.h"
#include "tests/support/ScriptedConnection.h"
#include "tests/windows/WindowUser.h"

namespace {

LDAPDirectorySettings settings_of(const std::wstring& server)
{
    LDAPDirectorySettings settings;
    LDAPDirectoryInfo directory;
    directory.name = directory.server = server;
    settings.directories.insert(directory);
    return settings;
}

}

TEST(DirectorySettings, TravelToTheServiceAndBack)
{
    ScriptedConnection connection;
    QString text;
    connection.answer(CPMSuccessReply());
    EXPECT_EQ(LDAPDirectoriesManager(&connection, true).sendSettings(settings_of(L"server"), text), Error::Success);
    CPMSetParamReq sent;
    const std::vector<uint8_t> request = connection.requests().at(0);
    EXPECT_EQ(sent.read_packet(NetPacket(const_cast<uint8_t*>(request.data()), request.size())), Error::Success);
    EXPECT_EQ(sent.name, L"local_ldap_directories");

    CPMGetParamReply reply;
    reply.data = sent.data;
    connection.answer(reply);
    LDAPDirectorySettings read;
    EXPECT_EQ(LDAPDirectoriesChangeableList(&connection).getDirectories(read, text), Error::Success);
    EXPECT_EQ(read.directories.begin()->server, L"server");
}

TEST(DirectorySettings, StayAsTheyWereWhenTheServiceFails)
{
    ScriptedConnection connection;
    const LDAPDirectoriesManager manager(&connection, false);
    LDAPDirectorySettings settings = settings_of(L"server");
    QString text;
    connection.refuse(Error::InvalidArgument);
    EXPECT_EQ(manager.requestSettings(settings, text), Error::InvalidArgument);
    EXPECT_EQ(text.toStdString(), "Settings load failed.\nError code: 2.");

    CPMGetParamReply unreadable;
    unreadable.data = {0, 9};
    connection.answer(unreadable);
    EXPECT_EQ(manager.requestSettings(settings, text), Error::UnsupportedVersion);
    EXPECT_EQ(text.toStdString(), "Settings load failed.\nError code: 11.");

    connection.refuse(Error::InvalidArgument);
    EXPECT_EQ(manager.sendSettings(settings, text), Error::InvalidArgument);
    EXPECT_EQ(text.toStdString(), "Save settings failed.\nError code: 2.");
    EXPECT_EQ(settings.directories, settings_of(L"server").directories);
}

TEST(DirectorySettings, AreMissedWithAMessageWhenTheServiceIsNotThere)
{
    WindowUser user;
    user.answer("Ok");
    LDAPDirectorySettings settings;
    QString text;
    EXPECT_EQ(LDAPDirectoriesTOVEXList().getDirectories(settings, text), Error::Failure);
    EXPECT_EQ(user.last_message().toStdString(), "Load settings failed.");
    EXPECT_TRUE(text.isEmpty()) << "nobody needs a second message";
}
