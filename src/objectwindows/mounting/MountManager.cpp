#include "objectwindows/mounting/MountManager.h"

#include "client/objects/ObjectManager.h"
#include "client/service/ServiceRequests.h"
#include "crypto/keys/KeyContainerCertList.h"
#include "crypto/keys/KeyContainerPassword.h"
#include "gui/passwords/PasswordDigest.h"
#include "gui/passwords/ToPassword.h"
#include "gui/passwords/WipeString.h"
#include "gui/progress/AddComponentDialog.h"
#include "gui/system/ApplicationProperties.h"
#include "gui/windows/SharpScreens.h"
#include "objectwindows/mounting/MountWizard.h"
#include "protocol/messages/SessionMessages.h"

#include <QFileInfo>

MountManager::MountManager(ObjectManager& requests, const MountTexts& texts, QWidget* parent)
    : m_requests(requests),
      m_texts(texts),
      m_mount_wizard(new MountWizard(parent)),
      m_wait_dialog(new AddComponentDialog(parent))
{
    m_timer.setInterval(300);
    m_timer.setSingleShot(true); // it rests while its slot runs, which can take long and lets events in
    connect(&m_timer, &QTimer::timeout, this, &MountManager::slotStateProcess);
    connect(m_mount_wizard, &MountWizard::signalHelpRequested, this, &MountManager::signalHelpRequested);
}

// The parent may have taken the dialogs along already.
MountManager::~MountManager()
{
    delete m_wait_dialog;
    delete m_mount_wizard;
}

// A request or a dialog that still waits lets the work end as soon as it comes back.
void MountManager::stop()
{
    if (m_timer.isActive())
        m_claim.reset();
    m_stopped = true;
    pause();
    if (m_mount_wizard && m_mount_wizard->isVisible())
        m_mount_wizard->reject();
}

bool MountManager::stopAsking()
{
    const bool is_asking = m_mount_wizard && m_mount_wizard->isVisible();
    if (is_asking)
        stop();
    return is_asking;
}

void MountManager::hideHelpButton()
{
    m_mount_wizard->hideHelpButton();
}

void MountManager::retranslateUi()
{
    m_mount_wizard->retranslateUi();
}

ErrorCode MountManager::mountObject(uint32_t id, const QString& password)
{
    return begin(id) ? begun(openObject(password)) : Error::Busy;
}

ErrorCode MountManager::unmountObject(uint32_t id, const QString& name, bool force)
{
    if (!begin(id))
        return Error::Busy;
    m_operation = Close;
    setWaitText(waitTitle(), name);
    return begun(watch(m_requests.unmountObject(id, force, m_error_text)));
}

ErrorCode MountManager::lastErrorCode() const
{
    return m_requests.lastError();
}

QString MountManager::busyText()
{
    return tr("Another cryptoobject is being opened or closed. Please wait until this is done.");
}

QString MountManager::objectName() const
{
    if (m_object.id != m_object_id)
        return {};
    return m_object.type == ObjectFullInfo::Container ? QFileInfo(m_object.location).fileName() : m_object.location;
}

bool MountManager::begin(uint32_t id)
{
    TaskClaim claim = m_requests.claimTask(busyText(), m_error_text);
    if (!claim)
        return false;
    m_claim = std::move(claim);
    m_stopped = false;
    m_object_id = id;
    m_error_text.clear();
    return true;
}

// Whatever did not lead to work of the service is over.
ErrorCode MountManager::begun(ErrorCode result)
{
    if (m_timer.isActive())
        return result;
    pause();
    m_claim.reset();
    return m_stopped ? Error::Cancelled : result;
}

ErrorCode MountManager::watch(ErrorCode accepted)
{
    if (accepted == Error::Success && !m_stopped)
        m_timer.start();
    return accepted;
}

ErrorCode MountManager::openObject(const QString& password)
{
    m_operation = OpenByPassword;
    setWaitText(tr("Prepare..."), {});
    const ErrorCode loaded = m_requests.getObjectInfo(interfaceLanguage(), m_object_id, m_object, m_error_text);
    if (loaded != Error::Success)
        return loaded;
    m_letter = m_object.letter;
    if (m_object.state == ObjectFullInfo::Open) {
        finish(Opened);
        return Error::Success;
    }
    const bool by_password = m_object.protection & ObjectFullInfo::ByPassword;
    if (by_password && !password.isEmpty())
        return requestMount(password);
    if (m_object.protection & ObjectFullInfo::ByCertificates) {
        const ErrorCode result = openByCertificates();
        if (result == Error::Success || result == Error::Cancelled || !by_password)
            return result;
    }
    if (by_password)
        return openByPassword();
    m_error_text = tr("Mount error: Unknown protection type");
    return Error::Failure;
}

ErrorCode MountManager::openByCertificates()
{
    m_operation = OpenByCertificates;
    if (!prepareMountWizard(false))
        return Error::Failure;
    if (m_mount_wizard->selectLetter(m_letter) != 0) {
        if (m_letter)
            m_mount_wizard->setMessage(text(m_texts.letter_in_use).arg(QLatin1Char(m_letter)));
        const ErrorCode answer = askUser();
        if (answer != Error::Success)
            return answer;
        m_letter = m_mount_wizard->getLetter();
    }
    return requestMount({});
}

