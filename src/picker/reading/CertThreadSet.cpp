#include "picker/reading/CertThreadSet.h"

void CertThreadSet::start(std::vector<CertThread::Owner> threads)
{
    forget();
    m_threads = std::move(threads);
    m_running = true;
    m_last_error = Error::Success;
    m_error_lines.clear();
    for (const auto& owner : m_threads) {
        const CertThread* const thread = owner.get();
        connect(thread, &CertThread::signalAddCatalog, this, [this, round = m_round](const ADNode& node) {
            if (round == m_round)
                emit signalAddCatalog(node);
        });
        connect(thread, &CertThread::signalAddCert, this,
                [this, round = m_round](const Cert& cert, const QString& path, int cert_prov) {
                    if (round == m_round)
                        emit signalAddCert(cert, path, cert_prov);
                });
        connect(thread, &QThread::finished, this, [this, round = m_round, thread] {
            if (round == m_round)
                take_outcome(thread);
        });
    }
    if (m_threads.empty())
        QMetaObject::invokeMethod(this, [this, round = m_round] {
            if (round == m_round)
                finish();
        }, Qt::QueuedConnection);
    for (const auto& owner : m_threads)
        owner->start();
}

void CertThreadSet::forget()
{
    ++m_round;
    m_running = false;
    m_threads.clear();
}

void CertThreadSet::take_outcome(const CertThread* thread)
{
    if (thread->errorCode != Error::Success) {
        m_last_error = thread->errorCode;
        const QString source = thread->source();
        m_error_lines += (source.isEmpty() ? QString() : source + QStringLiteral(": ")) + thread->errorText + QLatin1Char('\n');
    }
    std::erase_if(m_threads, [thread](const auto& owner) { return owner.get() == thread; });
    if (m_threads.empty())
        finish();
}

void CertThreadSet::finish()
{
    m_running = false;
    emit signalFinished();
}
