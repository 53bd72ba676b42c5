// ObjectManager.h
// Requests that the windows of disks and of containers share. Each answers Success, or the code of
// the failure with a text for the user: the service's own code, InputOutput when it was not reached.
// A thread that closes objects shares the manager with the windows.
#pragma once

#include "client/objects/ObjectFullInfo.h"
#include "protocol/messages/CertificateMessages.h"
#include "protocol/messages/ServiceMessages.h"
#include "protocol/records/ObjectInfo.h"
#include "protocol/requests/ConnectionInterface.h"
#include "protocol/requests/ErrorExpounder.h"

#include <QStringList>

#include <atomic>

class ObjectManager {
public:
    struct AlgorithmData {
        uint16_t id = 0;
        QString name;
        QString description;
    };

    // Of the task that the service runs for this program.
    struct ProgressInfo {
        int state = 0; // a TaskProgressInfo::State
        uint16_t stageCount = 0;
        uint16_t currentStage = 0; // from 1
        uint64_t total = 0;        // of the stage
        uint64_t position = 0;
        ErrorCode errorCode = Error::Success;
        QString errorText; // only of a failed task
    };

    void setConnection(ConnectionInterface* connection) { m_connection = connection; }
    ConnectionInterface* connection() const { return m_connection; }
    ErrorCode lastError() const { return m_last_error; }

    // NotFound when no task was started. A task that failed is a success here: see the state.
    ErrorCode getStateProgress(ProgressInfo& info, QString& text);
    ErrorCode getTaskState(int& state, QString& text); // `text` also tells why a task failed
    ErrorCode cancelProgress(QString& text);

    ErrorCode getLettersList(QStringList& letters, QString& text, bool flag = false); // free drive letters
    ErrorCode fillLettersList(QStringList& letters, QString& text, bool flag = false); // none is a Failure

    // Languages are numbers of QLocale.
    ErrorCode getListRemoveAlgorithm(uint16_t language, QList<AlgorithmData>& list, QString& text);
    ErrorCode getListEncAlgorithm(uint16_t language, QList<AlgorithmData>& list, QString& text, bool flag = false);

    // Appends those that the service offers for protecting objects; after a failure the ones before it.
    ErrorCode getCServerCertList(CertList& certs, QString& text);

    static void convertObjectInfo(const CPCryptoObjectInfo& in, ObjectFullInfo& out);
    static void toObjectCertInfoList(const std::vector<ProtectingCert>& certificates, QList<ObjectCertInfo>& out);
    static bool isCertificateUsable(const CertID& id); // the user has its private key

protected:
    enum TaskKind { CreateTask = 0, OpenTask = 1, CloseTask = 2, RemoveTask = 3 };

    ObjectManager() = default;
    ~ObjectManager() = default;

    ErrorCode sendRequest(const CPMessage& request, CPMessage& reply, const ErrorExpounder& expounder, QString& text,
                          bool flag = false);

    // Words the failure of the task that was started last.
    virtual void getTaskErrorText(uint16_t code, QString& text) = 0;

    std::atomic<int> m_task_kind = CreateTask; // of the task that was started last

private:
    ErrorCode getListAlgorithm(const CPMessage& request, QList<AlgorithmData>& list, QString& text, bool flag);

    ConnectionInterface* m_connection = nullptr; // the program's
    std::atomic<ErrorCode> m_last_error = Error::Success;
};
