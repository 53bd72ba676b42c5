// FindCertThreadSet.h
// Searches several directories for a user's certificates, all at the same time. One that fails does
// not stop the others.
#pragma once

#include "common/system/SharedClass.h"
#include "crypto/certificates/ldap/LDAPDirectorySettings.h"
#include "picker/reading/CertThread.h"

class SHARED_CLASS FindCertThread final : public CertThread {
    Q_OBJECT

public:
    // `account` counts for a directory without its own. Without any the Windows user logs in.
    void setSearch(const LDAPDirectoryInfo& directory, const LDAPAccount& account, const QString& text);

    const std::wstring& server() const { return m_directory.server; }

private:
    void read() override;

    LDAPDirectoryInfo m_directory;
    LDAPAccount m_account;
    std::wstring m_text;
};

class SHARED_CLASS FindCertThreadSet final : public QObject {
    Q_OBJECT

public:
    using QObject::QObject;

    // A search that still runs is forgotten, with all that it would have found.
    void createThreads(const LDAPDirectorySettings& settings, const QString& text);
    void start();
    void forget(); // no signal comes of it any more
    bool isRunning() const { return !m_threads.empty(); }

    // Of the search so far: the last failure's code, and a line for each directory that failed.
    ErrorCode lastError() const { return m_last_error; }
    const QString& errorLines() const { return m_error_lines; }

signals:
    void signalAddCert(Cert cert, QString path, int cert_prov);
    void signalThreadError(ErrorCode err_code, QString path);
    void signalFinished(); // once for every start

private:
    void slotThreadFinish(FindCertThread* thread);

    std::vector<CertThread::Owner<FindCertThread>> m_threads; // that have not finished
    unsigned m_search = 0; // number of the search; signals of earlier ones may still be under way
    ErrorCode m_last_error = Error::Success;
    QString m_error_lines;
};
