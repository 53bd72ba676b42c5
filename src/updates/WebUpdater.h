// WebUpdater.h
// Knows whether the maker offers a newer version. What it learns is stored for its user; what is
// stored for all users of the computer holds until then. Each object is for one thread at a time, and is made on the main one.
#pragma once

#include "common/results/ErrorCode.h"
#include "updates/UpdatePackage.h"

#include <QDateTime>

QString currentProductVersion();

class WebUpdater {
public:
    enum CheckMode { Never = 0, AskFirst = 1, DownloadUnasked = 2, InstallUnasked = 3 };

    WebUpdater();

    void loadSettings();
    ErrorCode saveSettings() const;

    int checkMode() const { return m_check_mode; }
    void setCheckMode(int mode) { m_check_mode = mode; } // in memory only
    QDateTime lastCheckTime() const { return m_last_check; } // invalid: there was none
    QString availableVersion() const { return m_available_version; }
    bool isNewVersionAvailable() const;

    // Asks the server, processing events until it answers. False, with nothing changed, when it names no version.
    bool checkForUpdate();
    const UpdatePackage& installerPackage() const { return m_installer; } // of the last answer

    // Whose signature installers must have. Empty, and so nobody's, while the installation names no one.
    static QString expectedPublisher();

private:
    const QString m_server;
    int m_check_mode = AskFirst;
    QDateTime m_last_check;
    QString m_available_version;
    QString m_available_update_version; // only stored
    UpdatePackage m_installer;
};

// By numbers, part for part; parts that are none are compared as texts.
bool isOlderVersion(const QString& version, const QString& than);
