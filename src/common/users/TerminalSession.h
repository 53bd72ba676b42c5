// TerminalSession.h
// The sessions in which users are logged on to this computer.
#pragma once

#include "common/results/ErrorCode.h"
#include "common/threads/ScopedHandle.h"

#include <cstdint>
#include <string>
#include <vector>

class TerminalSession {
public:
    explicit TerminalSession(uint32_t id = 0) : m_id(id) {}

    uint32_t id() const { return m_id; }
    ErrorCode query_user_token(ScopedHandle& token) const;
    ErrorCode exists() const;
    ErrorCode user_name(std::wstring& name) const;
    ErrorCode domain_name(std::wstring& name) const;
    bool belongs_to(const std::wstring& domain, const std::wstring& name) const; // without case

private:
    uint32_t m_id;
};

class SessionList {
public:
    // NotFound when the terminal service cannot be reached. The list is empty after a failure.
    ErrorCode enumerate();
    void free() { m_sessions.clear(); }

    ErrorCode session_id(size_t index, uint32_t& id) const; // NotFound past the end
    ErrorCode find_user_session(const std::wstring& domain, const std::wstring& name, uint32_t& id) const;

    std::vector<TerminalSession>::const_iterator begin() const { return m_sessions.begin(); }
    std::vector<TerminalSession>::const_iterator end() const { return m_sessions.end(); }

private:
    std::vector<TerminalSession> m_sessions;
};

// The session at the computer's own screen; NotFound when there is none.
ErrorCode active_console_session_id(uint32_t& id);
