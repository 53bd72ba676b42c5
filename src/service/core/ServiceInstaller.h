// ServiceInstaller.h
// Puts this program in place as a Windows service, and takes a service away. Both answer the system's error, 0 for
// success, ERROR_ACCESS_DENIED without an administrator's rights, ERROR_SERVICE_REQUEST_TIMEOUT for an installed service
// that does not stop.
#pragma once

#include <cstdint>
#include <string>

// Changes an installed service of that name or makes a new one, starts it and waits until it runs. `arguments` become the
// service's own command line. After a failed start, ERROR_SERVICE_NOT_ACTIVE, it stays installed.
uint32_t install_service(const std::wstring& name, const std::wstring& display_name, const std::wstring& arguments);

// Stops and deletes the service. ERROR_SERVICE_DOES_NOT_EXIST when there is none.
uint32_t remove_service(const std::wstring& name);
