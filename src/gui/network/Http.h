// Http.h
// One web request at a time, through the proxy that the user has set. Redirects are not followed.
// Events are processed while a request runs. One that gets no answer ends with the patience, or by `reset`.
#pragma once

#include <QNetworkAccessManager>
#include <QNetworkProxy>
#include <QNetworkReply>
#include <QPointer>

class QIODevice;

class Http final : public QObject {
public:
    static constexpr int NoAnswer = 401; // the status while no server has answered, or not wholly

    Http();
    ~Http() override;

    // Asks the host of `url`, at port 80, for its path and this query. The body goes into the device, without
    // one into `result`. Answers the status code. Call `reset` before the next request.
    int get(QIODevice* to, const QString& url, const QString& query);

    const QString& result() const { return m_text; }
    bool isBusy() const { return m_reply; }
    void reset();
    void applyProxy(QNetworkProxy proxy);
    void setPatience(int milliseconds) { m_patience = milliseconds; } // with a server that sends nothing

private:
    void takeHeader();

    QNetworkAccessManager m_network;
    QPointer<QNetworkReply> m_reply;
    QString m_text;
    int m_status = NoAnswer;
    int m_patience = 60000;
};
