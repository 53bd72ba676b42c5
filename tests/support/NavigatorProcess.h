// NavigatorProcess.h
// The installed program, as its user and Windows see it from outside: its windows, the keyboard, what it costs.
#pragma once

#include "common/threads/ScopedHandle.h"

#include <filesystem>
#include <functional>
#include <string>
#include <vector>
#include <windows.h>

class NavigatorProcess {
public:
    static constexpr DWORD patience_ms = 60000;

    struct Costs {
        size_t memory = 0; // bytes of its own
        size_t handles = 0;
    };

    explicit NavigatorProcess(const std::filesystem::path& program, const std::wstring& arguments = {});
    ~NavigatorProcess(); // ends it, however it is
    NavigatorProcess(const NavigatorProcess&) = delete;
    NavigatorProcess& operator=(const NavigatorProcess&) = delete;

    bool is_running() const;
    DWORD exit_code() const; // waits for the end
    std::string output() const; // all of it; waits for the end
    Costs costs() const;

    HWND main_window() const; // hidden or not; null while there is none
    bool is_shown() const;
    bool has_keyboard() const; // the main window has it
    std::vector<std::wstring> titles() const; // of the windows on the screen
    size_t count(const std::wstring& title_part) const;

    void press(std::initializer_list<WORD> keys) const; // one after the other, to whatever window has the keyboard
    void press_with(WORD held, WORD key) const; // VK_CONTROL and C, for example
    void close_window(const std::wstring& title_part) const; // by its close button

    static bool comes_true(const std::function<bool()>& condition, DWORD milliseconds = patience_ms);

private:
    std::vector<HWND> windows() const;

    ScopedHandle m_process;
    ScopedHandle m_output;
    DWORD m_id = 0;
};
