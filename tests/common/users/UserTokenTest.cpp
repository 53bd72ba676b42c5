#include "common/users/Impersonation.h"
#include "common/users/TerminalSession.h"
#include "common/users/UserIdentity.h"
#include "common/users/UserProcess.h"
#include "tests/support/TemporaryFolder.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <fstream>
#include <sstream>
#include <stdexcept>
#include <windows.h>
#include <dbt.h>

namespace {

std::filesystem::path beside_program(const wchar_t* name)
{
    wchar_t path[MAX_PATH + 1] = L"";
    GetModuleFileNameW(nullptr, path, MAX_PATH);
    return std::filesystem::path(path).replace_filename(name);
}

bool thread_impersonates()
{
    HANDLE token = nullptr;
    const bool found = OpenThreadToken(GetCurrentThread(), TOKEN_QUERY, TRUE, &token);
    const ScopedHandle owner(token);
    return found;
}

UserToken own_token()
{
    UserToken token;
    EXPECT_EQ(token.open_current(), Error::Success);
    return token;
}

// Puts the process's user on the thread, but with fewer rights to act as that user.
void impersonate_at(SECURITY_IMPERSONATION_LEVEL level)
{
    HANDLE copy = nullptr;
    ASSERT_TRUE(DuplicateToken(own_token().handle(), level, &copy));
    const ScopedHandle owner(copy);
    ASSERT_TRUE(SetThreadToken(nullptr, copy));
}

std::string read_file(const std::filesystem::path& path)
{
    std::ifstream file(path);
    std::ostringstream text;
    text << file.rdbuf();
    return text.str();
}

size_t lines(const std::string& text)
{
    return static_cast<size_t>(std::count(text.begin(), text.end(), '\n'));
}

// Decides what the terminal service shows.
class Sessions : public testing::Test {
protected:
    ~Sessions() override { std::filesystem::remove(m_file); }
    void show(const char* text) const { std::ofstream(m_file) << text; }

private:
    const std::filesystem::path m_file = beside_program(L"sessions.txt");
};

}

TEST(UserToken, EmptyTokenDoesNothing)
{
    const UserToken empty;
    EXPECT_EQ(empty.impersonate(), Error::NotConnected);
    EXPECT_EQ(empty.create_process(L"\"C:\\windows\\system32\\cmd.exe\" /C exit"), Error::NotConnected);
    EXPECT_THROW(UserToken copy(empty), std::runtime_error);
    UserToken target = own_token();
    EXPECT_THROW(target = empty, std::runtime_error);
    EXPECT_FALSE(target);
}

TEST(UserToken, ImpersonationIsSetAsideAndPutBack)
{
    const UserToken token = own_token();
    const UserToken copy = token;
    EXPECT_NE(copy.handle(), token.handle());
    SavedThreadToken saved;
    EXPECT_EQ(saved.save(), Error::Failure); // the thread is itself
    EXPECT_EQ(saved.restore(), Error::Success);

    ASSERT_EQ(copy.impersonate(), Error::Success);
    EXPECT_TRUE(thread_impersonates());
    {
        SavedThreadToken scope;
        EXPECT_EQ(scope.save(), Error::Success);
        EXPECT_EQ(scope.save(), Error::Success);
        EXPECT_FALSE(thread_impersonates());
    }
    EXPECT_TRUE(thread_impersonates());
    const UserToken client = own_token(); // now the thread's, which can start programs all the same
    EXPECT_EQ(UserToken::revert(), Error::Success);
    EXPECT_FALSE(thread_impersonates());
    EXPECT_EQ(run_user_script(L"exit 0", ScriptWait::ToTheEnd, 0, client), Error::Success);
}

TEST(Impersonation, EndsAsItBegan)
{
    const UserToken user = own_token();
    for (const bool impersonating : {false, true}) {
        if (impersonating) {
            ASSERT_EQ(user.impersonate(), Error::Success);
        }
        {
            Impersonation scope(user);
            EXPECT_EQ(scope.result(), Error::Success);
            EXPECT_TRUE(thread_impersonates());
            EXPECT_EQ(scope.end(), Error::Success);
            EXPECT_EQ(thread_impersonates(), impersonating);
        }
        EXPECT_EQ(Impersonation(UserToken()).result(), Error::NotConnected);
        EXPECT_EQ(thread_impersonates(), impersonating);
    }
    UserToken::revert();
}

TEST(Impersonation, NeverTurnsAnAnonymousClientIntoTheService)
{
    const UserToken user = own_token();
    impersonate_at(SecurityAnonymous); // such a token cannot be opened, so it could not be put back
    {
        const Impersonation scope(user);
        EXPECT_TRUE(scope.refused());
    }
    HANDLE token = nullptr;
    EXPECT_FALSE(OpenThreadToken(GetCurrentThread(), TOKEN_QUERY, TRUE, &token));
    EXPECT_EQ(GetLastError(), DWORD(ERROR_CANT_OPEN_ANONYMOUS));
    UserToken::revert();
}

