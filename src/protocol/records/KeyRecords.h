// KeyRecords.h
// Records about keys and computers that travel outside the messages of the pipe.
#pragma once

#include "common/users/UserIdentity.h"
#include "common/values/DateTime.h"
#include "common/values/Guid.h"
#include "protocol/records/KeyBytes.h"
#include "protocol/records/RecordFields.h"

struct ProtectKeymatInfo {
    std::vector<std::string> texts;
    KeyMaterial key;

    static constexpr auto fields = std::tuple(&ProtectKeymatInfo::texts, &ProtectKeymatInfo::key);
};

struct ComputerInfo {
    std::wstring name;
    uint8_t state = 0; // 0 or 1
    uint32_t value = 0;
    DateTime time;

    static constexpr auto fields =
        std::tuple(&ComputerInfo::name, &ComputerInfo::state, &ComputerInfo::value, &ComputerInfo::time);
    void validate() const;
};

struct KeysListItem {
    UserIdentity user;
    Guid object;
    DateTime time;
    uint16_t value = 0;
    std::wstring text;
    uint16_t encryption_algorithm = 0; // 1 to 8

    static constexpr auto fields =
        std::tuple(&KeysListItem::user, &KeysListItem::object, &KeysListItem::time, &KeysListItem::value,
                   &KeysListItem::text, &KeysListItem::encryption_algorithm);
    void validate() const;
};
