#include "tests/protocol/MessageSamples.h"

#include "common/streams/StreamBuffer.h"
#include "crypto/certificates/CertStore.h"
#include "protocol/messages/CertificateMessages.h"
#include "protocol/messages/ContainerMessages.h"
#include "protocol/messages/DiskMessages.h"
#include "protocol/messages/LogMessages.h"
#include "protocol/messages/ObjectInfoMessages.h"
#include "protocol/messages/ProtectionMessages.h"
#include "protocol/messages/RedButtonMessages.h"
#include "protocol/messages/ServiceMessages.h"
#include "protocol/messages/SessionMessages.h"
#include "tests/protocol/Wire.h"

namespace {

// Self-signed, "CN=Test", serial number 0x0102.
const char certificate_file[] =
    "308201e830820151a00302010202020102300d06092a864886f70d01010b0500300f310d300b06035504030c045465737430"
    "1e170d3236313232353030303835395a170d3436313232303030303835395a300f310d300b06035504030c04546573743081"
    "9f300d06092a864886f70d010101050003818d0030818902818100ef9060b2938d6969404d924949eb0e9be56b376b8cacc7"
    "cd39d7f500eabc377b04cec14118fc51cb115b1c223269b6f40b0a3af1b60f49228ab7147b7c9d31e085eb152f995a9331bd"
    "ff159bfb38f3beb90574fa0a9f6a1e172c45cd388e910b5edad8723807a9c426210e8e7934265724c34d22e6ff43d2db4596"
    "18b42cef5f0203010001a3533051301d0603551d0e04160414656d1e772b390b5fb597bef025d6c2f5ecc083cf301f060355"
    "1d23041830168014656d1e772b390b5fb597bef025d6c2f5ecc083cf300f0603551d130101ff040530030101ff300d06092a"
    "864886f70d01010b0500038181000e6c17ea12bcb1337f9152a8d7b587c262fb5ef9829703028f0d5d22f1a13501e2e8a219"
    "16be3ad127d575b582bf34dcd39a7022251a6ef1a59f62aa2d67425b6b7c255eb03a230dfbc794e20054ae88a74c9fa1718f"
    "a2de510d8f728c4017d3be8c2c348f51ee38936202a61a113084e2b8747cc427f8a10ea66e0b73ba6dfa";

Cert test_certificate()
{
    const std::vector<uint8_t> encoded = wire_bytes(certificate_file);
    const PCCERT_CONTEXT context =
        CertCreateCertificateContext(X509_ASN_ENCODING, encoded.data(), static_cast<DWORD>(encoded.size()));
    Cert certificate;
    certificate.attach(context);
    CertFreeCertificateContext(context);
    return certificate;
}

// As one certificate travels: 16-bit length, PKCS#7 message.
std::string certificate_wire()
{
    const std::vector<uint8_t> message = cert_to_pkcs7(test_certificate());
    return wire_number(message.size(), 2) + wire_text(message);
}

std::string certificate_list_wire()
{
    StreamBuffer buffer;
    CertStore::save_as_pkcs7({test_certificate()}, buffer);
    return wire_text(buffer.bytes());
}

// Issuer "ab", serial number 0x0102, subject "c", validity, then what only the current form has.
const std::string old_entry = "00000002 'ab' 00000002 0201 00000001 'c' 00000005 00000006 00000007 00000008";
const std::string current_entry = old_entry + "01 00000002 'id'";

CertEntry cert_entry()
{
    CertEntry entry;
    StreamBuffer buffer(wire_bytes(current_entry));
    FormatStream stream(&buffer);
    entry.read(stream);
    return entry;
}

// One group of one certificate and the wrapped key "key"; the password's salt is "s", its blob "blob".
const std::string password_wire = "0001 's' 0004 'blob'";
const std::string current_groups = "0001 0001" + current_entry + "00000003 'key'";
const std::string old_groups = "0001 0001" + old_entry + "00000003 'key'";

template <class Record> Record record_from(const std::string& wire)
{
    Record record;
    StreamBuffer buffer(wire_bytes(wire));
    record.read(buffer);
    return record;
}

KeyMaterial key_of(const std::string& text)
{
    KeyMaterial key;
    key.set(text.data(), text.size());
    return key;
}

const Guid test_guid = {0x33221100, 0x5544, 0x7766, {0x88, 0x99, 0xAA, 0xBB, 0xCC, 0xDD, 0xEE, 0xFF}};
const std::string guid_wire = "00112233445566778899AABBCCDDEEFF";
const std::string time_wire = "0019 '2015-03-01T10:20:30+03:00'";
const DateTime test_time(1425194430, 3 * 3600);

std::vector<MessageSample> samples;

template <class Type, class Fill> void add(const char* name, const std::string& bytes, Fill fill)
{
    auto message = std::make_shared<Type>();
    fill(*message);
    samples.push_back({name, message, [] { return std::make_unique<Type>(); }, wire_bytes(bytes)});
}

// The name is the class, the bytes begin with the type code.
#define SAMPLE(TYPE, BYTES, ...) add<TYPE>(#TYPE, BYTES, []([[maybe_unused]] TYPE& m) { __VA_ARGS__; })

void add_session_messages()
{
    SAMPLE(CPMSuccessReply, "0000");
    SAMPLE(CPMErrorReply, "0001 001A", m.result = 0x5001A); // the low 16 bits travel
    SAMPLE(CPMHelloReq, "0002 0001");
    SAMPLE(CPMTaskProgressReq, "0100");
    SAMPLE(CPMTaskProgressReply, "0101 01 0003 0002 0000000000000400 0000000000000200 0015", m.state = 1;
           m.stage_count = 3; m.current_stage = 2; m.stage_total = 1024; m.stage_position = 512; m.error = 21);
    SAMPLE(CPMTaskCancelReq, "0102");
    SAMPLE(CPMTaskReq, "0122 00000002 0317", m = CPMTaskReq(CPMVolumesReq()));
    SAMPLE(CPMGetParamReq, "0126 01 00000001 'n'", m.group = 1; m.name = L"n");
    SAMPLE(CPMGetParamReply, "0127 0000000000000001 00000001 't' 00000002 0A0B", m.number = 1; m.text = L"t";
           m.data = {10, 11});
    SAMPLE(CPMSetParamReq, "0128 01 00000001 'n' 0000000000000002 00000001 't' 00000001 FF", m.group = 1;
           m.name = L"n"; m.number = 2; m.text = L"t"; m.data = {255});
    SAMPLE(CPMPermissionsReq, "0602");
    SAMPLE(CPMPermissionsReply, "0603 0102030405060708", m.permissions = 0x0102030405060708);
    SAMPLE(CPMControlModeInfoReq, "0C00");
    SAMPLE(CPMControlModeInfoReply, "0C01 01 02 0003 'cc1'", m.control_mode = 1; m.management_state = 2;
           m.management_address = "cc1");
}

void add_service_messages()
{
    SAMPLE(CPMMountPointsReq, "0103");
    SAMPLE(CPMMountPointsReply, "0104 0002 0001 'A' 0001 'E'", m.letters = {"A", "E"});
    SAMPLE(CPMListRemoveAlgReq, "0105 002A", m.language = 42);
    SAMPLE(CPMListEncAlgReq, "0106 001F", m.language = 31);
    SAMPLE(CPMListAlgReply, "0107 0001 0003 00000003 'AES' 00000000", m.algorithms = {{3, L"AES", L""}});
    SAMPLE(CPMRmtDiskListReq, "010E");
    SAMPLE(CPMRmtDiskListReply, "010F 0001 00000001 'C' 03 00000003 'C:\\'", m.drives = {{L"C", 3, L"C:\\"}});
    SAMPLE(CPMActionReq, "012A 01 05 0000000000000000 00000000 0003 00000002 ABCD", m.object_kind = 1;
           m.action = 5; m.data.set(3, {0xAB, 0xCD}));
    SAMPLE(CPMRmtDiskEntryListReq, "01A0 00000003 433A5C 00000000 00000010", m.path = L"C:\\"; m.set_range(0, 16));
    SAMPLE(CPMRmtDiskEntryListReply, "01A1 00000009 0002 00000001 'f' 01 00000001 'd' 00", m.total = 9;
           m.items = {{L"f", true}, {L"d", false}});
}

void add_log_and_red_button_messages()
{
    SAMPLE(CPMGetDBLogsReq,
           "0109 0000000000000028 0000000000000014 0000000000000015 0001 'u' 0000" + time_wire + time_wire
               + "00 04 00 01",
           m.offset = 40; m.count = 20; m.newest_first = true; m.filter.set_user("u");
           m.filter.set_period(test_time, test_time); m.filter.set_level(4));
    SAMPLE(CPMGetDBLogsReply,
           "010A 0000000000000063 0000000000000001 0001 'u' 0001 'h' 0004 'text' 00000007" + time_wire
               + "00 05 01 00000001",
           m.total = 99; m.records.emplace_back().set(test_time, 7, 501001, "h", "u", "text"));
    SAMPLE(CPMGetLoggerSettingsReq, "0B00");
    SAMPLE(CPMGetLoggerSettingsRepy, "0B01 00 00 00000000 0006 0000 0006 00000064 00000064",
           m.mode_local_db = false; m.db_file_size = m.txt_file_size = 100);
    SAMPLE(CPMSetLoggerSettingsReq, "0B02 00 01 00000001 'p' 0003 0001 'a' 0004 00000001 00000002",
           static_cast<LoggerSettings&>(m) = {false, L"p", 0x10003, 1, 2, true, "a", 4});

    SAMPLE(CPMRBActivateReq, "0110");
    SAMPLE(CPMRBGetConfigReq, "0111");
    SAMPLE(CPMRBGetConfigReply,
           "0112 01 00 01 01 00 00000000 01 00 01 00 01 00 00000000 01 01 00 00 01 00 00000000 01",
           m.from_central = true);
    SAMPLE(CPMRBSetConfigReq,
           "0113 01 80 01 01 05 00000001 't' 01 82 01 81 01 80 00000002 00000001 'a' 00000001 'b'"
           "01 01 86 52 01 80 00000002 D1D2",
           m.enabled = true; m.actions.text_item.options = 5;
           m.actions.text_item.text = L"t"; m.actions.crypto_objects.enabled = true;
           m.actions.crypto_objects.options = RedButtonCryptoObjectsConfig::DestroyAll;
           m.actions.files.enabled = true; m.actions.files.paths = {L"a", L"b"};
           m.actions.computer.enabled = true;
           m.actions.computer.options = RedButtonComputerConfig::PowerOff;
           m.triggers.hot_key = {true, RedButtonHotKey::Ctrl | RedButtonHotKey::Shift, 'R'};
           m.triggers.wrong_password.enabled = true;
           m.triggers.wrong_password.digest = {0xD1, 0xD2});
    SAMPLE(CPMRBActivateWrongPassReq, "0116");
    SAMPLE(CPMRBActivateWrongPassReply, "0117 00000002 D1D2", m.digest = {0xD1, 0xD2});
}

void add_object_info_messages()
{
    SAMPLE(CPMCryptoObjectListReply,
           "0124 00000005 0001 00000001" + guid_wire
               + "0002 0004 00000001 'l' 0004 0000000055667788 00000001 'd' 0005 0006 00000001 'n' 0003 0001"
                 "0000000000000400 0000000000000200 0045 00000001 'v' 01 00000001 'm' 00000001 'u'",
           m.total = 5; m.items = {{1, test_guid, 2, 4, L"l", 4, 0x55667788, L"d", 5, 6, L"n", 3, 1, 1024, 512, 'E',
                                    L"v", true, L"m", L"u"}});
    // A new description says that there is no object.
    SAMPLE(CPMCryptoObjectInfoReply,
           "0125 00000000 00000000000000000000000000000000 0006 0009 00000000 0000 0000000000000000 00000000"
           "0000 0000 00000000 0000 0000 0000000000000000 0000000000000000 0000 00000000 00 00000000 00000000");
    const auto fill_old = [](OldObjectInfo& info) {
        info = {1, 2, L"l", 4, 7, L"d", 6, L"n", true, false, 1024, 'E', L"v", L"m", L"u", test_guid};
    };
    const std::string old_head = "00000005 0001 00000001 0002 00000001 'l' 0004 0000000000000007 00000001 'd' 0006"
                                 "00000001 'n' 01 00 0000000000000400 0045 00000001 'v'";
    const std::string old_tail = "00000001 'm' 00000001 'u'" + guid_wire;
    add<CPMDiskListReplyDeprecated>("CPMDiskListReplyDeprecated", "0308" + old_head + "01 64" + old_tail, [&](auto& m) {
        m.total = 5;
        fill_old(m.items.emplace_back());
        m.items[0].encrypted = true;
        m.items[0].percent_done = 100;
    });
    add<CPMContainerListReplyDeprecated>("CPMContainerListReplyDeprecated", "0206" + old_head + "01" + old_tail,
                                         [&](auto& m) {
                                             m.total = 5;
                                             fill_old(m.items.emplace_back());
                                             m.items[0].auto_mount = true;
                                         });
    SAMPLE(CPMObjectInfoByGuidReq, "012B 001F" + guid_wire, m.guid = test_guid; m.language = 31);
    SAMPLE(CPMContainerListReqDeprecated, "0205 001F 00000010 00000010", m.language = 31; m.set_range(16, 16));
    SAMPLE(CPMDiskListReqDeprecated, "0307 001F 00000010 00000010", m.language = 31; m.set_range(16, 16));
    SAMPLE(CPMContainerListReq, "021D 001F 00000010 00000010", m.language = 31; m.set_range(16, 16));
    SAMPLE(CPMDiskListReq, "0323 0060 00000000 0000000A", m.language = 96);
    SAMPLE(CPMAllUsersContainerListReq, "021A 00000010 00000010", m.set_range(16, 16));
    SAMPLE(CPMAllUsersDiskListReq, "0320 00000010 00000011", m.set_range(16, 17));
    SAMPLE(CPMLetterDriveInfoReq, "0210 0045", m.letter = 'E');
    SAMPLE(CPMFileContainerInfoReq, "021B 00000001 'p' 001F", m.path = L"p"; m.language = 31);
    SAMPLE(CPMContainerInfoReq, "021C 00000005 001F", m.object_id = 5; m.language = 31);
    SAMPLE(CPMDiskInfoReq, "0322 00000005 001F", m.object_id = 5; m.language = 31);
    SAMPLE(CPMDiskInfoByDeviceNameReq, "0321 00000001 'd' 001F", m.device_name = L"d"; m.language = 31);
}

void add_container_messages()
{
    SAMPLE(CPMContainerIdReply, "0201 00000005", m.object_id = 5);
    SAMPLE(CPMContainerMountByComputerCertsReq, "0202 00000005 45", m.object_id = 5; m.letter = 'E');
    SAMPLE(CPMContainerUnmountReq, "0203 00000005 01", m.object_id = 5; m.force = true);
    SAMPLE(CPMContainerAddReq, "0204 00000001 'p' 01 45", m.path = L"p"; m.letter = 'E'; m.auto_mount = true);
    SAMPLE(CPMContainerRemoveFromListReq, "0207 00000005", m.object_id = 5);
    SAMPLE(CPMContainerRemoveFromDiskReq, "0208 00000005", m.object_id = 5);
    SAMPLE(CPMContainerRemoveAndDestroyReq, "0209 00000005 0002", m.object_id = 5; m.wipe_algorithm = 2);
    SAMPLE(CPMContainerSetFilenameReq, "020F 00000005 00000001 'p'", m.object_id = 5; m.path = L"p");
    SAMPLE(CPMContainerAutoMountReq, "0211 00000005 01", m.object_id = 5; m.auto_mount = true);
    SAMPLE(CPMContainerUnmountAllReq, "0212");
    SAMPLE(CPMContainerCreateReq,
           "0213 00000001 'p' 00000001 'v' 00000001 'd' 0006 0000 0000000000000400 45 01 00000002 'pw' 0001"
               + certificate_wire() + "0003 'key'",
           m.path = L"p"; m.description = L"d"; m.algorithm_id = 6; m.data_size = 1024; m.letter = 'E';
           m.auto_mount = true; m.volume_label = L"v"; m.password = L"pw"; m.certificates = {test_certificate()};
           m.key_bytes = key_of("key"));
    SAMPLE(CPMContainerSetScriptsReq, "0217 00000005 00000001 'm' 00000001 'u'", m.object_id = 5;
           m.mount_script = L"m"; m.unmount_script = L"u");
}

void add_disk_messages()
{
    SAMPLE(CPMDiskIdReply, "0303 00000005", m.object_id = 5);
    SAMPLE(CPMDiskMountByComputerCertsReq, "0304 00000005 45", m.object_id = 5; m.letter = 'E');
    SAMPLE(CPMDiskUnmountReq, "0305 00000005 01", m.object_id = 5; m.force = true);
    SAMPLE(CPMDiskRemoveFromListReq, "0309 00000005", m.object_id = 5);
    SAMPLE(CPMDiskRemoveReq, "030A 00000005", m.object_id = 5);
    SAMPLE(CPMDiskRemoveAndDestroyReq, "030B 00000005 0001", m.object_id = 5; m.wipe_algorithm = 1);
    SAMPLE(CPMDiskUnmountAllReq, "0311");
    SAMPLE(CPMDiskSetScriptsReq, "0316 00000005 00000001 'm' 00000001 'u'", m.object_id = 5; m.mount_script = L"m";
           m.unmount_script = L"u");
    SAMPLE(CPMVolumesReq, "0317");
    SAMPLE(CPMVolumesReply,
           "0318 0001 00000001 'n' 00000003 'E:\\' 00000001 'l' 0000000000000400 01 02 03 02 05 01 0002 0001 0102",
           m.volumes = {{L"n", L"E:\\", L"l", 1024, true, 2, 3, 2, 5, true, {{0, 1}, {1, 2}}}});
    SAMPLE(CPMDiskCreateReq,
           "0319 03 00000001 'n' 00000001 'd' 00000001 'v' 0006 0000 00000002 'pw' 45 02 0001" + certificate_wire()
               + "0000",
           m.kind = 3; m.device_name = L"n"; m.description = L"d"; m.algorithm_id = 6; m.create_mode = 2;
           m.letter = 'E'; m.volume_label = L"v"; m.password = L"pw"; m.certificates = {test_certificate()});
    SAMPLE(CPMDiskAddReq, "031A 00000001 'n' 45", m.device_name = L"n"; m.letter = 'E');
    SAMPLE(CPMFlashCreateReq, "031F 00000001 'n' 0006 0000 00 00000002 'pw' 0000 0003 'key'", m.device_name = L"n";
           m.algorithm_id = 6; m.password = L"pw"; m.key_bytes = key_of("key"));
}

void add_certificate_messages()
{
    SAMPLE(CPMCryptoObjectCertListReply, "0108 0001" + old_entry + "0002 01" + old_entry + "00" + old_entry,
           m.master_entries = {cert_entry()}; m.entries = {{true, cert_entry()}, {false, cert_entry()}});
    SAMPLE(CPMContainerCertListReq, "020D 00000005", m.object_id = 5);
    SAMPLE(CPMDiskCertListReq, "030F 00000005", m.object_id = 5);
    SAMPLE(CPMFileContainerCertListReq, "020E 00000001 'p' 001F", m.path = L"p"; m.language = 31);
    SAMPLE(CPMDiskCertListByDeviceNameReq, "031C 00000001 'n'", m.device_name = L"n");
    SAMPLE(CPMCServerCertListReq, "0D01 00000010 00000010", m.set_range(16, 16));
    SAMPLE(CPMCServerCertListReply, "0D02 00000009 0002" + certificate_wire() + certificate_wire(), m.total = 9;
           m.items = {test_certificate(), test_certificate()});
    SAMPLE(CPMUserMasterCertsReq, "0604 00000010 00000010", m.set_range(16, 16));
    SAMPLE(CPMMasterCertsReply, "0509 00000009" + certificate_list_wire(), m.total = 9;
           m.certificates = {test_certificate()});
}

// Disks and containers have the same bodies behind different codes.
template <class KeyContainersReq, class KeyContainersResp, class SetKeyContainersReq, class ChangeProtectionReq,
          class MountByKeyMaterialReq>
void add_protection_messages(const char* const (&codes)[5])
{
    add<KeyContainersReq>("KeyContainersReq", std::string(codes[0]) + "00000005", [](auto& m) { m.object_id = 5; });
    add<KeyContainersResp>("KeyContainersResp", codes[1] + password_wire + current_groups, [](auto& m) {
        m.password = record_from<KeyContainerPassword>(password_wire);
        m.certs = record_from<KeyContainerCertList>(current_groups);
    });
    add<SetKeyContainersReq>("SetKeyContainersReq", codes[2] + ("00000005" + password_wire) + old_groups, [](auto& m) {
        m.object_id = 5;
        m.password = record_from<KeyContainerPassword>(password_wire);
        m.certs = record_from<KeyContainerCertList>(current_groups); // loses its key identifier
    });
    add<ChangeProtectionReq>("ChangeProtectionReq",
                             codes[3]
                                 + ("00000005 01 00000002 'pw' 0001 00000002 'ab' 00000002 0201 0001"
                                    + certificate_wire()),
                             [](auto& m) {
                                 m.object_id = 5;
                                 m.change_password = true;
                                 m.password = L"pw";
                                 m.kept = {cert_entry().id};
                                 m.certificates = {test_certificate()};
                             });
    add<MountByKeyMaterialReq>("MountByKeyMaterialReq", std::string(codes[4]) + "00000005 45 0003 'key'", [](auto& m) {
        m.object_id = 5;
        m.letter = 'E';
        m.key = key_of("key");
    });
}

}

const std::vector<MessageSample>& message_samples()
{
    if (samples.empty()) {
        add_session_messages();
        add_service_messages();
        add_log_and_red_button_messages();
        add_object_info_messages();
        add_container_messages();
        add_disk_messages();
        add_certificate_messages();
        add_protection_messages<CPMContainerKeyContainersReq, CPMContainerKeyContainersResp,
                                CPMContainerSetKeyContainersReq, CPMContainerChangeProtectionReq,
                                CPMContainerMountByKeyMaterialReq>({"0215", "0216", "0219", "0218", "0214"});
        add_protection_messages<CPMDiskKeyContainersReq, CPMDiskKeyContainersResp, CPMDiskSetKeyContainersReq,
                                CPMDiskChangeProtectionReq, CPMDiskMountByKeyMaterialReq>(
            {"0313", "0314", "031E", "031D", "0315"});
    }
    return samples;
}
