// ContainerMounting.h
// Opens and closes containers: one at a time, or closes all of them one after the other. Whatever goes wrong is
// told to the user, or to the main window when that had asked.
#pragma once

#ifndef Q_MOC_RUN // it cannot read them
#include "objectwindows/mounting/MountManager.h"
#include "objectwindows/tiles/ClosingObjectsThread.h"
#include "plugins/container/plugin/ContainerRelocation.h"
#endif

class ContainerTiles;
struct ObjectTask;

class ContainerMounting final : public QObject {
    Q_OBJECT

public:
    ContainerMounting(ContainerTiles& tiles, QObject* parent);
    ~ContainerMounting() override;

    void openContainer(uint32_t id, const QString& password = {}); // without one the user may be asked
    void closeContainer(uint32_t id, bool force = false);
    void openObject(ObjectTask& task); // or closes it; the task keeps to this until it is finished
    bool closeAllObjects(); // false when none is open
    void stop();            // watches no longer what the service does

    void retranslateUi() { m_mount_manager.retranslateUi(); }

public slots:
    void slotDoubleClickObject(uint32_t id);

signals:
    void signalFinishClosingObjectsOperation(bool all_closed, QString error_text);
    void signalActivateRedButton();
    void signalHelpRequested(QString topic);

private:
    enum CloseAnswer { None, Retry, Force };

    void slotContNotify(MountManager::OperationResult result, char letter);
    void slotContFinish(MountManager::OperationResult result);
    void slotShowMountWizard();
    void slotSetObjectStateClosed(int id);
    void slotFinishedClosingObjectsThread();

    bool isBusy() const { return m_mount_manager.isBusy() || m_relocation.isRunning() || m_closing_thread.isRunning(); }
    ErrorCode mountOrRelocate(uint32_t id, const QString& password);
    void onOpened(uint32_t id, char letter);
    void onFailed(uint32_t id);
    CloseAnswer askAboutForce();
    void restoreState(uint32_t id);
    void report(ErrorCode code, const QString& text);
    void finishPendingRequest(ErrorCode code, const QString& text = {});

    ContainerTiles& m_tiles;
    ContainerRelocation m_relocation;
    MountManager m_mount_manager;
    ClosingObjectsThread m_closing_thread;
    ObjectTask* m_pending_request = nullptr; // the main window's
    bool m_closing = false; // what the mount manager does; otherwise it opens
    CloseAnswer m_close_answer = None; // to the question about the close that has just failed
};
