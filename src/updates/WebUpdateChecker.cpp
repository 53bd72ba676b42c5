#include "updates/WebUpdateChecker.h"

#include "common/settings/ProductInfo.h"
#include "gui/messages/MessageBox.h"
#include "updates/PackageSignature.h"
#include "updates/WebUpdaterPackage.h"

#include <QApplication>
#include <QDesktopServices>
#include <QDir>

namespace {

bool user_agrees(const QString& question)
{
    return showQuestionBox(nullptr, WebUpdateChecker::tr("Question"), question, QMessageBox::Yes | QMessageBox::No) == QMessageBox::Yes;
}

}

WebUpdateChecker* WebUpdateChecker::instance()
{
    static WebUpdateChecker* const checker = new WebUpdateChecker;
    return checker;
}

WebUpdateChecker::WebUpdateChecker()
{
    setParent(qApp);
    connect(qApp, &QCoreApplication::aboutToQuit, this, &WebUpdateChecker::stop);
    connect(&m_timer, &QTimer::timeout, this, &WebUpdateChecker::check);
    m_timer.start(std::chrono::hours(5));
}

WebUpdateChecker::~WebUpdateChecker()
{
    stop();
}

// The thread may wait for the server, which `quit` ends, or for this one.
void WebUpdateChecker::stop()
{
    m_timer.stop();
    do {
        quit();
        QCoreApplication::removePostedEvents(this, QEvent::MetaCall);
    } while (!wait(50));
}

void WebUpdateChecker::check()
{
    if (isRunning())
        return;
    m_updater.emplace();
    start(LowPriority);
}

void WebUpdateChecker::run()
{
    // Without a publisher nothing could be installed.
    if (m_updater->checkMode() == WebUpdater::Never || WebUpdater::expectedPublisher().isEmpty())
        return;
    if (m_updater->checkForUpdate() && m_updater->isNewVersionAvailable())
        QMetaObject::invokeMethod(this, [this] { offerUpdate(); }, Qt::BlockingQueuedConnection);
}

void WebUpdateChecker::offerUpdate()
{
    const UpdatePackage& package = m_updater->installerPackage();
    if (!package.hasSafeName()) // could never be installed
        return;

    const ProductInfo& product = get_product_info();
    const QString offer = tr("The new version %1 of %2 %3 is available. Do you wish to download now?")
                              .arg(m_updater->availableVersion().toHtmlEscaped(), QString::fromStdWString(product.maker_name),
                                   QString::fromStdWString(product.display_name));
    if (m_updater->checkMode() != WebUpdater::DownloadUnasked && !user_agrees(offer))
        return;
    WebUpdaterPackage installer(package);
    if (!installer.download())
        return;
    if (m_updater->checkMode() != WebUpdater::InstallUnasked && !user_agrees(tr("Do you want to install updates?")))
        return;
    const QString path = installer.localFilePath();
    if (isSignedBy(QDir::toNativeSeparators(path).toStdWString(), WebUpdater::expectedPublisher().toStdWString()))
        QDesktopServices::openUrl(QUrl::fromLocalFile(path));
    else
        QFile::remove(path);
}
