// AutoMountRun.h
// Opens a user's objects one after the other when he logs on: every disk that is there, and the containers that he has
// marked for it.
#pragma once

#ifndef Q_MOC_RUN // it cannot read them
#include "objshell/opening/AutoMountDialog.h"
#include "objshell/opening/ObjectOpener.h"
#endif

#include <deque>
#include <map>
#include <memory>

struct ObjectKind;

class AutoMountRun final : public QObject {
    Q_OBJECT

public:
    AutoMountRun();
    ~AutoMountRun() override;

    // Success when it has begun or the user has to decide about something; its end comes with `finished`.
    ErrorCode autoMountAll();

    AutoMountDialog& dialog() { return m_dialog; }

    // When the service comes back it starts this program anew, for everything that is not open by then.
    void slotDisconnected();

signals:
    void finished();
    void helpRequested(const QString& topic);

private:
    struct Object {
        uint32_t id;
        AutoMountDialog::ObjectType type;
    };

    ErrorCode addObjects(const ObjectKind& kind);
    void addOpener(const ObjectKind& kind);
    ErrorCode mountNext();
    void goOn();
    bool isServiceThere() const;
    void setState(AutoMountDialog::ObjectState state, char letter = 0); // of the current object
    void slotFinish(MountManager::OperationResult result, char letter);
    void slotRepeatMount(uint32_t id, AutoMountDialog::ObjectType type);
    void slotBreakAutoMount();
    void stop() { m_queue.clear(); }

    AutoMountDialog m_dialog;
    std::map<AutoMountDialog::ObjectType, std::unique_ptr<ObjectOpener>> m_openers;
    std::deque<Object> m_queue;
    Object m_current{};
    bool m_is_opening = false;
};
