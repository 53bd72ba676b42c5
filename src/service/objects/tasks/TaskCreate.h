// TaskCreate.h
// Makes a new object: protects its key, writes header and storage, and formats the new volume.
// After a failure nothing is left of it.
#pragma once

#include "service/objects/tasks/ObjectTask.h"

#include <optional>

class CryptoObject::TaskCreate final : public ObjectTask {
public:
    TaskCreate(std::shared_ptr<CryptoObject> object, CryptoObjectState during, CryptoObjectState before,
               const UserIdentity& owner, const CryptoObjectCreateParams& params);

private:
    void run() override;
    void abandon(ErrorCode error) override;
    Finished finished() const override { return &Observer::on_create_finished; }

    ErrorCode make_object();
    ErrorCode begin_storage(const KeyMaterial& key); // the last step before something is written
    ErrorCode protect_key(const KeyMaterial& key, CryptoHeaderInfo& header) const;
    ErrorCode protect_with_serials(const KeyMaterial& key, KeyContainerCertList& certificates) const;
    ErrorCode protect_for_administrators(const KeyMaterial& key, CryptoHeaderInfo& header) const;
    ErrorCode prepare_volume(const KeyMaterial& key);
    void label_existing_volume();
    void fail(ErrorCode error);
    void delete_storage();
    void give_back_what_was_there();

    CryptoObjectCreateParams m_params;
    const UserIdentity m_owner;
    bool m_storage_written = false;
    std::vector<std::wstring> m_mount_paths; // where a partition was before; none for a container
    std::optional<std::wstring> m_old_label; // of one that keeps its files, when it got another
};
