#include "mainwindow/pages/SkiffLauncher.h"

#include "common/settings/ProductInfo.h"
#include "gui/windows/SharpScreens.h"

#include <QCoreApplication>
#include <QFileInfo>
#include <set>

namespace {

constexpr int patience = 3000; // milliseconds until a program that was asked to end is given up

}

SkiffLauncher::SkiffLauncher(QObject* parent)
    : QObject(parent), m_program(QCoreApplication::applicationDirPath() + QStringLiteral("/skiff.exe"))
{
    const auto make = [this](Kind& kind, const char* button_icon, const char* action_name, const char* action_icon, const char* keys) {
        kind.button = new StartPageWidget(sharpPicture(QLatin1String(button_icon)));
        kind.process = new QProcess(this);
        kind.action = new QAction(QIcon(QLatin1String(action_icon)), QString(), this);
        kind.action->setObjectName(QLatin1String(action_name));
        kind.action->setShortcut(QKeySequence(QLatin1String(keys)));
    };
    make(m_archive, ":/images/skiff_start_icon.png", "act_create_archive", ":/images/create_archive.png", "Shift+A");
    make(m_sfx_archive, ":/images/skiff_start_icon_sfx.png", "act_create_sfx", ":/images/create_sfx_archive.png",
         "Shift+S");
    connect(m_archive.button.data(), &StartPageWidget::signalClicked, this, &SkiffLauncher::slotCreateCryptoArch);
    connect(m_archive.action, &QAction::triggered, this, &SkiffLauncher::slotCreateCryptoArch);
    connect(m_sfx_archive.button.data(), &StartPageWidget::signalClicked, this, &SkiffLauncher::slotCreateSfxCryptoArch);
    connect(m_sfx_archive.action, &QAction::triggered, this, &SkiffLauncher::slotCreateSfxCryptoArch);
    retranslateUi();
}

SkiffLauncher::~SkiffLauncher()
{
    delete m_archive.button;
    delete m_sfx_archive.button;
}

bool SkiffLauncher::isAvailable() const
{
    return QFileInfo(m_program).isExecutable(); // which a missing one is not
}

void SkiffLauncher::setPermissions(const Permissions& permissions)
{
    m_archive.allowed = permissions.test(Permissions::CreateArchives);
    m_sfx_archive.allowed = permissions.test(Permissions::CreateSelfExtractingArchives);
    for (Kind* kind : {&m_archive, &m_sfx_archive}) {
        kind->button->setEnabled(kind->allowed);
        kind->action->setEnabled(kind->allowed);
    }
    showHelp();
}

void SkiffLauncher::retranslateUi()
{
    m_archive.button->setText(tr("Cryptoarchives"));
    m_archive.action->setText(tr("Cryptoarchive..."));
    m_sfx_archive.button->setText(tr("Self extracting<br>Cryptoarchives"));
    m_sfx_archive.action->setText(tr("SFX cryptoarchive..."));
    showHelp();
}

void SkiffLauncher::showHelp()
{
    const auto show = [](const Kind& kind, const QString& button_help, const QString& action_help) {
        const QString blocked = tr("This function blocked by security policy.\n"
                                   "Contact your administrator to extend the functionality.");
        kind.button->setToolTip(kind.allowed ? button_help : blocked);
        kind.action->setToolTip(kind.allowed ? action_help : blocked);
        kind.action->setStatusTip(kind.action->toolTip());
    };
    show(m_archive, tr("Cryptoarchives"), tr("Create cryptoarchive"));
    show(m_sfx_archive, tr("Self extracting Cryptoarchives"), tr("Create SFX cryptoarchive"));
}

void SkiffLauncher::slotCreateCryptoArch()
{
    static const std::set<uint32_t> editions_with_archives{5, 7, 9, 10};
    start(*m_archive.process, editions_with_archives.count(get_product_info().edition) ? "-a" : "-p");
}

void SkiffLauncher::slotCreateSfxCryptoArch()
{
    start(*m_sfx_archive.process, "-s");
}

void SkiffLauncher::start(QProcess& process, const char* option)
{
    if (process.state() != QProcess::NotRunning) {
        process.terminate();
        process.waitForFinished(patience);
    }
    process.start(m_program, {QLatin1String(option)});
}
