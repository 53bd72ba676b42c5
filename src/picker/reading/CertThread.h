// CertThread.h
// Reads certificates for a window without blocking it, and sends every one by a queued signal.
// The owner sets the inputs only while the thread does not run, and reads the outcome after finished().
#pragma once

#include "common/system/SharedClass.h"
#include "crypto/certificates/Cert.h"
#include "crypto/certificates/ldap/LDAPDirectorySettings.h"
#include "picker/ldap/LDAPClient.h"

#include <QThread>

#include <memory>

Q_DECLARE_METATYPE(Cert)

class SHARED_CLASS CertThread : public QThread {
    Q_OBJECT

public:
    // A certificate has to meet every condition that is set; 0 passes all.
    enum Filter { WithPrivateKey = 1, ExchangeKeyOnly = 2, SignatureKeyOnly = 4, GostKeyOnly = 8, OpensKeys = 16 };

    CertThread();

    int certFilter = 0;

    virtual QString source() const { return {}; } // names it beside others, where there may be several

    // Of the last read.
    ErrorCode errorCode = Error::Success;
    QString errorText;

    // An owner may go while the thread still runs: nobody hears of it any more, and it ends by itself.
    struct LetGo {
        void operator()(CertThread* thread) const;
    };
    using Owner = std::unique_ptr<CertThread, LetGo>;

signals:
    void signalAddCatalog(ADNode node);
    // The certificate lies in the store CertStoreID(cert_prov, path).
    void signalAddCert(Cert cert, QString path, int cert_prov);

protected:
    virtual void read() = 0;

    // Each sends the certificates that the filter lets pass. A store that does not exist is an empty one.
    void readStore(int kind, const std::wstring& name);
    void sendCertificates(const std::vector<std::string>& encoded, const std::wstring& dn);

    void fail(ErrorCode code, const QString& text);

private:
    void run() final;
    bool passes(const Cert& cert) const;
};

// Reads a system store of the user, or one level of the directory of the computer's own domain.
class SHARED_CLASS GetCertThread final : public CertThread {
    Q_OBJECT

public:
    // `kind` is a CertStoreKind: with LdapStore the name is that of the entry above the level.
    void setSource(const std::wstring& name, int kind);

private:
    void read() override;
    void read_level();

    std::wstring m_name;
    int m_kind = 0;
};

// Searches one directory for people, by name or mail address.
class SHARED_CLASS FindCertThread final : public CertThread {
    Q_OBJECT

public:
    // `account` counts for a directory without its own. Without any the Windows user logs in.
    FindCertThread(const LDAPDirectoryInfo& directory, const LDAPAccount& account, const QString& text);
    static std::vector<Owner> forAll(const LDAPDirectorySettings& settings, const QString& text); // one for each directory

    QString source() const override { return QString::fromStdWString(m_directory.server); }

private:
    void read() override;

    const LDAPDirectoryInfo m_directory;
    const LDAPAccount m_account;
    const std::wstring m_text;
};
