// DiskService.h
// The running service on a computer whose disks are image files, and one client of it.
#pragma once

#include "protocol/messages/CertificateMessages.h"
#include "protocol/messages/DiskMessages.h"
#include "protocol/messages/ObjectInfoMessages.h"
#include "protocol/messages/ProtectionMessages.h"
#include "protocol/messages/ServiceMessages.h"
#include "standins/brask/DiskDriverStandIn.h"
#include "standins/client/ServiceClient.h"
#include "standins/disks/ImageDisks.h"
#include "standins/host/HostProgram.h"
#include "tests/support/TemporaryFolder.h"
#include "tests/support/WindowsService.h"

#include <gtest/gtest.h>

inline constexpr uint64_t MiB = 1024 * 1024;
inline const std::wstring Secret = L"correct horse";

class DiskService : public testing::Test {
protected:
    DiskService();

    // `make` is a line of the host's shell that works on the file "$image".
    std::wstring image(const std::wstring& name, uint64_t size, const std::string& make = ":");
    // What a line of the host's shell says about an image; its failure is a failure of the test.
    static std::string on_image(const std::wstring& path, const std::string& line);

    // The answer's code, also of the task that the request started.
    template <class Reply = CPMSuccessReply> ErrorCode ask(const CPMessage& request, Reply&& reply = {})
    {
        try {
            reply = m_client->ask<std::remove_cvref_t<Reply>>(request);
            return Error::Success;
        } catch (const ServiceRefusal& refusal) {
            return refusal.code();
        }
    }
    template <class Reply = CPMSuccessReply> ErrorCode complete(const CPMessage& request, Reply&& reply = {})
    {
        const ErrorCode result = ask(request, reply);
        return result == Error::Success ? end_of_task() : result;
    }
    ErrorCode end_of_task();

    ErrorCode encrypt(const ImageVolumeName& volume, char letter, uint8_t mode, uint32_t& id);
    // The client opens and protects the key itself, as the GUI does.
    ErrorCode open_key(uint32_t id, const std::wstring& password, CPMDiskKeyContainersResp& protection, KeyMaterial& key);
    ErrorCode open(uint32_t id, char letter, const std::wstring& password = Secret);
    ErrorCode change_password(uint32_t id, const std::wstring& old_password, const std::wstring& new_password);
    ErrorCode close(uint32_t id) { return complete(CPMDiskUnmountReq(id, false)); }
    std::vector<CPCryptoObjectInfo> list();
    CPCryptoObjectInfo info(uint32_t id);
    std::vector<VolumeInfo> volumes();
    VolumeInfo volume(const ImageVolumeName& name); // without a name when it is not listed

    void restart_service();

    TemporaryFolder m_folder;
    ImageDisks m_disks;
    DiskDriverStandIn m_driver;
    WindowsService m_service{L"tovex", WindowsService::folder_of_tests() / "tovex.exe"};
    std::unique_ptr<ServiceClient> m_client;
};
