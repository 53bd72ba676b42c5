// ClosingObjectsThread.h
// Closes encrypted objects one after the other, so that the windows need not wait for the service.
// Each kind of objects brings its own requests. Its owner starts it again only when it has ended, and lets
// it end before deleting it.
#pragma once

#include "common/results/ErrorCode.h"

#include <QList>
#include <QString>
#include <QThread>

struct ClosingObjectEntry {
    uint32_t id = 0;
    QString location;
    QString kindName; // in the user's language
};

class ClosingObjectsThread : public QThread {
    Q_OBJECT

public:
    void setObjects(const QList<ClosingObjectEntry>& objects) { m_objects = objects; }

    // After `finished`. True when all were closed; otherwise the text, which is rich, tells what went wrong.
    bool getResult(QString& error_text) const;

signals:
    void signalSetObjectStateClosed(int id);

protected:
    void run() override;

    // Both run in this thread and answer Success or the code of a failure with its text.
    virtual ErrorCode closeObject(uint32_t id, QString& error_text) = 0; // asks the service to close it
    // A TaskProgressInfo::State; of a failed task the text tells why.
    virtual ErrorCode getCloseState(int& state, QString& error_text) = 0;

private:
    bool close(uint32_t id, QString& error_text); // and waits until it is
    void addErrorMessage(const ClosingObjectEntry& object, const QString& error_text);

    QList<ClosingObjectEntry> m_objects;
    QString m_error_text;
    bool m_all_closed = true;
};
