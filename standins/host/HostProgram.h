// HostProgram.h
// The Linux below this Windows: its tools make and judge file systems.
#pragma once

#include <string>

// The host's name of a file or folder here, which need not exist.
std::string host_path(const std::wstring& path);

// Runs a line of the host's shell to its end and answers its exit code. `output` gets all that it said.
int run_on_host(const std::string& line, std::string* output = nullptr);
