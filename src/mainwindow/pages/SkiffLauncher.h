// SkiffLauncher.h
// Starts the program for encrypted archives, which is a product of its own: from the menu and from the
// start page, as far as the user's permissions go.
#pragma once

#include "objectwindows/tiles/StartPageWidget.h"
#include "protocol/records/Permissions.h"

#include <QAction>
#include <QObject>
#include <QPointer>
#include <QProcess>

class SkiffLauncher final : public QObject {
    Q_OBJECT

public:
    explicit SkiffLauncher(QObject* parent = nullptr);
    ~SkiffLauncher() override;

    bool isAvailable() const; // the program is installed

    // All four stay the launcher's.
    QWidget* archiveButton() const { return m_archive.button; }
    QWidget* sfxArchiveButton() const { return m_sfx_archive.button; }
    QAction* archiveAction() const { return m_archive.action; }
    QAction* sfxArchiveAction() const { return m_sfx_archive.action; }

    void setPermissions(const Permissions& permissions);
    void retranslateUi();

public slots:
    void slotCreateCryptoArch();
    void slotCreateSfxCryptoArch(); // one that extracts itself

private:
    struct Kind {
        QPointer<StartPageWidget> button; // stands on the start page, which may go first
        QAction* action;
        QProcess* process;
        bool allowed = true;
    };

    void showHelp();
    void start(QProcess& process, const char* option);

    const QString m_program;
    Kind m_archive;
    Kind m_sfx_archive;
};
