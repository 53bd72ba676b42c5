#include "gui/system/ShellIcons.h"

#include <QApplication>
#include <QDir>
#include <QFileInfo>
#include <QPixmapCache>
#include <QStyle>
#include <memory>
#include <windows.h>

#include <commctrl.h>
#include <objbase.h>
#include <shellapi.h>

Q_GUI_EXPORT QPixmap qt_pixmapFromWinHICON(HICON icon); // exported by Qt, in none of its public headers

namespace {

using Icon = std::unique_ptr<std::remove_pointer_t<HICON>, decltype(&DestroyIcon)>;

QPixmap picture_of(HICON handle)
{
    const Icon icon(handle, &DestroyIcon);
    return icon ? qt_pixmapFromWinHICON(icon.get()) : QPixmap();
}

QPixmap small_shell_icon(const QString& path)
{
    [[maybe_unused]] static const HRESULT initialised = CoInitialize(nullptr); // which this call needs
    SHFILEINFOW info = {};
    const QString native = QDir::toNativeSeparators(path);
    const auto images = reinterpret_cast<HIMAGELIST>(
        SHGetFileInfoW(reinterpret_cast<const wchar_t*>(native.utf16()), 0, &info, sizeof(info),
                       SHGFI_SYSICONINDEX | SHGFI_USEFILEATTRIBUTES | SHGFI_SMALLICON));
    return images ? picture_of(ImageList_GetIcon(images, info.iIcon, ILD_NORMAL)) : QPixmap();
}

}

QIcon folderIcon()
{
    return QApplication::style()->standardIcon(QStyle::SP_DirIcon);
}

QIcon fileIconForPath(const QString& path)
{
    QFileInfo file(path);
    if (file.isSymLink())
        file.setFile(file.symLinkTarget());
    const QString suffix = file.suffix().toLower();
    const QString key = QStringLiteral("qt_") + suffix;
    QPixmap picture;
    if (!QPixmapCache::find(key, &picture)) {
        picture = small_shell_icon(file.filePath());
        if (!picture.isNull() && suffix != QLatin1String("exe")) // each program has its own
            QPixmapCache::insert(key, picture);
    }
    return picture.isNull() ? QIcon() : QIcon(picture);
}

QIcon removableDriveIcon()
{
    constexpr int drive_icon = 210;
    static const HMODULE library = LoadLibraryExW(L"stobject.dll", nullptr, LOAD_LIBRARY_AS_DATAFILE);
    const auto icon = library ? LoadImageW(library, MAKEINTRESOURCEW(drive_icon), IMAGE_ICON, 16, 16, LR_DEFAULTCOLOR) : nullptr;
    const QPixmap picture = picture_of(static_cast<HICON>(icon));
    return picture.isNull() ? flashDriveIcon() : QIcon(picture);
}

QIcon flashDriveIcon()
{
    return QIcon(QStringLiteral(":/images/flash_drive.png"));
}
