// CertThreadSet.h
// Reads certificates from one source or from several at the same time. One that fails does not stop the others.
#pragma once

#include "common/system/SharedClass.h"
#include "picker/reading/CertThread.h"

class SHARED_CLASS CertThreadSet final : public QObject {
    Q_OBJECT

public:
    using QObject::QObject;

    // Instead of what still runs, which is forgotten. Without any thread the end comes at once.
    void start(std::vector<CertThread::Owner> threads);
    void forget(); // no signal comes of it any more
    bool isRunning() const { return m_running; }

    // Of what was started last: the last failure's code, and a line for each source that failed.
    ErrorCode lastError() const { return m_last_error; }
    const QString& errorLines() const { return m_error_lines; }

signals:
    void signalAddCatalog(ADNode node);
    void signalAddCert(Cert cert, QString path, int cert_prov); // lies in the store CertStoreID(cert_prov, path)
    void signalFinished(); // once for every start

private:
    void take_outcome(const CertThread* thread);
    void finish();

    std::vector<CertThread::Owner> m_threads; // that have not finished
    bool m_running = false;
    unsigned m_round = 0; // number of the start; signals of earlier ones may still be under way
    ErrorCode m_last_error = Error::Success;
    QString m_error_lines;
};
