#include "common/streams/StreamBuffer.h"
#include "protocol/records/ActionInfo.h"
#include "protocol/records/DeviceList.h"
#include "protocol/records/KeyRecords.h"
#include "protocol/records/RedButtonSettings.h"
#include "protocol/records/RemoteFiles.h"
#include "tests/protocol/Wire.h"

#include <gtest/gtest.h>

namespace {

template <class Record> std::string written(const Record& record)
{
    StreamBuffer buffer;
    FormatStream stream(&buffer);
    write_value(stream, record);
    return wire_text(buffer.bytes());
}

template <class Record> ErrorCode read_from(const std::string& wire, Record& record)
{
    StreamBuffer buffer(wire_bytes(wire));
    FormatStream stream(&buffer);
    try {
        read_value(stream, record);
        return Error::Success;
    } catch (const ErrorCodeException& error) {
        return error.code();
    }
}

DeviceEntry device(const wchar_t* instance_id, const wchar_t* value = L"")
{
    return {1, instance_id, value, L"extra", 512};
}

}

TEST(ActionData, GivesTheRecordOutOnlyUnderItsOwnCode)
{
    ActionData data;
    FileSystemEntry entry{L"name", true};
    EXPECT_EQ(data.read_object(0, entry), Error::NotFound);
    ASSERT_EQ(data.write_object(3, FileSystemEntry{L"other", false}), Error::Success);
    EXPECT_EQ(data.read_object(1, entry), Error::UnsupportedFormat);
    EXPECT_EQ(entry.name, L"name");
    EXPECT_EQ(data.read_object(3, entry), Error::Success);
    EXPECT_EQ(entry.name, L"other");
}

TEST(KeyRecords, RefuseValuesThatNobodyKnows)
{
    const std::string time = "0000000000000001 0000";
    ComputerInfo computer;
    EXPECT_EQ(read_from("00000001 'c' 01 00000002" + time, computer), Error::Success);
    EXPECT_EQ(read_from("00000001 'c' 02 00000002" + time, computer), Error::InvalidArgument);

    const std::string head = "00000001 'u' 00000001 'd' 01 00112233445566778899AABBCCDDEEFF" + time + "0005 00000000";
    for (const char* algorithm : {"0001", "0008"}) {
        KeysListItem item;
        EXPECT_EQ(read_from(head + algorithm, item), Error::Success) << algorithm;
        EXPECT_EQ(written(item), wire_text(wire_bytes(head + algorithm)));
    }
    KeysListItem item;
    EXPECT_EQ(read_from(head + "0000", item), Error::InvalidArgument);
    EXPECT_EQ(read_from(head + "0009", item), Error::InvalidArgument);

    ProtectKeymatInfo keymat;
    EXPECT_EQ(read_from("0001 0001 'a' 0003 'key'", keymat), Error::Success);
    EXPECT_EQ(written(keymat), wire_text(wire_bytes("0001 0001 'a' 0003 'key'")));
}

TEST(RedButtonSettings, KeepTheirFormAndWhatTheyHeldBeforeAFailure)
{
    const std::string cleared = "01 00 01 01 00 00000000 01 00 01 00 01 00 00000000 01 01 00 00 01 00 00000000";
    EXPECT_EQ(written(RedButtonSettings()), wire_text(wire_bytes(cleared)));

    RedButtonSettings settings;
    settings.enabled = true;
    settings.actions.files.paths = {L"1", L"2", L"3"};
    const RedButtonSettings before = settings;
    EXPECT_EQ(settings.from_bytes({}), Error::MalformedData);
    EXPECT_EQ(settings.from_bytes({2, 0}), Error::UnsupportedVersion);
    EXPECT_EQ(settings, before);

    // The version of the files part is wrong: what stands before it is taken over.
    EXPECT_EQ(settings.from_bytes(wire_bytes("01 7F 01 01 03 00000001 't' 01 81 01 82 00")),
              Error::UnsupportedVersion);
    EXPECT_FALSE(settings.enabled);
    EXPECT_EQ(settings.actions.text_item.text, L"t");
    EXPECT_EQ(settings.actions.crypto_objects.options, RedButtonCryptoObjectsConfig::CloseAll);
    EXPECT_EQ(settings.actions.computer.options, RedButtonComputerConfig::Reboot);
    EXPECT_EQ(settings.actions.files, before.actions.files);

    EXPECT_EQ(settings.from_bytes(wire_bytes(cleared)), Error::Success);
    EXPECT_EQ(settings, RedButtonSettings());
}

TEST(DeviceList, HoldsEachIdentifierOnce)
{
    DeviceList list;
    EXPECT_FALSE(list.contains(L"a"));
    EXPECT_TRUE(list.remove(L"a"));
    EXPECT_FALSE(list.update(device(L"a")));

    EXPECT_TRUE(list.add_unique(device(L"a", L"first")));
    EXPECT_TRUE(list.add_unique(device(L"a", L"second")));
    EXPECT_TRUE(list.add_unique(device(L"A")));
    ASSERT_EQ(list.size(), 2u);
    EXPECT_EQ(list.begin()->value, L"first");

    EXPECT_TRUE(list.update({9, L"a", L"new", L"other", 9}));
    EXPECT_EQ(*list.begin(), device(L"a", L"new"));

    list.merge(list);
    EXPECT_EQ(list.size(), 2u);
    list.remove(L"a");
    EXPECT_FALSE(list.contains(L"a"));
    EXPECT_TRUE(list.contains(L"A"));
}

TEST(DeviceList, MergesWhatItLacks)
{
    DeviceList other;
    for (const wchar_t* id : {L"", L"x", L"y"})
        other.add_unique(device(id));
    DeviceList list;
    list.add_unique(device(L"y", L"kept"));
    list.merge(other);
    ASSERT_EQ(list.size(), 2u);
    EXPECT_EQ(list.begin()->value, L"kept");
    EXPECT_TRUE(list.contains(L"x"));
}
