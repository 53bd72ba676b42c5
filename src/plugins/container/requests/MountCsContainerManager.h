// MountCsContainerManager.h
// Opens and closes containers for a window.
#pragma once

#include "objectwindows/mounting/MountManager.h"

class MountCsContainerManager final : public MountManager {
    Q_OBJECT

public:
    using MountManager::MountManager;

    ErrorCode lastErrorCode() const override;

private:
    ErrorCode loadObjectInfo(QString& error) override;
    ErrorCode requestUnmount(uint32_t id, bool force, QString& error) override;
    ErrorCode getOperationState(int& state, QString& error) override;
    ErrorCode getRBWrongPassHash(std::vector<uint8_t>& digest) override;
    ErrorCode getKeyContainers(uint32_t id, KeyContainerCertList& certificates, KeyContainerPassword& password,
                               QString& error) override;
    ErrorCode mountByKeyMaterial(uint32_t id, char letter, const KeyMaterial& key, QString& error) override;
    ErrorCode mountWithServerCert(uint32_t id, char letter, QString& error) override;

    bool prepareMountWizard(bool with_password, QString& error) override;
    void onCertificateNotFound() override;
    void onLetterInUse(char letter) override;
    QString waitTitle() const override;
};
