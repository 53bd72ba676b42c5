// FileTime.h
// The system's file times: 100 ns steps since 1601 UTC.
#pragma once

#include <cstdint>
#include <string>
#include <windows.h>

uint64_t filetime_value(const FILETIME& time);

// "31.12.2024 23:59:59" in the current time zone; empty for a time that the system cannot convert.
std::string filetime_to_local_text(const FILETIME& time);
std::string filetime_to_local_text(uint64_t time);
