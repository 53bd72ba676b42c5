// WipeAlgorithmNames.h
// The texts of wiping: the names of the algorithms and the messages about its failures.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

enum class WipeText : uint32_t {
    GOST = 1, // 1 to 3 are the algorithms' own numbers
    DoD = 2,
    NAVSO = 3,
    Cancelled = 4,
    NoRights = 5,
    InUse = 6,
    WriteProtected = 7,
    NotFound = 8,
    InputOutput = 9,
    DeleteFailed = 10,
};

// `language` is one of Qt's codes. The empty text for an unknown id.
const wchar_t* wipe_text(WipeText id, uint32_t language);

struct WipeAlgorithmEntry {
    uint32_t id;
    std::wstring name;
};

// Every algorithm, in the order in which users see them.
std::vector<WipeAlgorithmEntry> wipe_algorithm_list(uint32_t language);
