#include "picker/reading/FindCertThreadSet.h"

#include "gui/text/Texts.h"

void FindCertThread::setSearch(const LDAPDirectoryInfo& directory, const LDAPAccount& account, const QString& text)
{
    m_directory = directory;
    m_account = directory.account.login.empty() ? account : directory.account;
    m_text = text.toStdWString();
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

void FindCertThreadSet::createThreads(const LDAPDirectorySettings& settings, const QString& text)
{
    forget();
    m_last_error = Error::Success;
    m_error_lines.clear();
    for (const LDAPDirectoryInfo& directory : settings.directories) {
        FindCertThread* thread = m_threads.emplace_back(new FindCertThread).get();
        thread->setSearch(directory, settings.account, text);
        connect(thread, &CertThread::signalAddCert, this,
                [this, search = m_search](const Cert& cert, const QString& path, int cert_prov) {
                    if (search == m_search)
                        emit signalAddCert(cert, path, cert_prov);
                });
        connect(thread, &QThread::finished, this, [this, search = m_search, thread] {
            if (search == m_search)
                slotThreadFinish(thread);
        });
    }
}

void FindCertThreadSet::forget()
{
    ++m_search;
    m_threads.clear();
}

void FindCertThreadSet::start()
{
    if (m_threads.empty())
        QMetaObject::invokeMethod(this, &FindCertThreadSet::signalFinished, Qt::QueuedConnection);
    for (const auto& thread : m_threads)
        thread->start();
}

void FindCertThreadSet::slotThreadFinish(FindCertThread* thread)
{
    if (thread->errorCode != Error::Success) {
        m_last_error = thread->errorCode;
        m_error_lines += QString::fromStdWString(thread->server()) + QStringLiteral(": ") + thread->errorText + QLatin1Char('\n');
        emit signalThreadError(m_last_error, m_error_lines);
    }
    std::erase_if(m_threads, [thread](const auto& owner) { return owner.get() == thread; });
    if (m_threads.empty())
        emit signalFinished();
}
