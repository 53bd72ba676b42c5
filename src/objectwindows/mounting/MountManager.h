// MountManager.h
// Opens and closes one encrypted object for a window: asks for what is missing, unwraps the key in this
// process, sends only the key, and watches the service's task until it ends. Disks and containers differ in the
// requests and in the texts that the owner hands over.
//
// `mountObject` and `unmountObject` answer Success when the work has begun (or the object is open already);
// its end comes with `signalNotify`, on which receivers show errors, and then `signalFinish`. After any other
// answer there are no signals. A password that the service refuses is asked for again: then `signalNotify`
// comes with Failed, and the work goes on.
#pragma once

#include "client/objects/ObjectFullInfo.h"
#include "client/requests/ConnectionInterface.h"
#include "common/results/ErrorCode.h"
#include "common/system/SharedClass.h"

#include <QObject>
#include <QPointer>
#include <QTimer>

class AddComponentDialog;
class KeyMaterial;
class MountWizard;
class ObjectManager;

// In English; the translations have the context that is named here.
struct MountTexts {
    const char* context;
    const char* help_topic;
    const char* picture; // of the dialog that asks
    const char* title;
    const char* ask_for_password;
    const char* ask_for_letter;
    const char* location; // the caption of the object's path or device
    const char* certificate_not_found; // each of these two replaces the question
    const char* letter_in_use;         // "%1" becomes the letter
    const char* opening;
    const char* closing;
};

class SHARED_CLASS MountManager : public QObject {
    Q_OBJECT

public:
    enum OperationResult { Opened = 0, Closed = 1, Cancelled = 2, Failed = 3 };
    Q_ENUM(OperationResult)

    // `texts` outlive it. The parent is that of the dialogs; it does not own this.
    MountManager(ObjectManager& requests, const MountTexts& texts, QWidget* parent = nullptr);
    ~MountManager() override;

    // Without a password the user is asked for one, unless a certificate opens the object. Error::Cancelled when
    // the user gave up or typed the red button's password; Busy while another object is being worked on, also by others.
    ErrorCode mountObject(uint32_t id, const QString& password = {});
    ErrorCode unmountObject(uint32_t id, const QString& name, bool force);

    // Drops the work in hand without a signal, closing every dialog. The service's task goes on.
    void stop();
    bool stopAsking(); // the same, but only while the user is being asked; false at other times

    bool isBusy() const { return m_claim != nullptr; }
    static QString busyText(); // tells the user to wait
    uint32_t objectId() const { return m_object_id; } // of the last operation
    QString objectName() const; // for users; empty until the service has told it
    char getLetter() const { return m_letter; }        // 0 for none
    const QString& errorText() const { return m_error_text; }
    ErrorCode lastErrorCode() const; // of the last request or task about objects of this kind

    void setShowProgress(bool show) { m_show_progress = show; } // the wait dialog; at first it is shown
    void hideHelpButton();
    void retranslateUi();

signals:
    void signalNotify(MountManager::OperationResult result, char letter);
    void signalFinish(MountManager::OperationResult result, char letter);
    void signalHelpRequested(const QString& help_id);
    void signalShowMountWizard(); // just before the user is asked
    void signalActivateRedButton(); // its password was typed; nothing has been sent

private:
    enum Operation { OpenByPassword, OpenByCertificates, Close };

    ErrorCode openObject(const QString& password);
    ErrorCode openByCertificates();
    ErrorCode openByPassword(bool certificates_failed = false); // that the user types
    ErrorCode askUser();
    bool isRedButtonPassword(const QString& password);
    ErrorCode requestMount(const QString& password);
    bool isOpenByNow();
    ErrorCode mountWithKeyContainers(const QString& password);
    ErrorCode unwrapKey(const QString& password, KeyMaterial& key);
    bool prepareMountWizard(bool with_password);

    void slotStateProcess();
    void followTask();
    void askAgain();
    void finish(OperationResult result);

    bool begin(uint32_t id);
    ErrorCode begun(ErrorCode result);
    ErrorCode watch(ErrorCode accepted); // the service's task, when it has one
    void setWaitText(const QString& title, const QString& detail); // and shows the wait dialog
    QString text(const char* source) const;
    QString waitTitle() const { return text(m_operation == Close ? m_texts.closing : m_texts.opening); }
    void pause();

    ObjectManager& m_requests;
    const MountTexts& m_texts;
    Operation m_operation = OpenByPassword;
    uint32_t m_object_id = 0;
    ObjectFullInfo m_object; // that was opened last
    char m_letter = 0;
    QPointer<MountWizard> m_mount_wizard;
    QPointer<AddComponentDialog> m_wait_dialog;
    QTimer m_timer; // runs while the service works
    QString m_error_text; // of the last failure
    bool m_show_progress = true;
    TaskClaim m_claim; // from the start of an operation to `signalFinish`
    bool m_stopped = false; // the operation, which may still have to come back from a request or a dialog
};
