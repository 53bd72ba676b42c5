// RedButtonSettings.h
// What the emergency button closes, destroys and switches off, and what sets it off.
// Every part travels behind a version byte of its own.
#pragma once

#include "protocol/records/RecordFields.h"

// Writes 1; any other version is refused with UnsupportedVersion.
struct RedButtonVersion {
    template <class Record> void write(FormatStream& stream, const Record&) const { stream.write_u8(1); }
    template <class Record> void read(FormatStream& stream, Record&) const { check(stream.read_u8()); }

private:
    static void check(uint8_t version);
};

// One byte: bit 7 is `enabled`, the others are kept as they are.
template <class Record> struct RedButtonOptionByte {
    bool Record::*enabled;
    uint8_t Record::*options;

    void write(FormatStream& stream, const Record& record) const
    {
        stream.write_u8((record.*options & 0x7F) | (record.*enabled ? 0x80 : 0));
    }
    void read(FormatStream& stream, Record& record) const
    {
        const uint8_t byte = stream.read_u8();
        record.*enabled = byte & 0x80;
        record.*options = byte & 0x7F;
    }
};

struct RedButtonPart {
    bool enabled = false;
    uint8_t options = 0;

    bool operator==(const RedButtonPart&) const = default;
    static constexpr auto head =
        std::tuple(RedButtonVersion(), RedButtonOptionByte(&RedButtonPart::enabled, &RedButtonPart::options));
};

struct RedButtonTextItem : RedButtonPart { // kept and sent, but without effect
    std::wstring text;

    bool operator==(const RedButtonTextItem&) const = default;
    static constexpr auto fields = std::tuple_cat(head, std::tuple(&RedButtonTextItem::text));
};

struct RedButtonCryptoObjectsConfig : RedButtonPart {
    enum Options : uint8_t { CloseAll = 1, DestroyAll = 2 };

    bool operator==(const RedButtonCryptoObjectsConfig&) const = default;
    static constexpr auto fields = head;
};

struct RedButtonFilesConfig : RedButtonPart {
    std::vector<std::wstring> paths; // full paths of files and folders to destroy

    bool operator==(const RedButtonFilesConfig&) const = default;
    static constexpr auto fields =
        std::tuple_cat(head, std::tuple(counted_by<uint32_t>(&RedButtonFilesConfig::paths)));
};

struct RedButtonComputerConfig : RedButtonPart {
    enum Options : uint8_t { PowerOff = 1, Reboot = 2 };

    bool operator==(const RedButtonComputerConfig&) const = default;
    static constexpr auto fields = head;
};

struct RedButtonActionsConfig {
    RedButtonTextItem text_item;
    RedButtonCryptoObjectsConfig crypto_objects;
    RedButtonFilesConfig files;
    RedButtonComputerConfig computer;

    bool operator==(const RedButtonActionsConfig&) const = default;
    static constexpr auto fields =
        std::tuple(RedButtonVersion(), &RedButtonActionsConfig::text_item, &RedButtonActionsConfig::crypto_objects,
                   &RedButtonActionsConfig::computer, &RedButtonActionsConfig::files);
};

struct RedButtonHotKey {
    enum Modifiers : uint8_t { Alt = 1, Ctrl = 2, Shift = 4, Win = 8 }; // as RegisterHotKey takes them

    bool enabled = false;
    uint8_t modifiers = 0;
    uint8_t key = 0; // virtual-key code

    bool operator==(const RedButtonHotKey&) const = default;
    static constexpr auto fields =
        std::tuple(RedButtonVersion(), RedButtonOptionByte(&RedButtonHotKey::enabled, &RedButtonHotKey::modifiers),
                   &RedButtonHotKey::key);
};

// The button is set off instead of an object being opened when this password is typed.
struct RedButtonWrongPassword : RedButtonPart {
    std::vector<uint8_t> digest; // GOST R 34.11-94 of the password; empty when there is none

    bool operator==(const RedButtonWrongPassword&) const = default;
    static constexpr auto fields = std::tuple_cat(head, std::tuple(&RedButtonWrongPassword::digest));
};

struct RedButtonTriggersConfig {
    RedButtonHotKey hot_key;
    RedButtonWrongPassword wrong_password;

    bool operator==(const RedButtonTriggersConfig&) const = default;
    static constexpr auto fields = std::tuple(RedButtonVersion(), &RedButtonTriggersConfig::hot_key,
                                              &RedButtonTriggersConfig::wrong_password);
};

struct RedButtonSettings {
    bool enabled = false; // without it nothing else counts
    RedButtonActionsConfig actions;
    RedButtonTriggersConfig triggers;

    bool operator==(const RedButtonSettings&) const = default;
    void clear() { *this = {}; }

    void write(FormatStream& stream) const;

    // UnsupportedVersion, or what the stream raised. The fields read until then are kept; a record
    // of another version changes nothing.
    ErrorCode read(FormatStream& stream);
    ErrorCode from_bytes(const std::vector<uint8_t>& dump);
};
