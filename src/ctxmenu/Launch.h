// Launch.h
// Starts a program for what is selected and doesn't wait for it. A start that fails is told in a message.
#pragma once

#include <string>
#include <vector>

using Paths = std::vector<std::wstring>;

// As one argument of a command line, whatever it ends with.
std::wstring quoted(const std::wstring& path);

// One that is too long is refused with the system's own code.
void launch(const std::wstring& command_line);

// Without paths nothing starts.
void launch_with_selection(const std::wstring& program, const std::wstring& options, const Paths& paths);

// The same for a program that takes "-" for "read the paths from the standard input": there they are UTF-16, each
// with a NUL at its end. So it can be given any number of them.
void launch_with_any_number(const std::wstring& program, const std::wstring& options, const Paths& paths);
