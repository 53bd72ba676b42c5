// Companions.h
// The programs that do what the menu offers. They lie beside the DLL, and some of them are sold apart.
#pragma once

#include <string>

struct Companions {
    Companions();

    std::wstring skiff; // crypto archives
    std::wstring objshell; // containers and wiping
    std::wstring docsigner; // signatures
    std::wstring container_plugin; // only its presence counts
};
