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

ErrorCode CertThread::readStore(int kind, const std::wstring& name)
{
    const CertStoreID id(kind, name);
    CertStore store;
    if (store.open(id, false) != 0) {
        if (GetLastError() == ERROR_FILE_NOT_FOUND)
            return Error::Success;
        const std::wstring shown = kind == CurrentUserStore ? id.localized_name() : id.store_para();
        fail(Error::Failure, tr("Open store '%1' error.").arg(QString::fromStdWString(shown)));
        return Error::Failure;
    }
    const QString path = QString::fromStdWString(name);
    for (Cert cert; store.read(cert) == CertStore::Found;) {
        if (passes(cert))
            emit signalAddCert(cert, path, kind);
    }
    return Error::Success;
}

bool CertThread::passes(const Cert& cert) const
{
    return (!(certFilter & WithPrivateKey) || cert.has_private_key())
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

    // One user's failure keeps nobody else's certificates away; the first one is told.
    ErrorCode first_code = Error::Success;
    QString first_text;
    for (const ADNode& node : nodes) {
        if (node.kind == ADNode::Container) {
            emit signalAddCatalog(node);
        } else if (readStore(LdapStore, node.dn) != Error::Success && first_code == Error::Success) {
            first_code = errorCode;
            first_text = errorText;
        }
    }
    fail(first_code, first_text);
}
