// SmallDisk.h
// For tests of what happens on a full disk. The script with-small-disk gives the program a disk of 32 MiB.
#pragma once

#include <gtest/gtest.h>

#include <algorithm>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <string>

struct SmallDisk : testing::Test {
    void SetUp() override
    {
        const char* folder = std::getenv("SMALL_DISK");
        if (!folder)
            GTEST_SKIP() << "no small disk";
        disk = std::wstring(L"Z:") + std::filesystem::path(folder).wstring();
        std::replace(disk.begin(), disk.end(), L'/', L'\\');
    }

    void fill(uintmax_t left = 0)
    {
        const std::filesystem::path path = disk + L"\\filling";
        for (const size_t piece : {size_t(65536), size_t(1)}) {
            std::ofstream file(path, std::ios::binary | std::ios::app);
            while (file.write(std::string(piece, 'x').c_str(), piece) && file.flush()) {}
        }
        if (left > 0)
            std::filesystem::resize_file(path, std::filesystem::file_size(path) - left);
    }
    void make_room() { std::filesystem::remove(disk + L"\\filling"); }

    std::wstring disk; // its folder
};
