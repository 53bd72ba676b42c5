// CryptoObjectSystemDisk.h
// The encrypted partition that Windows runs from. The boot code opens it before Windows starts, and the filter driver
// converts it in place while Windows runs, so nobody mounts, unmounts or moves it: those operations answer Busy. It
// counts as opened as soon as the computer has started through its header, and nothing is converted before.
//
// Removing it only begins the decryption. The update that finds nothing enciphered any more puts the drive's old boot
// sectors back and ends the object.
#pragma once

#include "service/objects/CryptoObject.h"

class CryptoObjectSystemDisk final : public CryptoObject {
public:
    CryptoObjectSystemDisk(std::unique_ptr<Backend> backend, Observer* observer);

    void close_down() override; // Windows still runs from it, and will start from it

    // Takes in what Windows runs from, wherever the caller has found it. NotFound when that is not encrypted.
    ErrorCode init(const UserIdentity&, const UserToken& token, uint32_t id, const std::wstring&, char, bool) override;
    // Stays new when its header is on no drive any more.
    ErrorCode import_params(const UserToken& token, uint32_t id, const CryptoObjectSettings& settings) override;

    ErrorCode remove_user(const UserIdentity&) override;
    ErrorCode set_location(const std::wstring&) override;
    ErrorCode set_user_token(const UserIdentity&, const UserToken&) override;
    ErrorCode set_scripts(const UserIdentity&, const std::wstring&, const std::wstring&) override;
    ErrorCode set_auto_mount(bool) override;
    ErrorCode set_shares(const std::vector<ShareInfo>&) override;

    ErrorCode set_key_containers(const UserToken& writer, const KeyContainerPassword& password,
                                 const KeyContainerCertList& certificates) override;
    ErrorCode change_protection(const UserToken& writer, const CertStoreID& store, const std::list<CertID>& kept,
                                const CertList& added, bool change_password, const std::wstring& password) override;

    ErrorCode auto_mount(const UserIdentity&, const KeyMaterial&, std::shared_ptr<Task>&) override;
    ErrorCode mount(const UserIdentity&, char, const KeyMaterial&, std::shared_ptr<Task>&) override;
    ErrorCode unmount(const UserIdentity&, bool, std::shared_ptr<Task>&) override;
    ErrorCode unmount_now(const UserIdentity&, bool) override;

    // Both are NotReady in other states than closed and opened. Only RemovalMethod::Delete is carried out, and none
    // while a decryption runs.
    ErrorCode update(std::shared_ptr<Task>& task) override;
    ErrorCode remove(const UserIdentity& requester, RemovalMethod method, uint32_t wipe_algorithm,
                     std::shared_ptr<Task>& task) override;

private:
    class TaskUpdate;
    class TaskRemove;

    CryptoHeaderInfo header() const;
    uint32_t data_type() const;
    ErrorCode store_data_type(uint32_t type); // a failure leaves the old one
    void prepare_next_start();
    void go_on(); // with the conversion that the header tells of
    // The header and the conversion's progress lie side by side, in two copies: were both written at once, a power
    // failure could spoil both places.
    template <class Write> ErrorCode while_nothing_is_converted(Write write);
    ErrorCode sync_conversion(); // with the filter driver

    Mutex m_conversion_lock; // for as long as the driver has to rest
};
