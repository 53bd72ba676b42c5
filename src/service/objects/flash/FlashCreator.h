// FlashCreator.h
// Makes removable drives that carry their own opener: a small plain file system with the launcher program comes
// first, the encrypted data behind it, and the object header at the very end.
#pragma once

#include "common/memory/Password.h"
#include "service/objects/CryptoObjectInterfaces.h"
#include "service/objects/rights/Requester.h"

struct FlashCreateParams {
    std::wstring device; // NT device name
    uint16_t cipher_id = 0;
    uint16_t key_length = 0; // as clients send it; the header keeps it
    Password password;       // empty: no protection by password
    CertList certificates;
    char drive_letter = 0; // the drive's own one; 0: it has none, and gets one
    KeyMaterial key;       // empty: a new one is drawn
};

class FlashCreator {
public:
    explicit FlashCreator(CryptoObject::KeyManagement& keys = CryptoObject::KeyManagement::nobody()) : m_keys(keys) {}

    // AccessDenied for who may not make one. The caller starts the task.
    ErrorCode create(const Requester& requester, const FlashCreateParams& params, std::shared_ptr<Task>& task) const;

private:
    CryptoObject::KeyManagement& m_keys;
};
