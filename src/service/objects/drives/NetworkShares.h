// NetworkShares.h
// The network shares on a mounted object's drive: kept with the object while it is closed, made again at the
// next mount, on whatever letter it gets then.
#pragma once

#include "common/results/ErrorCode.h"

#include <cstdint>
#include <string>
#include <vector>

struct ShareInfo {
    std::wstring netname;
    std::wstring remark;
    std::wstring path; // begins with the drive letter and a colon
    uint32_t max_uses = 0; // connections; all bits set: no limit
    uint32_t permissions = 0;
    std::wstring password; // empty: none
    std::wstring security_descriptor; // SDDL text

    bool operator==(const ShareInfo&) const = default;
};

// Makes the shares on this computer. Answers those that it could not make: the name is taken, say.
std::vector<ShareInfo> add_shares(const std::vector<ShareInfo>& shares);
void delete_shares(const std::vector<ShareInfo>& shares);

// The shares of folders on the drive, whose letter is compared with its case.
ErrorCode list_drive_shares(char letter, std::vector<ShareInfo>& shares);
ErrorCode remove_drive_shares(char letter);
