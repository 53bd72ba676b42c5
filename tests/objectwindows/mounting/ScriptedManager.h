// ScriptedManager.h
// Opens an object whose service answers what the test wrote down. Its keys are wrapped as real ones are,
// and `happened` tells everything that reached the service or the owner, in order.
#pragma once

#include "common/memory/Password.h"
#include "crypto/keys/KeyContainerCertList.h"
#include "crypto/keys/KeyContainerPassword.h"
#include "objectwindows/mounting/MountManager.h"
#include "objectwindows/mounting/MountWizard.h"
#include "protocol/messages/SessionMessages.h"

#include <QPixmap>
#include <deque>
#include <functional>

class ScriptedManager final : public MountManager {
public:
    explicit ScriptedManager(QWidget* parent = nullptr) : MountManager(parent)
    {
        static const char* const results[] = {"opened", "closed", "cancelled", "failed"};
        const auto name = [](OperationResult result) { return QLatin1String(results[result]); };
        connect(this, &MountManager::signalNotify, this, [=, this](OperationResult result) { happened += name(result); });
        connect(this, &MountManager::signalFinish, this, [=, this](OperationResult result, char letter) {
            happened += QLatin1String("end: ") + name(result) + QLatin1Char(' ') + QLatin1Char(letter ? letter : '-');
        });
        connect(this, &MountManager::signalActivateRedButton, this, [this] { happened += QStringLiteral("red button"); });
        key.fill(0x5A);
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

    ErrorCode lastErrorCode() const override { return Error::Failure; }

    QStringList happened;
    KeyMaterial key;
    KeyContainerPassword password_container;
    KeyContainerCertList certificate_container;
    bool has_password = false, has_certificates = false;
    int object_state = 2;
    char object_letter = 'F';
    QStringList free_letters{QStringLiteral("E"), QStringLiteral("F")};
    std::vector<uint8_t> red_button_digest; // empty: there is none
    ErrorCode load_result = Error::Success;
    ErrorCode server_result = Error::NothingAvailable;
    ErrorCode request_result = Error::Success;
    std::deque<int> task_states; // when all are told, the service cannot be reached
    std::function<void()> when_unreachable = [] {};
    std::function<void()> when_asked_for_the_red_button = [] {};

private:
    ErrorCode loadObjectInfo(QString& error) override
    {
        error = load_result == Error::Success ? QString() : QStringLiteral("no such object");
        m_object_texts = {QStringLiteral("Letters.ovk"), QStringLiteral("C:\\Data\\Letters.ovk"), QStringLiteral("Letters"),
                          QStringLiteral("All letters of the year")};
        m_certificate_protected = has_certificates;
        m_password_protected = has_password;
        m_letter = object_letter;
        m_object_state = object_state;
        return load_result;
    }
    ErrorCode requestUnmount(uint32_t id, bool force, QString& error) override
    {
        happened += QStringLiteral("close %1%2").arg(id).arg(force ? QStringLiteral(" by force") : QString());
        error = QStringLiteral("refused");
        return request_result;
    }
    ErrorCode getOperationState(int& state, QString& error) override
    {
        if (task_states.empty()) {
            when_unreachable();
            error = QStringLiteral("no answer");
            return Error::InputOutput;
        }
        state = task_states.front();
        task_states.pop_front();
        if (state == TaskProgressInfo::Failed)
            error = QStringLiteral("the driver refused");
        return Error::Success;
    }
    ErrorCode getRBWrongPassHash(std::vector<uint8_t>& digest) override
    {
        when_asked_for_the_red_button();
        digest = red_button_digest;
        return digest.empty() ? Error::NotConnected : Error::Success;
    }
    ErrorCode getKeyContainers(uint32_t, KeyContainerCertList& certificates, KeyContainerPassword& password, QString&) override
    {
        certificates = certificate_container;
        password = password_container;
        return Error::Success;
    }
    ErrorCode mountByKeyMaterial(uint32_t id, char letter, const KeyMaterial& unwrapped, QString& error) override
    {
        const bool right = unwrapped.length() == key.length() && std::equal(key.data(), key.data() + key.length(), unwrapped.data());
        happened += QStringLiteral("open %1 at %2%3").arg(id).arg(QLatin1Char(letter)).arg(right ? QString() : QStringLiteral(" with a wrong key"));
        error = QStringLiteral("refused");
        return request_result;
    }
    ErrorCode mountWithServerCert(uint32_t, char letter, QString&) override
    {
        if (server_result == Error::Success)
            happened += QStringLiteral("the computer opens at %1").arg(QLatin1Char(letter));
        return server_result;
    }
    bool prepareMountWizard(bool with_password, QString& error) override
    {
        if (free_letters.isEmpty()) {
            error = QStringLiteral("no letter is free");
            return false;
        }
        m_mount_wizard->setHelpId(QStringLiteral("work_cont"));
        m_mount_wizard->prepare(QStringLiteral("Open"), QStringLiteral("How?"), QStringLiteral("Path:"), free_letters,
                                with_password, QPixmap(QStringLiteral(":/wizard_logo/cont_logo.png")));
        m_mount_wizard->setObjectInfo(m_object_texts.location, m_object_texts.label, m_object_texts.description);
        return true;
    }
    void onCertificateNotFound() override { m_mount_wizard->setMessage(QStringLiteral("No certificate opens it")); }
    void onLetterInUse(char letter) override { m_mount_wizard->setMessage(QStringLiteral("%1 is in use").arg(QLatin1Char(letter))); }
    QString waitTitle() const override { return m_operation == Close ? QStringLiteral("Close:") : QStringLiteral("Open:"); }
};
