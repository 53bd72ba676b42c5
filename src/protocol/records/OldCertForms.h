// OldCertForms.h
// Certificate records in the form that messages had before key identifiers existed.
#pragma once

#include "crypto/certificates/CertEntry.h"
#include "crypto/keys/KeyContainerCertList.h"

struct OldCertEntry : CertEntry {
    OldCertEntry() = default;
    OldCertEntry(const CertEntry& entry) : CertEntry(entry) {}

    void write(FormatStream& stream) const { write_old(stream); }
    void read(FormatStream& stream) { read_old(stream); }
};

struct OldKeyContainerCertList : KeyContainerCertList {
    OldKeyContainerCertList() = default;
    OldKeyContainerCertList(const KeyContainerCertList& list) : KeyContainerCertList(list) {}

    void write(IOStream& stream) const { write_old(stream); }
    void read(IOStream& stream) { read_old(stream); }
};