TEST(Impersonation, RefusesAClientThatOnlyShowsItsName)
{
    impersonate_at(SecurityIdentification);
    const UserToken client = own_token();
    UserToken::revert();
    EXPECT_TRUE(Impersonation(client).refused());
    EXPECT_FALSE(thread_impersonates());
}

TEST(UserScript, RunsAsTheUserOrNotAtAll)
{
    const TemporaryFolder folder;
    const std::wstring mark = folder / L"mark";
    const UserToken token = own_token();
    const std::wstring line = L"echo done>" + mark;

    EXPECT_EQ(run_user_script(line, ScriptWait::ToTheEnd, 0, UserToken()), Error::NotConnected);
    EXPECT_FALSE(std::filesystem::exists(mark));
    EXPECT_EQ(run_user_script(line, ScriptWait::ToTheEnd, 0, token), Error::Success);
    EXPECT_TRUE(std::filesystem::exists(mark));

    EXPECT_EQ(run_user_script(L"", ScriptWait::ToTheEnd, 0, token), Error::Success);
    EXPECT_EQ(run_user_script(L"exit 3", ScriptWait::WithTimeOut, 30000, token), Error::InputOutput);
    EXPECT_EQ(run_user_script(std::wstring(31985, L'x'), ScriptWait::ToTheEnd, 0, token), Error::InvalidArgument);
    EXPECT_EQ(run_user_script(L"ping -n 3 127.0.0.1", ScriptWait::Not, 0, token), Error::InputOutput); // still running
    const ScopedHandle enough(CreateEventW(nullptr, TRUE, TRUE, nullptr));
    EXPECT_EQ(run_user_script(L"ping -n 3 127.0.0.1", ScriptWait::ToTheEnd, 0, token, enough.get()), Error::InputOutput);
}

TEST_F(Sessions, WithoutATerminalServiceThereAreNone)
{
    show("1 user");
    SessionList sessions;
    EXPECT_EQ(sessions.enumerate(), Error::Success);
    show("unreachable");
    EXPECT_EQ(sessions.enumerate(), Error::NotFound);
    uint32_t id = 0;
    EXPECT_EQ(sessions.session_id(0, id), Error::NotFound);
}

TEST_F(Sessions, AreFoundByTheirUser)
{
    show("3 empty\n5 user CORP\\bob\n7 user\n");
    SessionList sessions;
    ASSERT_EQ(sessions.enumerate(), Error::Success);
    uint32_t id = 0;
    EXPECT_EQ(sessions.session_id(1, id), Error::Success);
    EXPECT_EQ(id, 5u);
    EXPECT_EQ(sessions.session_id(3, id), Error::NotFound);
    EXPECT_EQ(sessions.find_user_session(L"corp", L"Bob", id), Error::Success);
    EXPECT_EQ(id, 5u);
    EXPECT_EQ(sessions.find_user_session(L"corp", L"alice", id), Error::NotFound);
    EXPECT_EQ(TerminalSession(3).exists(), Error::Success);
    EXPECT_EQ(TerminalSession(4).exists(), Error::Failure);

    UserToken token;
    EXPECT_EQ(token.open_session(3), Error::Failure);
    EXPECT_FALSE(token);
    EXPECT_EQ(token.open_session(7), Error::Success);
    EXPECT_EQ(token.impersonate(), Error::Success);
    UserToken::revert();
}

TEST_F(Sessions, EveryUserLearnsOfADriveLetter)
{
    const std::filesystem::path log = beside_program(L"mountcli.txt");
    std::filesystem::remove(log);
    show("1 user\n2 empty\n3 user\n");
    EXPECT_EQ(broadcast_drive_change(DBT_DEVICEARRIVAL, 'e'), Error::InvalidArgument);
    EXPECT_EQ(broadcast_drive_change(0x8001, 'E'), Error::InvalidArgument);
    EXPECT_EQ(broadcast_drive_change(DBT_DEVICEREMOVECOMPLETE, 'E'), Error::Success);
    for (int i = 0; i < 3000 && lines(read_file(log)) < 2; ++i)
        Sleep(20);
    const std::string line = '"' + beside_program(L"mountcli.exe").string() + "\" remove E\n";
    EXPECT_EQ(read_file(log), line + line);
    // The program that wrote last may still hold the file.
    std::error_code error;
    for (int i = 0; i < 500 && (std::filesystem::remove(log, error), error); ++i)
        Sleep(20);
    EXPECT_FALSE(error);

    show("2 empty");
    EXPECT_EQ(broadcast_drive_change(DBT_DEVICEARRIVAL, 'E'), Error::Success);
}
