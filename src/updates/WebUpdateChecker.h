// WebUpdateChecker.h
// Looks for a newer version at once and then every five hours, and helps the user to install it.
// The server is asked on a thread of its own; users are asked on the main one, where the checker lives.
#pragma once

#include "updates/WebUpdater.h"

#include <QThread>
#include <QTimer>
#include <optional>

class WebUpdateChecker final : public QThread {
    Q_OBJECT

public:
    static WebUpdateChecker* instance(); // the program's only one, which belongs to it

public slots:
    void check(); // starts a round, unless one is in progress

private:
    WebUpdateChecker();
    ~WebUpdateChecker() override;

    void run() override;
    void stop();
    void offerUpdate();

    QTimer m_timer;
    std::optional<WebUpdater> m_updater; // of the last round
};
