#include "gui/network/Http.h"

#include "gui/network/ProxySettings.h"

#include <QEventLoop>
#include <QUrl>

namespace {

bool is_accepted(int status)
{
    return status == 200 || status == 301 || status == 302 || status == 303 || status == 307;
}

// Everything but letters, digits, "-._~" and what separates the parts of a query.
QByteArray encoded(const QString& query)
{
    return QUrl::toPercentEncoding(query, "?=&@");
}

}

Http::Http()
{
    applyProxy(proxyFromSettings());
}

Http::~Http()
{
    reset();
}

int Http::get(QIODevice* to, const QString& url, const QString& query)
{
    const QUrl address(url);
    QUrl target;
    target.setScheme(QStringLiteral("http"));
    target.setHost(address.host());
    target.setPath(address.path().isEmpty() ? QStringLiteral("/") : address.path(QUrl::FullyEncoded), QUrl::StrictMode);
    target.setQuery(QString::fromLatin1(encoded(query)), QUrl::StrictMode);

    QNetworkRequest request(target);
    request.setTransferTimeout(m_patience);
    QNetworkReply* reply = m_network.get(request);
    m_reply = reply;
    connect(reply, &QNetworkReply::metaDataChanged, this, &Http::takeHeader);
    if (to)
        connect(reply, &QNetworkReply::readyRead, to, [reply, to] {
            const QByteArray piece = reply->readAll();
            if (to->write(piece) != piece.size())
                reply->abort();
        });
    const QPointer self(this); // whoever handles the events may delete it
    QEventLoop waiting;
    connect(reply, &QNetworkReply::finished, &waiting, &QEventLoop::quit);
    waiting.exec();
    if (!self)
        return NoAnswer;

    if (is_accepted(m_status) && reply->error() != QNetworkReply::NoError)
        m_status = NoAnswer; // half an answer is none
    else if (!to && is_accepted(m_status))
        m_text = QString::fromLatin1(reply->readAll().constData());
    m_reply = nullptr;
    reply->deleteLater();
    return m_status;
}

void Http::reset()
{
    if (m_reply)
        m_reply->abort();
    m_status = NoAnswer;
    m_text.clear();
}

void Http::applyProxy(QNetworkProxy proxy)
{
    reset();
    // The other way is a tunnel, and hardly any proxy makes one to a web server's plain port.
    if (proxy.type() == QNetworkProxy::HttpProxy)
        proxy.setType(QNetworkProxy::HttpCachingProxy);
    m_network.setProxy(proxy);
}

void Http::takeHeader()
{
    const QVariant status = m_reply->attribute(QNetworkRequest::HttpStatusCodeAttribute);
    if (!status.isValid())
        return;
    m_status = status.toInt();
    if (!is_accepted(m_status))
        m_reply->abort();
}
