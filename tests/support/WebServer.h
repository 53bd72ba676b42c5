// WebServer.h
// The web as a test wants it. It plays the proxy, so it gets every request, to whatever server it goes.
#pragma once

#include <QNetworkProxy>
#include <QTcpServer>
#include <QTcpSocket>

class WebServer : public QTcpServer {
public:
    QByteArray answer; // none: the connection is closed
    QByteArray request; // the last one

    WebServer()
    {
        listen(QHostAddress::LocalHost);
        connect(this, &QTcpServer::newConnection, this, [this] {
            request.clear();
            QTcpSocket* client = nextPendingConnection();
            connect(client, &QTcpSocket::readyRead, this, [this, client] {
                request += client->readAll();
                if (!request.endsWith("\r\n\r\n"))
                    return;
                client->write(answerTo(target()));
                client->disconnectFromHost();
            });
        });
    }

    static QByteArray answer_with(const char* status, const QByteArray& body = {})
    {
        return QByteArray("HTTP/1.1 ") + status + "\r\nContent-Length: " + QByteArray::number(body.size())
             + "\r\nLocation: http://example.org/other\r\n\r\n" + body;
    }

    QNetworkProxy proxy() const { return {QNetworkProxy::HttpCachingProxy, QStringLiteral("127.0.0.1"), serverPort()}; }

    QString target() const { return QString::fromLatin1(request.split(' ').value(1)); }

protected:
    virtual QByteArray answerTo(const QString&) { return answer; }
};
