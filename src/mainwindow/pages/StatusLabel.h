// StatusLabel.h
// Stands in the status bar of a centrally managed computer: the server, and whether the service reaches it.
#pragma once

#include <QFrame>

class QLabel;

class StatusLabel final : public QFrame {
    Q_OBJECT

public:
    enum State { Disconnected = 0, Connecting = 1, Connected = 2 }; // any other shows nothing
    enum ServerKind { ControlCenter = 0, Service = 1 };

    explicit StatusLabel(QWidget* parent = nullptr);

    void setStatus(const QString& server_name, int server_kind, const int& state);
    void retranslateUi();

private:
    QLabel* m_icon;
    QLabel* m_text;
    int m_state = Disconnected;
    QString m_server_name;
    int m_server_kind = ControlCenter;
};
