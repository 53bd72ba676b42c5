// ObjectManager.h
// Requests that the windows of disks and of containers share. Each answers Success, or the code of
// the failure with a text for the user: the service's own code, InputOutput when it was not reached.
// What a request is to fill stays as it was when it fails, lists excepted: they hold what came before the failure.
// Each kind of objects derives a manager that adds its own requests, and hands over what the shared ones are
// called for it. A thread that closes objects shares the manager with the windows.
#pragma once

#include "client/objects/ObjectFullInfo.h"
#include "client/objects/ObjectRequests.h"
#include "client/requests/SendRequest.h"
#include "protocol/messages/CertificateMessages.h"
#include "protocol/messages/ServiceMessages.h"
#include "protocol/records/ObjectInfo.h"

#include <QStringList>

#include <atomic>

class KeyContainerCertList;
class KeyContainerPassword;
class KeyMaterial;
class Password;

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
    const ObjectRequests& kind() const { return m_requests; } // of objects

    // See ConnectionInterface. Without a connection nobody is in the way.
    TaskClaim claimTask(const QString& message_for_others, QString& text);

    // NotFound when no task was started. A task that failed is a success here: see the state.
    ErrorCode getStateProgress(ProgressInfo& info, QString& text);
    ErrorCode getTaskState(int& state, QString& text); // `text` also tells why a task failed
    ErrorCode cancelProgress(QString& text);

    ErrorCode getLettersList(QStringList& letters, QString& text); // free drive letters
    ErrorCode fillLettersList(QStringList& letters, QString& text); // none is a Failure

    // Languages are numbers of QLocale.
    ErrorCode getObjectList(uint16_t language, QList<ObjectFullInfo>& list, QString& text);
    ErrorCode getObjectInfo(uint16_t language, uint32_t id, ObjectFullInfo& info, QString& text);
    ErrorCode getObjectCertList(uint32_t id, QList<ObjectCertInfo>& list, QString& text);
    ErrorCode setUserScripts(uint32_t id, const ObjectFullInfo::UserScripts& scripts, QString& text);
    ErrorCode removeFromList(uint32_t id, QString& text);

    // These start a task of the service, which getStateProgress and getTaskState follow.
    ErrorCode mountWithServerCert(uint32_t id, char letter, QString& text); // with the computer's own certificates
    ErrorCode mountByKeyMaterial(uint32_t id, char letter, const KeyMaterial& key, QString& text);
    ErrorCode unmountObject(uint32_t id, bool force, QString& text);
    ErrorCode removeObject(uint32_t id, QString& text);
    ErrorCode removeAndDestroyObject(uint32_t id, uint16_t algorithm, QString& text);

    // `certificates` get access, and of the present ones only `kept` do not lose it. An empty password takes
    // the password protection away. NothingAvailable when the service cannot open the key: the program then
    // protects it anew itself, with the two requests below.
    ErrorCode changeProtection(uint32_t id, const CertList& certificates, const std::list<CertID>& kept, bool change_password,
                               const Password& password, QString& text);
    ErrorCode getKeyContainers(uint32_t id, KeyContainerCertList& certificates, KeyContainerPassword& password, QString& text);
    ErrorCode setKeyContainers(uint32_t id, const KeyContainerCertList& certificates, const KeyContainerPassword& password,
                               QString& text);

    ErrorCode getListRemoveAlgorithm(uint16_t language, QList<AlgorithmData>& list, QString& text);
    ErrorCode getListEncAlgorithm(uint16_t language, QList<AlgorithmData>& list, QString& text);

    // Appends those that the service offers for protecting objects; after a failure the ones before it.
    ErrorCode getCServerCertList(CertList& certs, QString& text);

    static void convertObjectInfo(const CPCryptoObjectInfo& in, ObjectFullInfo& out);
    static void toObjectCertInfoList(const std::vector<ProtectingCert>& certificates, QList<ObjectCertInfo>& out);

protected:
    enum TaskKind { CreateTask = 0, OpenTask = 1, CloseTask = 2, RemoveTask = 3 };

    explicit ObjectManager(const ObjectRequests& requests = {}) : m_requests(requests) {}
    ~ObjectManager() = default;

    ErrorCode sendRequest(const CPMessage& request, CPMessage& reply, CodeTexts refusals, QString& text);
    ErrorCode order(const CPMessage& request, CodeTexts refusals, QString& text); // that is answered by yes or no only
    ErrorCode startTask(TaskKind kind, const CPMessage& request, CodeTexts refusals, QString& text);
    ErrorCode describe(const CPMessage& request, CodeTexts refusals, ObjectFullInfo& info, QString& text);
    ErrorCode listCertificates(const CPMessage& request, CodeTexts refusals, QList<ObjectCertInfo>& list, QString& text);

    // Words the failure of the task that was started last.
    virtual void getTaskErrorText(uint16_t code, QString& text);

    std::atomic<int> m_task_kind = CreateTask; // of the task that was started last

private:
    ErrorCode getListAlgorithm(const CPMessage& request, QList<AlgorithmData>& list, QString& text);

    const ObjectRequests m_requests;
    ConnectionInterface* m_connection = nullptr; // the program's
    std::atomic<ErrorCode> m_last_error = Error::Success;
};
