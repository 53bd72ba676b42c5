#include "objectwindows/mounting/MountManager.h"

#include "client/objects/ObjectFullInfo.h"
#include "crypto/keys/KeyContainerCertList.h"
#include "crypto/keys/KeyContainerPassword.h"
#include "gui/passwords/PasswordDigest.h"
#include "gui/passwords/ToPassword.h"
#include "gui/passwords/WipeString.h"
#include "gui/progress/AddComponentDialog.h"
#include "objectwindows/mounting/MountWizard.h"
#include "protocol/messages/SessionMessages.h"

MountManager::MountManager(QWidget* parent)
    : m_mount_wizard(new MountWizard(parent)), m_wait_dialog(new AddComponentDialog(parent))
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
    m_busy = m_busy && !m_timer.isActive();
    m_stopped = true;
    pause();
    if (m_mount_wizard && m_mount_wizard->isVisible())
        m_mount_wizard->reject();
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
    m_object_texts.location = name;
    setWaitText(waitTitle(), name);
    return begun(watch(requestUnmount(id, force, m_error_text)));
}

QString MountManager::busyText()
{
    return tr("Another cryptoobject is being opened or closed. Please wait until this is done.");
}

bool MountManager::begin(uint32_t id)
{
    if (m_busy) {
        m_error_text = busyText();
        return false;
    }
    m_busy = true;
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
    m_busy = false;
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
    const ErrorCode loaded = loadObjectInfo(m_error_text);
    if (loaded != Error::Success)
        return loaded;
    if (m_object_state == ObjectFullInfo::Open) {
        finish(Opened);
        return Error::Success;
    }
    if (m_password_protected && !password.isEmpty())
        return requestMount(password);
    if (m_certificate_protected) {
        const ErrorCode result = openByCertificates();
        if (result == Error::Success || result == Error::Cancelled || !m_password_protected)
            return result;
    }
    if (m_password_protected)
        return openByPassword();
    m_error_text = tr("Mount error: Unknown protection type");
    return Error::Failure;
}

ErrorCode MountManager::openByCertificates()
{
    m_operation = OpenByCertificates;
    if (!prepareMountWizard(false, m_error_text))
        return Error::Failure;
    if (m_mount_wizard->selectLetter(m_letter) != 0) {
        if (m_letter)
            onLetterInUse(m_letter);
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
    if (!prepareMountWizard(true, m_error_text))
        return Error::Failure;
    if (certificates_failed)
        onCertificateNotFound();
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
    return getRBWrongPassHash(digest) == Error::Success && digest == passwordDigest(password);
}

ErrorCode MountManager::requestMount(const QString& password)
{
    if (m_stopped)
        return Error::Cancelled;
    setWaitText(waitTitle(), m_object_texts.detail);
    return watch(mountWithKeyContainers(password));
}

ErrorCode MountManager::mountWithKeyContainers(const QString& password)
{
    if (m_operation == OpenByCertificates) {
        const ErrorCode result = mountWithServerCert(m_object_id, m_letter, m_error_text);
        if (result != Error::NothingAvailable)
            return result;
    }
    KeyMaterial key;
    const ErrorCode result = unwrapKey(password, key);
    return result == Error::Success ? mountByKeyMaterial(m_object_id, m_letter, key, m_error_text) : result;
}

ErrorCode MountManager::unwrapKey(const QString& password, KeyMaterial& key)
{
    KeyContainerCertList by_certificates;
    KeyContainerPassword by_password;
    ErrorCode result = getKeyContainers(m_object_id, by_certificates, by_password, m_error_text);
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
        m_busy = false;
}

void MountManager::followTask()
{
    int state = TaskProgressInfo::NotStarted;
    const ErrorCode result = getOperationState(state, m_error_text);
    if (m_stopped)
        return;
    if (result != Error::Success)
        return finish(Failed);
    switch (state) {
    case TaskProgressInfo::NotStarted:
    case TaskProgressInfo::Cancelled: return finish(Cancelled);
    case TaskProgressInfo::Done: return finish(m_operation == Close ? Closed : Opened);
    case TaskProgressInfo::Failed:
        if (m_operation == Close || !m_password_protected)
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
    m_busy = false;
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

void MountManager::pause()
{
    m_timer.stop();
    if (m_wait_dialog)
        m_wait_dialog->close();
}
