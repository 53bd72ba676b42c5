#include "updates/WebUpdateChecker.h"

#include "common/settings/ProductInfo.h"
#include "gui/messages/MessageBox.h"
#include "updates/PackageSignature.h"
#include "updates/WebUpdaterPackage.h"

#include <QApplication>
#include <QDesktopServices>
#include <QDir>
#include <QEventLoop>
#include <memory>

namespace {

bool user_agrees(const QString& question)
{
    return showQuestionBox(nullptr, WebUpdateChecker::tr("Question"), question, QMessageBox::Yes | QMessageBox::No) == QMessageBox::Yes;
}

// Beside the events of the windows, since Windows asks servers for it.
bool is_the_publishers(const QString& path)
{
    bool signed_by_publisher = false;
    const std::unique_ptr<QThread> check(QThread::create([&] {
        signed_by_publisher = isSignedBy(QDir::toNativeSeparators(path).toStdWString(), WebUpdater::expectedPublisher().toStdWString());
    }));
    QEventLoop loop;
    QObject::connect(check.get(), &QThread::finished, &loop, &QEventLoop::quit);
    check->start();
    loop.exec();
    check->wait();
    return signed_by_publisher;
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
    WebUpdaterPackage::removeOld();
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
    ScopedHandle held = installer.hold();
    if (!held || !is_the_publishers(installer.localFilePath()))
        return;
    (void)held.release(); // open until the program ends: the installer reads its file after this check
    installer.stay();
    QDesktopServices::openUrl(QUrl::fromLocalFile(installer.localFilePath()));
}
