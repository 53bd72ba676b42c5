// DriverFile.h
// Where Windows looks for its drivers.
#pragma once

#include <filesystem>
#include <string>
#include <windows.h>

// Copies the driver that lies beside this program there, and answers its new path.
inline std::filesystem::path put_driver_in_place(const std::wstring& name)
{
    wchar_t program[MAX_PATH] = L"", system[MAX_PATH] = L"";
    GetModuleFileNameW(nullptr, program, MAX_PATH);
    GetSystemDirectoryW(system, MAX_PATH);
    const auto driver = std::filesystem::path(system) / L"drivers" / name;
    std::filesystem::copy_file(std::filesystem::path(program).replace_filename(name), driver,
                               std::filesystem::copy_options::overwrite_existing);
    return driver;
}
