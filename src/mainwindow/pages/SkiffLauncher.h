// SkiffLauncher.h
// Starts the program for encrypted archives, which is a product of its own: from the menu and from the
// start page, as far as the user's permissions go.
#pragma once

#include "protocol/records/Permissions.h"

#include <QAction>
#include <QObject>
#include <QProcess>
#include <memory>

class StartPageWidget;

class SkiffLauncher final : public QObject {
    Q_OBJECT

public:
    explicit SkiffLauncher(QObject* parent = nullptr);
    ~SkiffLauncher() override;

    bool isAvailable() const; // the program is installed

    // All four stay the launcher's.
    QWidget* archiveButton() const;
    QWidget* sfxArchiveButton() const;
    QAction* archiveAction() const { return m_archive.action; }
    QAction* sfxArchiveAction() const { return m_sfx_archive.action; }

    void setPermissions(const Permissions& permissions);
    void retranslateUi();

public slots:
    void slotCreateCryptoArch();
    void slotCreateSfxCryptoArch(); // one that extracts itself

private:
    struct Kind {
        std::unique_ptr<StartPageWidget> button; // shown by the start page, which it outlives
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
