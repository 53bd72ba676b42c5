// ObjectJob.h
// What Explorer's menu and the arrival of a drive ask for: one object is opened or closed, and the drive that came of
// it is shown.
#pragma once

#ifndef Q_MOC_RUN // it cannot read it
#include "objshell/opening/ObjectOpener.h"
#endif

class ObjectJob final : public QObject {
    Q_OBJECT

public:
    ObjectJob();

    // Each answers Success when the work has begun; its end comes with `finished`. Otherwise there is nothing more to
    // do, and the user knows of what went wrong.
    ErrorCode openContainerByPath(const QString& path); // of any file; a new one joins the user's list
    ErrorCode closeContainerByPath(const QString& path);
    ErrorCode openContainerAndShow(const QString& path); // one that is open already is only shown
    ErrorCode openDisk(uint32_t id) { return m_disks.open(id); }

signals:
    void finished();
    void helpRequested(const QString& topic);

private:
    ErrorCode openUnlistedContainer(const QString& path, const QList<ObjectFullInfo>& list);
    ErrorCode showOpenContainer(uint32_t id) const;
    void slotFinish(MountManager::OperationResult result, char letter);

    ObjectOpener m_containers, m_disks;
};
