// Takes an encrypted container and an encrypted disk through their lives, as a client of the running service.
#include "protocol/messages/CertificateMessages.h"
#include "protocol/messages/ContainerMessages.h"
#include "protocol/messages/DiskMessages.h"
#include "protocol/messages/LogMessages.h"
#include "protocol/messages/ObjectInfoMessages.h"
#include "protocol/messages/ProtectionMessages.h"
#include "standins/client/ServiceClient.h"
#include "standins/disks/ImageDisks.h"
#include "tests/support/MadeCertificates.h"

#include <cstdio>
#include <filesystem>
#include <fstream>

namespace {

constexpr char Letter = 'V';
constexpr uint16_t English = 31;
constexpr uint16_t Cipher = 1;
constexpr uint64_t Size = 16 * 1024 * 1024;
const std::wstring Password = L"correct horse battery staple";
const std::wstring NewPassword = L"another long password";
const std::filesystem::path Secret = L"V:\\diary.txt";

void step(const char* text)
{
    std::printf("  %s\n", text);
    std::fflush(stdout);
}

void require(bool holds, const char* what)
{
    if (!holds)
        throw std::runtime_error(what);
}

void write_file(const std::string& text)
{
    std::ofstream(Secret) << text;
    require(std::filesystem::file_size(Secret) == text.size(), "the file could not be written");
}

std::string read_file()
{
    std::string text;
    std::getline(std::ifstream(Secret), text);
    return text;
}

// The requests that containers and disks have alike.
struct ContainerRequests {
    using Protection = CPMContainerKeyContainersReq;
    using ProtectionReply = CPMContainerKeyContainersResp;
    using Mount = CPMContainerMountByKeyMaterialReq;
    using Unmount = CPMContainerUnmountReq;
};
struct DiskRequests {
    using Protection = CPMDiskKeyContainersReq;
    using ProtectionReply = CPMDiskKeyContainersResp;
    using Mount = CPMDiskMountByKeyMaterialReq;
    using Unmount = CPMDiskUnmountReq;
};

// The client opens the key itself, so that a password never leaves it.
template <class Requests = ContainerRequests>
ErrorCode open_with_password(ServiceClient& service, uint32_t id, const std::wstring& password)
{
    const auto protection = service.ask<typename Requests::ProtectionReply>(typename Requests::Protection(id));
    KeyMaterial key;
    const ErrorCode result = protection.password.decrypt(password, key);
    if (result != Error::Success)
        return result;
    service.ask(typename Requests::Mount(id, Letter, key));
    service.wait_for_task();
    return Error::Success;
}

template <class Requests = ContainerRequests> void close(ServiceClient& service, uint32_t id)
{
    service.ask(typename Requests::Unmount(id, false));
    service.wait_for_task();
    require(!std::filesystem::exists(Secret), "the drive is still there");
}

uint32_t create(ServiceClient& service, const std::wstring& path, const CertList& certificates, const wchar_t* label = L"DIARY")
{
    CPMContainerCreateReq request;
    request.path = path;
    request.description = L"Demonstration";
    request.algorithm_id = Cipher;
    request.data_size = Size;
    request.letter = Letter;
    request.volume_label = label;
    request.password = Password;
    request.certificates = certificates;
    const uint32_t id = service.ask<CPMContainerIdReply>(request).object_id;
    service.wait_for_task();
    return id;
}

void show_list(ServiceClient& service)
{
    CPMContainerListReq request;
    request.language = English;
    for (const CPCryptoObjectInfo& info : service.ask<CPMCryptoObjectListReply>(request).items)
        std::printf("    container %u: %ls, %llu MiB, %ls\n", info.object_id, info.location.c_str(),
                    static_cast<unsigned long long>(info.data_size / 1048576), info.algorithm_name.c_str());
}

void change_password(ServiceClient& service, uint32_t id, const Cert& certificate)
{
    CPMContainerChangeProtectionReq request;
    request.object_id = id;
    request.change_password = true;
    request.password = NewPassword;
    request.kept = {certificate.get_cert_id()};
    service.ask(request);
}

void show_log(ServiceClient& service)
{
    CPMGetDBLogsReq request;
    request.count = 8;
    request.newest_first = true;
    for (const LogMessage& record : service.ask<CPMGetDBLogsReply>(request).records)
        std::printf("    %s\n", record.text);
}

void run_container(ServiceClient& service, const std::wstring& folder)
{
    const std::wstring path = folder + L"\\diary.ovk";
    PersonalStore computer(CERT_SYSTEM_STORE_LOCAL_MACHINE);
    const Cert certificate = imported_cert(L"alpha");
    computer.add(certificate);

    step("creating an encrypted container with a password and a certificate");
    uint32_t id = create(service, path, {certificate});
    show_list(service);

    step("opening it with the password: it appears as drive V:");
    require(open_with_password(service, id, Password) == Error::Success, "the password does not open it");
    write_file("nobody else reads this");
    close(service, id);
    step("a file was written and the container closed: the drive is gone");

    require(open_with_password(service, id, L"guessed") == Error::WrongKey, "a wrong password opens it");
    step("a wrong password is refused");

    service.ask(CPMContainerMountByComputerCertsReq(id, Letter));
    service.wait_for_task();
    require(read_file() == "nobody else reads this", "the file is lost");
    step("opened with the certificate: the file is there again");
    close(service, id);

    change_password(service, id, certificate);
    require(open_with_password(service, id, Password) == Error::WrongKey, "the old password still opens it");
    step("after a change of the password the old one is refused");

    service.ask(CPMContainerSetScriptsReq(id, L"echo $L: is open> " + folder + L"\\opened.txt", L""));
    require(open_with_password(service, id, NewPassword) == Error::Success, "the new password does not open it");
    require(read_file() == "nobody else reads this", "the file is lost");
    require(std::filesystem::exists(folder + L"\\opened.txt"), "the script did not run");
    step("the new one opens it, and runs the script that was set for opening");
    close(service, id);

    service.ask(CPMContainerRemoveFromListReq(id));
    id = service.ask<CPMContainerIdReply>(CPMContainerAddReq(path, false, Letter)).object_id;
    step("taken off the list and added again from its file");

    service.ask(CPMContainerRemoveAndDestroyReq(id, 1));
    service.wait_for_task();
    require(!std::filesystem::exists(path), "the container's file is still there");
    step("wiped and deleted");
}

bool is_encrypted(ServiceClient& service, const std::wstring& device)
{
    try {
        service.ask<CPMCryptoObjectInfoReply>(CPMDiskInfoByDeviceNameReq(device, English));
        return true;
    } catch (const ServiceRefusal&) {
        return false;
    }
}

// An image file plays the disk.
void run_disk(ServiceClient& service, const std::wstring& folder)
{
    const std::filesystem::path image = folder + L"\\disk.img";
    std::ofstream(image).put(0);
    std::filesystem::resize_file(image, Size);
    ImageDisks disks;
    const ImageVolumeName drive = disks.show(image.wstring(), 'K', true);

    CPMDiskCreateReq request;
    request.kind = 3;
    request.device_name = drive.device;
    request.algorithm_id = Cipher;
    request.create_mode = DiskCreation::FillWithRandom;
    request.letter = Letter;
    request.password = Password;
    const uint32_t id = service.ask<CPMDiskIdReply>(request).object_id;
    service.wait_for_task();
    require(!std::filesystem::exists(L"K:\\"), "the plain drive is still there");
    step("a removable drive, K:, is encrypted: its plain letter is gone");

    require(open_with_password<DiskRequests>(service, id, Password) == Error::Success, "the password does not open it");
    write_file("carried along");
    close<DiskRequests>(service, id);
    step("opened as drive V:, a file written, closed again");

    service.ask(CPMDiskRemoveReq(id));
    service.wait_for_task();
    require(!is_encrypted(service, drive.device), "the key is still there");
    step("its key is destroyed: nobody reads the drive any more");
}

void leave_containers(ServiceClient& service, const std::wstring& folder)
{
    const uint32_t contracts = create(service, folder + L"\\Contracts.ovk", {}, L"CONTRACTS");
    create(service, folder + L"\\Photos.ovk", {}, L"PHOTOS");
    require(open_with_password(service, contracts, Password) == Error::Success, "the password does not open it");
    std::printf("  two containers stay, one of them open; their password is: %ls\n", Password.c_str());
}

void run(const std::wstring& folder)
{
    ServiceClient service;
    run_container(service, folder);
    run_disk(service, folder);
    leave_containers(service, folder);
    step("what the service has logged, the newest first:");
    show_log(service);
}

}

int main(int argument_count, char** arguments)
{
    try {
        const std::filesystem::path folder = argument_count > 1 ? arguments[1] : ".";
        run(std::filesystem::absolute(folder).wstring());
        return 0;
    } catch (const std::exception& error) {
        std::printf("  failed: %s\n", error.what());
        return 1;
    }
}
