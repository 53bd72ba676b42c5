// TaskCreateFlash.h
// The work of FlashCreator. Clients see five stages: the drive's format, which ends two of them, the division of the
// drive, the format of its encrypted part, and the launcher's copy.
#pragma once

#include "service/objects/drives/VolumeFormatting.h"
#include "service/objects/flash/FlashCreator.h"
#include "service/tasks/Task.h"
#include "storage/volumes/BlockIODevice.h"

class TaskCreateFlash final : public Task {
public:
    TaskCreateFlash(const UserIdentity& requester, const UserToken& token, const FlashCreateParams& params,
                    CryptoObject::KeyManagement& keys);

    static bool has_launcher(); // without it the drive's files would be lost for nothing

private:
    void run() override;
    void abandon(ErrorCode) override { wipe_secrets(); }
    void wipe_secrets();
    ErrorCode make_drive();
    ErrorCode choose_letter(char& letter) const;
    ErrorCode fill_drive(char letter);
    ErrorCode divide(const KeyMaterial& key, CryptoHeaderInfo& header);
    ErrorCode build_header(const KeyMaterial& key, CryptoHeaderInfo& header) const;
    ErrorCode write_header(BlockIODevice& volume, const CryptoHeaderInfo& header) const;
    ErrorCode format_data(const KeyMaterial& key, const CryptoHeaderInfo& header, uint32_t cluster_size);
    ErrorCode copy_launcher(char letter);

    FlashCreateParams m_params;
    const UserIdentity m_requester;
    const UserToken m_token;
    CryptoObject::KeyManagement& m_keys;
};
