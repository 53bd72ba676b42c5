// ObjectOpener.h
// Opens and closes the objects of one kind without a main window: it shows the failures, and sets off the red button
// when its password was typed.
#pragma once

#ifndef Q_MOC_RUN // it cannot read it
#include "objectwindows/mounting/MountManager.h"
#endif

class ObjectOpener final : public QObject {
    Q_OBJECT

public:
    // The window is the parent of all dialogs, if there is one.
    ObjectOpener(ObjectManager& requests, const MountTexts& texts, QWidget* window = nullptr);

    // Success when it has begun; then `finished` comes, never before these have returned.
    ErrorCode open(uint32_t id);
    ErrorCode close(uint32_t id, const QString& name);

    bool stopAsking() { return m_mount_manager.stopAsking(); } // true when a question was open; no `finished` comes then
    void hideProgress() { m_mount_manager.setShowProgress(false); }

signals:
    void finished(MountManager::OperationResult result, char letter);
    void failed(); // the user is being told; another password may still help
    void aboutToAsk();
    void redButtonPressed();
    void helpRequested(const QString& topic);

private:
    ErrorCode begun(ErrorCode result);
    void showError();
    void pressRedButton();

    ObjectManager& m_requests;
    QWidget* const m_window;
    MountManager m_mount_manager;
};
