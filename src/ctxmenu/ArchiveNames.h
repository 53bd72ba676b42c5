// ArchiveNames.h
// Crypto archives: how the product's edition calls them, and what a new one is named after.
#pragma once

#include "ctxmenu/Selection.h"

struct ArchiveKind {
    const wchar_t* options; // of the program that makes it
    const wchar_t* extension;
};

bool is_archive(const Selection& selection);
ArchiveKind configured_archive_kind();

// Beside what goes into it. `paths` has at least one.
std::wstring archive_target(const std::vector<std::wstring>& paths, const std::wstring& extension);
