// wtsapi32.cpp
// Plays the terminal service, because Wine shows no sessions. It reads "sessions.txt" beside itself
// at every call, a line for each session:
//     1 user                  the user of this process is logged on
//     2 empty                 nobody is logged on
//     3 user DOMAIN\name      the session tells this name; the token is still this process's
//     unreachable             every call fails as without a terminal service
// Without the file there is session 1 with a user. Lists of processes come from the real library.
#include <windows.h>
#include <wtsapi32.h>

#include <fstream>
#include <sstream>
#include <string>
#include <vector>

namespace {

struct Session {
    DWORD id;
    bool has_user;
    std::string domain;
    std::string user;
};

// From the process heap, as the real library does, so that WTSFreeMemory serves both.
template <typename Type> Type* allocate(size_t bytes)
{
    return static_cast<Type*>(HeapAlloc(GetProcessHeap(), HEAP_ZERO_MEMORY, bytes));
}

template <typename Function> Function* real_function(const char* name)
{
    wchar_t folder[MAX_PATH + 1] = L"";
    GetSystemDirectoryW(folder, MAX_PATH);
    static const HMODULE library = LoadLibraryW((std::wstring(folder) + L"\\wtsapi32.dll").c_str());
    return reinterpret_cast<Function*>(reinterpret_cast<void*>(GetProcAddress(library, name)));
}

std::string own_account()
{
    char name[257] = "", computer[MAX_COMPUTERNAME_LENGTH + 1] = "";
    DWORD name_size = sizeof name, computer_size = sizeof computer;
    GetUserNameA(name, &name_size);
    GetComputerNameA(computer, &computer_size);
    return std::string(computer) + '\\' + name;
}

std::wstring file_path()
{
    HMODULE self = nullptr;
    GetModuleHandleExW(GET_MODULE_HANDLE_EX_FLAG_FROM_ADDRESS | GET_MODULE_HANDLE_EX_FLAG_UNCHANGED_REFCOUNT,
                       reinterpret_cast<const wchar_t*>(&file_path), &self);
    wchar_t path[MAX_PATH + 1] = L"";
    GetModuleFileNameW(self, path, MAX_PATH);
    const std::wstring library = path;
    return library.substr(0, library.rfind(L'\\') + 1) + L"sessions.txt";
}

// False when the terminal service cannot be reached.
bool read_sessions(std::vector<Session>& sessions)
{
    std::ifstream file(file_path().c_str());
    std::istringstream standard("1 user");
    std::istream& lines = file ? static_cast<std::istream&>(file) : standard;
    for (std::string line; std::getline(lines, line);) {
        std::istringstream words(line);
        DWORD id;
        std::string state, account;
        if (line.rfind("unreachable", 0) == 0) {
            SetLastError(RPC_S_INVALID_BINDING);
            return false;
        }
        if (!(words >> id >> state))
            continue;
        words >> std::ws;
        if (!std::getline(words, account) || account.empty())
            account = own_account();
        if (account.back() == '\r')
            account.pop_back();
        const size_t separator = account.find('\\');
        const bool has_user = state == "user";
        sessions.push_back({id, has_user, has_user ? account.substr(0, separator) : "",
                            has_user ? account.substr(separator + 1) : ""});
    }
    return true;
}

bool find_session(DWORD id, Session& found)
{
    std::vector<Session> sessions;
    if (!read_sessions(sessions))
        return false;
    for (const Session& session : sessions) {
        if (session.id == id) {
            found = session;
            return true;
        }
    }
    SetLastError(ERROR_FILE_NOT_FOUND);
    return false;
}

template <typename Info, typename Character>
BOOL enumerate(Character* station, Info** list, DWORD* count)
{
    std::vector<Session> sessions;
    if (!read_sessions(sessions))
        return FALSE;
    *count = static_cast<DWORD>(sessions.size());
    *list = allocate<Info>((sessions.size() + 1) * sizeof(Info));
    for (size_t i = 0; i < sessions.size(); ++i)
        (*list)[i] = {sessions[i].id, station, sessions[i].has_user ? WTSActive : WTSConnected};
    return TRUE;
}

template <typename Character>
BOOL query(DWORD id, WTS_INFO_CLASS what, Character** answer, DWORD* size)
{
    Session session;
    if (!find_session(id, session))
        return FALSE;
    if (what == WTSConnectState) {
        auto* state = allocate<WTS_CONNECTSTATE_CLASS>(sizeof(WTS_CONNECTSTATE_CLASS));
        *state = session.has_user ? WTSActive : WTSConnected;
        *answer = reinterpret_cast<Character*>(state);
        *size = sizeof *state;
        return TRUE;
    }
    if (what != WTSUserName && what != WTSDomainName) {
        SetLastError(ERROR_NOT_SUPPORTED);
        return FALSE;
    }
    const std::string& text = what == WTSUserName ? session.user : session.domain;
    *size = static_cast<DWORD>((text.size() + 1) * sizeof(Character));
    *answer = allocate<Character>(*size);
    for (size_t i = 0; i < text.size(); ++i)
        (*answer)[i] = static_cast<unsigned char>(text[i]);
    return TRUE;
}

}

BOOL WINAPI WTSEnumerateSessionsA(HANDLE, DWORD, DWORD, PWTS_SESSION_INFOA* list, DWORD* count)
{
    static char station[] = "Console";
    return enumerate(station, list, count);
}

BOOL WINAPI WTSEnumerateSessionsW(HANDLE, DWORD, DWORD, PWTS_SESSION_INFOW* list, DWORD* count)
{
    static wchar_t station[] = L"Console";
    return enumerate(station, list, count);
}

BOOL WINAPI WTSQuerySessionInformationA(HANDLE, DWORD id, WTS_INFO_CLASS what, LPSTR* answer, DWORD* size)
{
    return query(id, what, answer, size);
}

BOOL WINAPI WTSQuerySessionInformationW(HANDLE, DWORD id, WTS_INFO_CLASS what, LPWSTR* answer, DWORD* size)
{
    return query(id, what, answer, size);
}

BOOL WINAPI WTSQueryUserToken(ULONG id, PHANDLE token)
{
    Session session;
    if (!find_session(id, session))
        return FALSE;
    if (!session.has_user) {
        SetLastError(ERROR_NO_TOKEN);
        return FALSE;
    }
    HANDLE own = nullptr;
    if (!OpenProcessToken(GetCurrentProcess(), TOKEN_ALL_ACCESS, &own))
        return FALSE;
    const BOOL done = DuplicateTokenEx(own, MAXIMUM_ALLOWED, nullptr, SecurityImpersonation, TokenPrimary, token);
    CloseHandle(own);
    return done;
}

void WINAPI WTSFreeMemory(PVOID memory)
{
    if (memory)
        HeapFree(GetProcessHeap(), 0, memory);
}

BOOL WINAPI WTSEnumerateProcessesA(HANDLE server, DWORD reserved, DWORD version, PWTS_PROCESS_INFOA* list, DWORD* count)
{
    const auto enumerate = real_function<decltype(WTSEnumerateProcessesA)>("WTSEnumerateProcessesA");
    return enumerate && enumerate(server, reserved, version, list, count);
}

BOOL WINAPI WTSEnumerateProcessesW(HANDLE server, DWORD reserved, DWORD version, PWTS_PROCESS_INFOW* list, DWORD* count)
{
    const auto enumerate = real_function<decltype(WTSEnumerateProcessesW)>("WTSEnumerateProcessesW");
    return enumerate && enumerate(server, reserved, version, list, count);
}
