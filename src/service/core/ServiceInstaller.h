// ServiceInstaller.h
// Puts this program in place as a Windows service, and takes a service away.
#pragma once

#include <string>

// Replaces an installed service of that name, starts the new one and waits until it runs.
// `arguments` become the service's own command line. After a failed start it stays installed.
bool install_service(const std::wstring& name, const std::wstring& display_name, const std::wstring& arguments);

// Stops and deletes the service if there is one.
void remove_service(const std::wstring& name);
