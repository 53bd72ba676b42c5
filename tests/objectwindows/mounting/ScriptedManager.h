// ScriptedManager.h
// Opens an object whose service answers what the test wrote down. Its keys are wrapped as real ones are,
// and `happened` tells everything that reached the service or the owner, in order.
#pragma once

#include "client/objects/ObjectManager.h"
#include "common/memory/Password.h"
#include "objectwindows/mounting/MountManager.h"
#include "protocol/messages/ContainerMessages.h"
#include "protocol/messages/ObjectInfoMessages.h"
#include "protocol/messages/ProtectionMessages.h"
#include "protocol/messages/RedButtonMessages.h"
#include "protocol/messages/SessionMessages.h"
#include "protocol/pipe/NetPacket.h"

#include <deque>
#include <functional>

class ScriptedObjects : public ConnectionInterface {
public:
    ScriptedObjects()
    {
        key.fill(0x5A);
        m_manager.setConnection(this);
    }

    void protect(const QString& password, const CertList& certificates = {})
    {
        has_password = !password.isEmpty();
        has_certificates = !certificates.empty();
        if (has_password)
            password_container.encrypt(Password(reinterpret_cast<const wchar_t*>(password.utf16())), key);
        if (has_certificates)
            certificate_container.encrypt(certificates, key);
    }

    QStringList happened;
    KeyMaterial key;
    KeyContainerPassword password_container;
    KeyContainerCertList certificate_container;
    bool has_password = false, has_certificates = false;
    int object_state = 2;
    char object_letter = 'F';
    std::vector<std::string> free_letters{"E", "F"};
    std::vector<uint8_t> red_button_digest; // empty: there is none
    ErrorCode load_result = Error::Success;
    ErrorCode server_result = Error::NothingAvailable;
    ErrorCode request_result = Error::Success;
    std::deque<int> task_states; // when all are told, the service cannot be reached
    std::function<void()> when_unreachable = [] {};
    std::function<void()> when_asked_for_the_red_button = [] {};

    RequestOutcome request(const CPMessage& request, CPMessage& reply) override
    {
        switch (request.type()) {
        case MessageType::ContainerInfoReq: return answer(load_result, description(), reply);
        case MessageType::ContainerKeyContainersReq: {
            CPMContainerKeyContainersResp keys;
            keys.password = password_container;
            keys.certs = certificate_container;
            return answer(Error::Success, keys, reply);
        }
        case MessageType::ContainerMountByComputerCertsReq:
            if (server_result == Error::Success)
                happened += QStringLiteral("the computer opens at %1").arg(QLatin1Char(read<CPMContainerMountByComputerCertsReq>(request).letter));
            return answer(server_result, CPMSuccessReply(), reply);
        case MessageType::ContainerMountByKeyMaterialReq: {
            const auto order = read<CPMContainerMountByKeyMaterialReq>(request);
            const bool right = order.key.length() == key.length() && std::equal(key.data(), key.data() + key.length(), order.key.data());
            happened += QStringLiteral("open %1 at %2%3")
                            .arg(order.object_id)
                            .arg(QLatin1Char(order.letter))
                            .arg(right ? QString() : QStringLiteral(" with a wrong key"));
            return answer(request_result, CPMSuccessReply(), reply);
        }
        case MessageType::ContainerUnmountReq: {
            const auto order = read<CPMContainerUnmountReq>(request);
            happened += QStringLiteral("close %1%2").arg(order.object_id).arg(order.force ? QStringLiteral(" by force") : QString());
            return answer(request_result, CPMSuccessReply(), reply);
        }
        case MessageType::TaskProgressReq: {
            if (task_states.empty()) {
                when_unreachable();
                return {Error::InputOutput};
            }
            CPMTaskProgressReply progress;
            progress.state = uint8_t(task_states.front());
            task_states.pop_front();
            return answer(Error::Success, progress, reply);
        }
        case MessageType::MountPointsReq: {
            CPMMountPointsReply letters;
            letters.letters = free_letters;
            return answer(Error::Success, letters, reply);
        }
        case MessageType::RBActivateWrongPassReq: {
            when_asked_for_the_red_button();
            CPMRBActivateWrongPassReply digest;
            digest.digest = red_button_digest;
            return answer(Error::Success, digest, reply);
        }
        case MessageType::RBGetConfigReq: {
            CPMRBGetConfigReply config;
            config.settings.enabled = config.settings.triggers.wrong_password.enabled = true;
            return answer(Error::Success, config, reply);
        }
        }
        return {Error::NotConnected};
    }
    bool isBusy() const override { return false; }
    bool isConnected() const override { return true; }

protected:
    class Manager final : public ObjectManager {
    public:
        Manager() : ObjectManager(requests()) {}

