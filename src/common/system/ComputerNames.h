// ComputerNames.h
// What the system calls this computer and its user. Failure when it cannot tell.
#pragma once

#include "common/results/ErrorCode.h"

#include <string>

ErrorCode computer_dns_name(std::wstring& name); // fully qualified
ErrorCode computer_dns_domain(std::string& domain); // Failure outside any domain too
ErrorCode current_user_display_name(std::string& name);
