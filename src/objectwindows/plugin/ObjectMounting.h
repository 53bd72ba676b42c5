// ObjectMounting.h
// Opens and closes the objects of a plug-in: one at a time, or closes all of them one after the other. Whatever goes
// wrong is told to the user, or to the main window when that had asked.
#pragma once

#ifndef Q_MOC_RUN // it cannot read them
#include "common/system/SharedClass.h"
#include "objectwindows/mounting/ClosingObjectsThread.h"
#include "objectwindows/mounting/MountManager.h"
#endif

#include <functional>

class ObjectTiles;
struct ObjectTask;

class SHARED_CLASS ObjectMounting final : public QObject {
    Q_OBJECT

public:
    // Asks the user where the storage of an object is now, and tells the service. Cancelled when he gives up; NotFound
    // when the object has gone, which he knows then.
    using Relocation = std::function<ErrorCode(uint32_t id)>;

    ObjectMounting(ObjectTiles& tiles, const MountTexts& texts, QObject* parent);
    ~ObjectMounting() override;

    void open(uint32_t id, const QString& password = {}); // without one the user may be asked
    void close(uint32_t id, bool force = false);
    void openObject(ObjectTask& task); // or closes it; the task keeps to this until it is finished
    bool closeAllObjects(); // false when none is open
    void stop();            // watches no longer what the service does

    void setRelocation(const Relocation& relocate) { m_relocate = relocate; } // for objects whose storage can be moved
    void retranslateUi() { m_mount_manager.retranslateUi(); }

public slots:
    void slotDoubleClickObject(uint32_t id);

signals:
    void signalFinishClosingObjectsOperation(bool all_closed, QString error_text);
    void signalActivateRedButton();
    void signalHelpRequested(QString topic);

private:
    enum CloseAnswer { None, Retry, Force };

    void slotNotify(MountManager::OperationResult result, char letter);
    void slotFinish(MountManager::OperationResult result);
    void slotShowMountWizard();
    void slotSetObjectStateClosed(int id);
    void slotFinishedClosingObjectsThread();

    bool isBusy() const { return m_mount_manager.isBusy() || m_relocating || m_closing_thread.isRunning(); }
    ErrorCode relocate(uint32_t id);
    ErrorCode mountOrRelocate(uint32_t id, const QString& password);
    void onOpened(uint32_t id, char letter);
    void onFailed(uint32_t id);
    CloseAnswer askAboutForce();
    void restoreState(uint32_t id);
    void report(ErrorCode code, const QString& text);
    void finishPendingRequest(ErrorCode code, const QString& text = {});

    ObjectTiles& m_tiles;
    Relocation m_relocate;
    bool m_relocating = false; // the user is being asked
    MountManager m_mount_manager;
    ClosingObjectsThread m_closing_thread;
    ObjectTask* m_pending_request = nullptr; // the main window's
    bool m_closing = false; // what the mount manager does; otherwise it opens
    CloseAnswer m_close_answer = None; // to the question about the close that has just failed
};
