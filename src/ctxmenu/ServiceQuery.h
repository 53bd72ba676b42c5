// ServiceQuery.h
// What the menu asks the service. Explorer waits meanwhile, so no question takes longer than a few seconds, whatever
// the service does.
#pragma once

#include <optional>
#include <string>

// Whether the container is open; nothing without an answer, or when the file is no container.
std::optional<bool> query_container_file(const std::wstring& path);

// The file of the container that is open under a drive letter.
std::optional<std::wstring> container_of_drive(wchar_t letter);
