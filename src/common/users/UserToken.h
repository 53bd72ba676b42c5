// UserToken.h
// Owns a Windows access token, with which a thread acts and programs start as its user.
// A copy is a token of its own, never a shared handle. Impersonation belongs to a thread:
// whoever impersonates reverts before the thread goes back to shared work.
#pragma once

#include "common/results/ErrorCode.h"
#include "common/threads/ScopedHandle.h"

#include <cstdint>
#include <string>

// The token of the user whom the calling thread acts as. Empty, with Success, when it acts for nobody.
ErrorCode open_thread_token(ScopedHandle& token);

class UserToken {
public:
    UserToken() = default;
    // Both raise std::runtime_error when there is no token to copy or the system refuses.
    UserToken(const UserToken& other);
    UserToken& operator=(const UserToken& other);
    UserToken(UserToken&& other) noexcept = default;
    UserToken& operator=(UserToken&& other) noexcept = default;

    // A failure leaves the holder empty.
    ErrorCode open_session(uint32_t session_id); // the user of a terminal session
    ErrorCode open_current();                    // of the calling thread, else of the process
    void close() { m_token.close(); }

    // NotConnected without a token.
    ErrorCode impersonate() const;
    // Ends ANY impersonation of the calling thread, also one that its caller began.
    static ErrorCode revert();

    // Starts a program and doesn't wait for it. The command line begins with its full path in quotes.
    ErrorCode create_process(const std::wstring& command_line) const;
    // The same with the program's path apart (null: in the command line) and creation flags of the system.
    ErrorCode create_process(const wchar_t* program, const std::wstring& command_line, uint32_t flags,
                             ScopedHandle& process) const;

    // Also before Windows has asked for a confirmation.
    bool is_administrator() const;
    // With the rights after the confirmation. The same for everybody else.
    UserToken confirmed() const;

    ScopedHandle::Handle handle() const { return m_token.get(); }
    explicit operator bool() const { return static_cast<bool>(m_token); }

private:
    ScopedHandle m_token;
};

// Sets the calling thread's impersonation aside, so that it works as the service, and puts it back.
class SavedThreadToken {
public:
    SavedThreadToken() = default;
    ~SavedThreadToken() { restore(); }
    SavedThreadToken(const SavedThreadToken&) = delete;
    SavedThreadToken& operator=(const SavedThreadToken&) = delete;

    // Failure when the thread impersonates nobody: then there is nothing to set aside.
    ErrorCode save();

    // After a failure the thread is still the service: no work for the user may follow.
    ErrorCode restore();

private:
    ScopedHandle m_token;
};
