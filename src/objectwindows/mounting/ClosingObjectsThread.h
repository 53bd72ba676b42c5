// ClosingObjectsThread.h
// Closes encrypted objects one after the other, so that the windows need not wait for the service. None is forced:
// one that is in use stays open and is reported. Its owner starts it again only when it has ended, and lets
// it end before deleting it.
#pragma once

#include "common/system/SharedClass.h"

#include <QList>
#include <QString>
#include <QThread>

class ObjectManager;

struct ClosingObjectEntry {
    uint32_t id = 0;
    QString location;
    QString kindName; // in the user's language
};

class SHARED_CLASS ClosingObjectsThread final : public QThread {
    Q_OBJECT

public:
    explicit ClosingObjectsThread(ObjectManager& requests) : m_requests(requests) {}

    void setObjects(const QList<ClosingObjectEntry>& objects) { m_objects = objects; }

    // After `finished`. True when all were closed; otherwise the text, which is rich, tells what went wrong.
    bool getResult(QString& error_text) const;

signals:
    void signalSetObjectStateClosed(int id);

protected:
    void run() override;

private:
    bool close(uint32_t id, QString& error_text); // and waits until it is
    void addErrorMessage(const ClosingObjectEntry& object, const QString& error_text);

    ObjectManager& m_requests;
    QList<ClosingObjectEntry> m_objects;
    QString m_error_text;
    bool m_all_closed = true;
};
