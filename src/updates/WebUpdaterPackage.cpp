#include "updates/WebUpdaterPackage.h"

#include "common/paths/Paths.h"
#include "common/settings/ConfigIni.h"
#include "gui/text/Texts.h"

#include <QDir>
#include <QIcon>
#include <QTimer>

namespace {

constexpr qint64 kilobyte = 1024;
constexpr qint64 megabyte = 1024 * kilobyte;

int in_kilobytes(qint64 bytes) // as progress bars count; packages may have more bytes than an int holds
{
    return int((bytes + kilobyte - 1) / kilobyte);
}

QString new_folder()
{
    std::wstring path;
    product_data_path(FolderKind::Temporary, L"update-XXXXXX", path);
    return QString::fromStdWString(path);
}

}

WebUpdaterPackage::WebUpdaterPackage(const UpdatePackage& package)
    : QProgressDialog({}, tr("Cancel"), 0, in_kilobytes(package.size), nullptr, Qt::Dialog | Qt::WindowStaysOnTopHint),
      m_package(package),
      m_folder(new_folder()),
      m_file(m_folder.filePath(package.file_name))
{
    setWindowTitle(withProductName(tr("Update %1 %2")));
    setWindowIcon(QIcon(QStringLiteral(":/images/logo.png")));
    setAutoClose(false);
    setAutoReset(false);
    setMinimumWidth(350);
    connect(this, &QProgressDialog::canceled, this, &WebUpdaterPackage::onCancel);
    onDownloadingTick();
}

bool WebUpdaterPackage::download()
{
    if (!m_package.hasSafeName() || !m_file.open(QIODevice::WriteOnly | QIODevice::Truncate))
        return false;
    show();
    QTimer tick;
    connect(&tick, &QTimer::timeout, this, &WebUpdaterPackage::onDownloadingTick);
    tick.start(500);

    // The client encodes the query itself.
    const int status = m_http.get(&m_file, m_package.address.toString(), m_package.address.query(QUrl::FullyDecoded));
    tick.stop();
    hide();
    m_file.close();
    const bool complete = m_package.size ? m_file.size() == m_package.size : m_file.size() > 0;
    if (status == 200 && complete && !wasCanceled())
        return true;
    m_file.remove();
    return false;
}

ScopedHandle WebUpdaterPackage::hold() const
{
    const std::wstring path = QDir::toNativeSeparators(localFilePath()).toStdWString();
    return ScopedHandle(CreateFileW(path.c_str(), GENERIC_READ, FILE_SHARE_READ, nullptr, OPEN_EXISTING, 0, nullptr));
}

void WebUpdaterPackage::onDownloadingTick()
{
    const qint64 size = m_file.size();
    const QString downloaded = m_package.size ? tr("%1 of %2").arg(sizeText(size), sizeText(m_package.size)) : sizeText(size);
    setLabelText(tr("Downloading file %1\n   Downloaded = %2").arg(m_package.file_name, downloaded));
    setValue(in_kilobytes(size));
}

void WebUpdaterPackage::onCancel()
{
    setLabelText(tr("Downloading is canceled."));
    m_http.reset();
}

QString WebUpdaterPackage::sizeText(qint64 bytes)
{
    if (bytes > megabyte)
        return tr("%1 MB").arg((bytes + megabyte / 2) / megabyte);
    if (bytes > kilobyte)
        return tr("%1 KB").arg((bytes + kilobyte / 2) / kilobyte);
    return tr("%1 B.").arg(bytes);
}
