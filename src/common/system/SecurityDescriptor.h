// SecurityDescriptor.h
// Who owns something of the system's and what others may do with it, written as SDDL text.
#pragma once

#include "common/memory/LocalMemory.h"

#include <string>

// The system's own form; null for a text that it does not understand.
LocalMemory<> make_security_descriptor(const std::wstring& sddl);
