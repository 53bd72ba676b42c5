// DirectoryServer.h
// The directory server that the script with-directory runs beside the program, as that of the computer's
// own domain. What only a real domain can do is done more simply: the user logs in with a password,
// and the forest is the domain.
#pragma once

#include <gtest/gtest.h>

#include <string>

class DirectoryServer : public testing::Test {
protected:
    static constexpr const wchar_t* password = L"secret";

    void SetUp() override; // waits for the server
    ~DirectoryServer() override;

    static void signal(const char* name); // "SIGSTOP", "SIGCONT", "SIGKILL"; a killed server comes back

    std::wstring host; // "localhost:1234"
    std::wstring root; // its distinguished name
    std::wstring reader; // who may log in
};
