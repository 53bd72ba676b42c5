#include "picker/reading/CertThread.h"

#include "common/results/ErrorCodeException.h"
#include "crypto/certificates/CertStore.h"
#include "gui/text/Texts.h"

CertThread::CertThread()
{
    qRegisterMetaType<ADNode>("ADNode");
    qRegisterMetaType<Cert>("Cert");
}

void CertThread::LetGo::operator()(CertThread* thread) const
{
    thread->disconnect();
    connect(thread, &QThread::finished, thread, &QObject::deleteLater);
    if (!thread->isRunning())
        thread->deleteLater();
}

void CertThread::run()
{
    errorCode = Error::Success;
    errorText.clear();
    try {
        read();
    } catch (...) {
        const ErrorCode code = error_code_of_current_exception();
        fail(code, ldapErrorText(int(code)));
    }
}

void CertThread::fail(ErrorCode code, const QString& text)
{
    errorCode = code;
    errorText = text;
}

void CertThread::readStore(int kind, const std::wstring& name)
{
    const CertStoreID id(kind, name);
    CertStore store;
    if (store.open(id, false) != 0) {
        if (GetLastError() != ERROR_FILE_NOT_FOUND)
            fail(Error::Failure, tr("Open store '%1' error.").arg(QString::fromStdWString(id.localized_name())));
        return;
    }
    const QString path = QString::fromStdWString(name);
    for (Cert cert; store.read(cert) == CertStore::Found;) {
        if (passes(cert))
            emit signalAddCert(cert, path, kind);
    }
}

// Whoever may search a directory has the certificates at once. A store opened for each person would log in
// again every time, as the Windows user, whom another directory may not know.
void CertThread::sendCertificates(const std::vector<std::string>& encoded, const std::wstring& dn)
{
    const QString path = QString::fromStdWString(dn);
    for (const std::string& value : encoded) {
        const PCCERT_CONTEXT context = CertCreateCertificateContext(
            X509_ASN_ENCODING, reinterpret_cast<const BYTE*>(value.data()), DWORD(value.size()));
        Cert cert;
        cert.attach(context);
        CertFreeCertificateContext(context);
        if (!cert.is_empty() && passes(cert)) // a directory may hold anything
            emit signalAddCert(cert, path, LdapStore);
    }
}

bool CertThread::passes(const Cert& cert) const
{
    return (!(certFilter & WithPrivateKey) || cert.has_private_key())
           && (!(certFilter & OpensKeys) || cert.can_open_keys())
           && (!(certFilter & ExchangeKeyOnly) || cert.has_key_spec(Cert::ExchangeKey))
           && (!(certFilter & SignatureKeyOnly) || cert.has_key_spec(Cert::SignatureKey))
           && (!(certFilter & GostKeyOnly) || cert.key_algorithm() == CertKeyAlgorithm::GostR3410);
}

void GetCertThread::setSource(const std::wstring& name, int kind)
{
    m_name = name;
    m_kind = kind;
}

void GetCertThread::read()
{
    if (m_kind == LdapStore)
        read_level();
    else
        readStore(m_kind, m_name);
}

void GetCertThread::read_level()
{
    std::vector<ADNode> nodes;
    const ErrorCode result = LDAPClient().readCatalog(m_name, nodes);
    if (result != Error::Success)
        return fail(result, ldapErrorText(int(result)));

    for (const ADNode& node : nodes) {
        if (node.kind == ADNode::Container)
            emit signalAddCatalog(node);
        else
            sendCertificates(node.certificates, node.dn);
    }
}

FindCertThread::FindCertThread(const LDAPDirectoryInfo& directory, const LDAPAccount& account, const QString& text)
    : m_directory(directory), m_account(directory.account.login.empty() ? account : directory.account), m_text(text.toStdWString())
{
}

std::vector<CertThread::Owner> FindCertThread::forAll(const LDAPDirectorySettings& settings, const QString& text)
{
    std::vector<Owner> threads;
    for (const LDAPDirectoryInfo& directory : settings.directories)
        threads.emplace_back(new FindCertThread(directory, settings.account, text));
    return threads;
}

void FindCertThread::read()
{
    std::vector<ADUser> users;
    const ErrorCode result = LDAPClient(m_directory.server)
                                 .findByNameOrMail(m_directory.search_base, m_account.login, m_account.password, m_text, users);
    if (result != Error::Success)
        return fail(result, ldapErrorText(int(result)));
    for (const ADUser& user : users)
        sendCertificates(user.certificates, user.dn);
}
