#include "updates/WebUpdaterPackage.h"

#include "common/paths/DirectoryWalker.h"
#include "common/paths/Paths.h"
#include "common/settings/ConfigIni.h"
#include "common/values/FileTime.h"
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

constexpr std::wstring_view folder_name = L"update-XXXXXX"; // each download has its own letters
constexpr uint64_t installation_time = 24ull * 3600 * 10'000'000; // in a file time's steps

std::wstring new_folder()
{
    std::wstring path;
    product_data_path(FolderKind::Temporary, std::wstring(folder_name), path);
    return path;
}

// While the folder, or a link in its place, is held so, nobody can exchange it.
ScopedHandle hold_folder(const std::wstring& path)
{
    return ScopedHandle(CreateFileW(path.c_str(), GENERIC_READ, FILE_SHARE_READ, nullptr, OPEN_EXISTING,
                                    FILE_FLAG_BACKUP_SEMANTICS | FILE_FLAG_OPEN_REPARSE_POINT, nullptr));
}

bool is_old_folder(const std::wstring& path)
{
    WIN32_FIND_DATAW entry;
    FILETIME now;
    GetSystemTimeAsFileTime(&now);
    return read_entry(path, entry) && (entry.dwFileAttributes & FILE_ATTRIBUTE_DIRECTORY) && !is_link(entry)
           && filetime_value(entry.ftLastWriteTime) + installation_time < filetime_value(now);
}

std::vector<std::wstring> names_in(const std::wstring& folder)
{
    std::vector<std::wstring> names;
    for (const QString& name : QDir(QString::fromStdWString(folder)).entryList(QDir::AllEntries | QDir::Hidden | QDir::System | QDir::NoDotAndDotDot))
        names.push_back(name.toStdWString());
    return names;
}

}

WebUpdaterPackage::WebUpdaterPackage(const UpdatePackage& package)
    : QProgressDialog({}, tr("Cancel"), 0, in_kilobytes(package.size), nullptr, Qt::Dialog | Qt::WindowStaysOnTopHint),
      m_package(package),
      m_folder(QString::fromStdWString(new_folder())),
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

void WebUpdaterPackage::removeOld()
{
    const std::wstring parent = parent_path(new_folder());
    const std::wstring_view start = folder_name.substr(0, folder_name.find(L'X'));
    for (const std::wstring& name : names_in(parent)) {
        const std::wstring path = parent + L'\\' + name;
        if (name.size() != folder_name.size() || !name.starts_with(start))
            continue;
        {
            const ScopedHandle held = hold_folder(path);
            if (!held || !is_old_folder(path))
                continue;
            for (const std::wstring& file : names_in(path))
                DeleteFileW((path + L'\\' + file).c_str()); // of a link only the link
        }
        RemoveDirectoryW(path.c_str()); // unless something is left in it
    }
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