ErrorCode MountManager::openByPassword(bool certificates_failed)
{
    m_operation = OpenByPassword;
    if (!prepareMountWizard(true))
        return Error::Failure;
    if (certificates_failed)
        m_mount_wizard->setMessage(text(m_texts.certificate_not_found));
    m_mount_wizard->selectLetter(m_letter);
    const ErrorCode answer = askUser();
    if (answer != Error::Success)
        return answer;

    const WipedString password(m_mount_wizard->getPassword());
    m_mount_wizard->wipePassword();
    if (isRedButtonPassword(password)) {
        emit signalActivateRedButton();
        return Error::Cancelled;
    }
    m_letter = m_mount_wizard->getLetter();
    return requestMount(password);
}

bool MountManager::prepareMountWizard(bool with_password)
{
    QStringList letters;
    if (m_requests.fillLettersList(letters, m_error_text) != Error::Success)
        return false;
    m_mount_wizard->setHelpId(QLatin1String(m_texts.help_topic));
    m_mount_wizard->prepare(text(m_texts.title), text(with_password ? m_texts.ask_for_password : m_texts.ask_for_letter),
                            text(m_texts.location), letters, with_password, sharpPicture(QLatin1String(m_texts.picture)));
    m_mount_wizard->setObjectInfo(m_object.location, m_object.label, m_object.description);
    return true;
}

ErrorCode MountManager::askUser()
{
    emit signalShowMountWizard();
    pause();
    const bool accepted = !m_stopped && m_mount_wizard->exec() == QDialog::Accepted;
    return accepted && !m_stopped ? Error::Success : Error::Cancelled;
}

bool MountManager::isRedButtonPassword(const QString& password)
{
    std::vector<uint8_t> digest;
    return ServiceRequests(m_requests.connection()).getRBWrongPassHash(digest) == Error::Success && digest == passwordDigest(password);
}

ErrorCode MountManager::requestMount(const QString& password)
{
    if (m_stopped)
        return Error::Cancelled;
    setWaitText(waitTitle(), objectName());
    const ErrorCode result = watch(mountWithKeyContainers(password));
    if (result != Error::Busy || !isOpenByNow())
        return result;
    finish(Opened);
    return Error::Success;
}

// Another window may have opened it while this one asked for the password.
bool MountManager::isOpenByNow()
{
    ObjectFullInfo now;
    QString error;
    const ErrorCode result = m_requests.getObjectInfo(interfaceLanguage(), m_object_id, now, error);
    if (result != Error::Success || now.state != ObjectFullInfo::Open || m_stopped)
        return false;
    m_letter = now.letter;
    return true;
}

ErrorCode MountManager::mountWithKeyContainers(const QString& password)
{
    if (m_operation == OpenByCertificates) {
        const ErrorCode result = m_requests.mountWithServerCert(m_object_id, m_letter, m_error_text);
        if (result != Error::NothingAvailable)
            return result;
    }
    KeyMaterial key;
    const ErrorCode result = unwrapKey(password, key);
    return result == Error::Success ? m_requests.mountByKeyMaterial(m_object_id, m_letter, key, m_error_text) : result;
}

ErrorCode MountManager::unwrapKey(const QString& password, KeyMaterial& key)
{
    KeyContainerCertList by_certificates;
    KeyContainerPassword by_password;
    ErrorCode result = m_requests.getKeyContainers(m_object_id, by_certificates, by_password, m_error_text);
    if (result != Error::Success)
        return result;
    if (m_operation == OpenByCertificates) {
        result = by_certificates.decrypt(CertStoreID(CurrentUserStore, L"MY"), key);
        if (result != Error::Success)
            m_error_text = QObject::tr("Open error: certificate not found.");
    } else {
        result = by_password.decrypt(toPassword(password), key);
        if (result != Error::Success)
            m_error_text = QObject::tr("Open error: wrong password.\nCheck CAPS LOCK button state and input language.");
    }
    return result;
}

void MountManager::slotStateProcess()
{
    followTask();
    if (m_stopped)
        m_claim.reset();
}

void MountManager::followTask()
{
    int state = TaskProgressInfo::NotStarted;
    const ErrorCode result = m_requests.getTaskState(state, m_error_text);
    if (m_stopped)
        return;
    if (result != Error::Success)
        return finish(Failed);
    switch (state) {
    case TaskProgressInfo::NotStarted:
    case TaskProgressInfo::Cancelled: return finish(Cancelled);
    case TaskProgressInfo::Done: return finish(m_operation == Close ? Closed : Opened);
    case TaskProgressInfo::Failed:
        if (m_operation == Close || !(m_object.protection & ObjectFullInfo::ByPassword))
            return finish(Failed);
        return askAgain();
    default: m_timer.start();
    }
}

void MountManager::askAgain()
{
    pause();
    const bool by_certificates = m_operation == OpenByCertificates;
    if (!by_certificates)
        emit signalNotify(Failed, m_letter);
    if (m_stopped)
        return;
    const ErrorCode result = openByPassword(by_certificates);
    if (result != Error::Success && !m_stopped)
        finish(result == Error::Cancelled ? Cancelled : Failed);
}

void MountManager::finish(OperationResult result)
{
    pause();
    emit signalNotify(result, m_letter);
    if (m_stopped)
        return;
    m_claim.reset();
    emit signalFinish(result, m_letter);
}

void MountManager::setWaitText(const QString& title, const QString& detail)
{
    if (!m_show_progress)
        return;
    m_wait_dialog->setText(title);
    m_wait_dialog->setElidedText(detail);
    if (m_wait_dialog->isHidden())
        m_wait_dialog->showAtOnce();
    else
        m_wait_dialog->repaint();
}

QString MountManager::text(const char* source) const
{
    return QCoreApplication::translate(m_texts.context, source);
}

void MountManager::pause()
{
    m_timer.stop();
    if (m_wait_dialog)
        m_wait_dialog->close();
}
