// ServiceProgram.h
// What the program of a service does when it is started: installs or removes the service for the
// switches -install and -remove, else runs it for the service manager.
#pragma once

#include "service/core/Service.h"

#include <functional>
#include <memory>

using ServiceFactory = std::function<std::unique_ptr<Service>(const std::wstring& name)>;

// Answers the exit code, and tells on the console what it did to the list of services. Everything after -install
// becomes the service's own command line.
int run_service_program(const std::wstring& command_line, const std::wstring& name, const std::wstring& display_name,
                        ServiceFactory factory);