    private:
        static ObjectRequests requests()
        {
            static const CodeTexts missing = {{AnyOtherCode, "no such object"}};
            static const CodeTexts refused = {{AnyOtherCode, "refused"}};
            using namespace MessageType;
            return {.info = {ContainerInfoReq, missing},
                    .mount_with_server_cert = {ContainerMountByComputerCertsReq, refused},
                    .mount_by_key_material = {ContainerMountByKeyMaterialReq, refused},
                    .unmount = {ContainerUnmountReq, refused},
                    .get_key_containers = {ContainerKeyContainersReq, refused},
                    .key_containers_reply = ContainerKeyContainersResp};
        }
        void getTaskErrorText(uint16_t, QString& text) override { text = QStringLiteral("the driver refused"); }
    };

    Manager m_manager;

private:
    template <class Request> static Request read(const CPMessage& message)
    {
        Request request;
        fill(request, message);
        return request;
    }

    static RequestOutcome answer(ErrorCode result, const CPMessage& message, CPMessage& reply)
    {
        if (result != Error::Success)
            return {Error::ErrorReply, result};
        fill(reply, message);
        return {};
    }

    static void fill(CPMessage& target, const CPMessage& message) // as on the pipe
    {
        NetPacket packet;
        message.write_packet(packet);
        target.read_packet(packet);
        packet.wipe();
    }

    CPMCryptoObjectInfoReply description() const
    {
        CPMCryptoObjectInfoReply reply;
        reply.info.kind = ObjectFullInfo::Container;
        reply.info.location = L"C:\\Data\\Letters.ovk";
        reply.info.volume_label = L"Letters";
        reply.info.description = L"All letters of the year";
        reply.info.protection = uint16_t((has_certificates ? ObjectFullInfo::ByCertificates : 0) | (has_password ? ObjectFullInfo::ByPassword : 0));
        reply.info.letter = uint16_t(object_letter);
        reply.info.state = uint8_t(object_state);
        return reply;
    }
};

inline const MountTexts scripted_texts = {
    .context = "",
    .help_topic = "work_cont",
    .picture = ":/wizard_logo/cont_logo.png",
    .title = "Open",
    .ask_for_password = "How?",
    .ask_for_letter = "How?",
    .location = "Path:",
    .certificate_not_found = "No certificate opens it",
    .letter_in_use = "%1 is in use",
    .opening = "Open:",
    .closing = "Close:",
};

class ScriptedManager final : public ScriptedObjects, public MountManager {
public:
    explicit ScriptedManager(QWidget* parent = nullptr) : MountManager(m_manager, scripted_texts, parent)
    {
        static const char* const results[] = {"opened", "closed", "cancelled", "failed"};
        const auto name = [](OperationResult result) { return QLatin1String(results[result]); };
        connect(this, &MountManager::signalNotify, this, [=, this](OperationResult result) { happened += name(result); });
        connect(this, &MountManager::signalFinish, this, [=, this](OperationResult result, char letter) {
            happened += QLatin1String("end: ") + name(result) + QLatin1Char(' ') + QLatin1Char(letter ? letter : '-');
        });
        connect(this, &MountManager::signalActivateRedButton, this, [this] { happened += QStringLiteral("red button"); });
    }

    using MountManager::isBusy;
};
