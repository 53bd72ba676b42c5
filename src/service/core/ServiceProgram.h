// ServiceProgram.h
// What the program of a service does when it is started: installs or removes the service for the
// switches -install and -remove, else runs it for the service manager.
#pragma once

#include "service/core/ServiceTable.h"

// Answers the exit code. Everything after -install becomes the service's own command line.
int run_service_program(const std::wstring& command_line, const std::wstring& name, const std::wstring& display_name,
                        ServiceTable::Factory factory);
