// CertificateMessages.h
// Certificates that protect an object, those of the service's computer, and the administrators'
// master certificates.
#pragma once

#include "crypto/certificates/Cert.h"
#include "protocol/messages/BaseMessages.h"
#include "protocol/messages/ObjectBodies.h"
#include "protocol/records/OldCertForms.h"
#include "protocol/records/SecurityPolicy.h"

using CPMDiskCertListReq = Message<MessageType::DiskCertListReq, CPMId>;
using CPMContainerCertListReq = Message<MessageType::ContainerCertListReq, CPMId>;
using CPMFileContainerCertListReq = Message<MessageType::FileContainerCertListReq, CPMFileContainerReq>;

struct DeviceName {
    std::wstring device_name;
    static constexpr auto fields = std::tuple(&DeviceName::device_name);
};
using CPMDiskCertListByDeviceNameReq = Message<MessageType::DiskCertListByDeviceNameReq, DeviceName>;

struct ProtectingCert {
    bool usable = false; // the service's computer can open the object with it
    OldCertEntry entry;

    static constexpr auto fields = std::tuple(&ProtectingCert::usable, &ProtectingCert::entry);
};

struct ObjectCerts {
    std::vector<OldCertEntry> master_entries;
    std::vector<ProtectingCert> entries;

    static constexpr auto fields = std::tuple(&ObjectCerts::master_entries, &ObjectCerts::entries);
};
using CPMCryptoObjectCertListReply = Message<MessageType::CryptoObjectCertListReply, ObjectCerts>;

using CPMCServerCertListReq = Message<MessageType::CServerCertListReq, CPMItemsReq>;
using CPMCServerCertListReply = Message<MessageType::CServerCertListReply, CPMItemsBaseReply<Cert>>;

// One page, as a single PKCS#7 message.
struct MasterCertPage {
    struct AsOneMessage {
        void write(FormatStream& stream, const MasterCertPage& page) const;
        void read(FormatStream& stream, MasterCertPage& page) const;
    };

    uint32_t total = 0; // master certificates that the user has
    CertList certificates;

    static constexpr auto fields = std::tuple(&MasterCertPage::total, AsOneMessage());
};
using CPMUserMasterCertsReq = Message<MessageType::UserMasterCertsReq, CPMItemsReq>;
using CPMMasterCertsReply = Message<MessageType::MasterCertsReply, MasterCertPage>;
using CPMPolicyUpdateNotification = Message<MessageType::None, SecurityPolicy>; // nobody sends it yet

// Raises std::range_error for an index past the end.
const Cert& cert_list_at(const CertList& list, size_t index);
