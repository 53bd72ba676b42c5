// MountManager.h
// Opens and closes one encrypted object for a window: asks for what is missing, unwraps the key in this
// process, sends only the key, and watches the service's task until it ends. Disks and containers each
// have a subclass that knows their requests and their texts.
//
// `mountObject` and `unmountObject` answer Success when the work has begun (or the object is open already);
// its end comes with `signalNotify`, on which receivers show errors, and then `signalFinish`. After any other
// answer there are no signals. A password that the service refuses is asked for again: then `signalNotify`
// comes with Failed, and the work goes on.
#pragma once

#include "common/results/ErrorCode.h"

#include <QObject>
#include <QPointer>
#include <QTimer>
#include <vector>

class AddComponentDialog;
class KeyContainerCertList;
class KeyContainerPassword;
class KeyMaterial;
class MountWizard;

class MountManager : public QObject {
    Q_OBJECT

public:
    enum OperationResult { Opened = 0, Closed = 1, Cancelled = 2, Failed = 3 };
    Q_ENUM(OperationResult)

    explicit MountManager(QWidget* parent = nullptr); // of the dialogs; it does not own the manager
    ~MountManager() override;

    // Without a password the user is asked for one, unless a certificate opens the object. Error::Cancelled when
    // the user gave up or typed the red button's password; Busy while another object is being worked on.
    ErrorCode mountObject(uint32_t id, const QString& password = {});
    ErrorCode unmountObject(uint32_t id, const QString& name, bool force);

    // Drops the work in hand without a signal, closing every dialog. The service's task goes on.
    void stop();

    bool isBusy() const { return m_busy; }
    static QString busyText(); // tells the user to wait
    uint32_t objectId() const { return m_object_id; } // of the last operation
    char getLetter() const { return m_letter; }        // 0 for none
    const QString& errorText() const { return m_error_text; }
    virtual ErrorCode lastErrorCode() const = 0; // of the subclass's last request or task

    void setShowProgress(bool show) { m_show_progress = show; } // the wait dialog; at first it is shown
    void hideHelpButton();
    void retranslateUi();

signals:
    void signalNotify(MountManager::OperationResult result, char letter);
    void signalFinish(MountManager::OperationResult result, char letter);
    void signalHelpRequested(const QString& help_id);
    void signalShowMountWizard(); // just before the user is asked
    void signalActivateRedButton(); // its password was typed; nothing has been sent

protected:
    enum Operation { OpenByPassword = 0, OpenByCertificates = 1, Close = 2 };

    struct ObjectTexts {
        QString detail; // what the wait dialog shows below its title
        QString location;
        QString label;
        QString description;
    };

    // What depends on the kind of object. Each answers Success, or a code and a text for the user in `error`.
    virtual ErrorCode loadObjectInfo(QString& error) = 0; // of m_object_id, into the members below
    virtual ErrorCode requestUnmount(uint32_t id, bool force, QString& error) = 0;
    virtual ErrorCode getOperationState(int& state, QString& error) = 0; // a TaskProgressInfo::State
    virtual ErrorCode getRBWrongPassHash(std::vector<uint8_t>& digest) = 0;

    // The keys as the service stores them; then opening with the key that was unwrapped from them.
    virtual ErrorCode getKeyContainers(uint32_t id, KeyContainerCertList& certificates, KeyContainerPassword& password,
                                       QString& error) = 0;
    virtual ErrorCode mountByKeyMaterial(uint32_t id, char letter, const KeyMaterial& key, QString& error) = 0;
    // With the computer's own certificates. NothingAvailable when none of them opens the object.
    virtual ErrorCode mountWithServerCert(uint32_t id, char letter, QString& error) = 0;

    // What the dialog shows for this object: MountWizard::setHelpId, prepare and setObjectInfo. False when it
    // cannot be shown, because no drive letter is free for example.
    virtual bool prepareMountWizard(bool with_password, QString& error) = 0;
    virtual void onCertificateNotFound() = 0;   // each of these two replaces the dialog's message
    virtual void onLetterInUse(char letter) = 0;
    virtual QString waitTitle() const = 0; // "Open …:" or "Close …:", by m_operation

    Operation m_operation = OpenByPassword;
    uint32_t m_object_id = 0;
    ObjectTexts m_object_texts;
    char m_letter = 0;
    bool m_certificate_protected = false;
    bool m_password_protected = false;
    int m_object_state = 0; // an ObjectFullInfo::State
    QPointer<MountWizard> m_mount_wizard;

private:
    ErrorCode openObject(const QString& password);
    ErrorCode openByCertificates();
    ErrorCode openByPassword(bool certificates_failed = false); // that the user types
    ErrorCode askUser();
    bool isRedButtonPassword(const QString& password);
    ErrorCode requestMount(const QString& password);
    ErrorCode mountWithKeyContainers(const QString& password);
    ErrorCode unwrapKey(const QString& password, KeyMaterial& key);

    void slotStateProcess();
    void followTask();
    void askAgain();
    void finish(OperationResult result);

    bool begin(uint32_t id);
    ErrorCode begun(ErrorCode result);
    ErrorCode watch(ErrorCode accepted); // the service's task, when it has one
    void setWaitText(const QString& title, const QString& detail); // and shows the wait dialog
    void pause();

    QPointer<AddComponentDialog> m_wait_dialog;
    QTimer m_timer; // runs while the service works
    QString m_error_text; // of the last failure
    bool m_show_progress = true;
    bool m_busy = false; // from the start of an operation to `signalFinish`
    bool m_stopped = false; // the operation, which may still have to come back from a request or a dialog
};
