#include "plugins/container/wizards/ContainerFileDialogs.h"

#include "common/paths/Folders.h"
#include "gui/files/FileDialog.h"
#include "gui/files/RmtFileEnum.h"
#include "gui/system/ApplicationProperties.h"
#include "gui/text/PathText.h"
#include "plugins/container/requests/ContainerPluginManager.h"

#include <QFileDialog>

namespace {

QString filter_for(const QString& extension)
{
    return QObject::tr("Cryptocontainer file (%1)").arg(QStringLiteral("*.") + extension);
}

QString with_backslashes(QString path)
{
    toBackslashPath(path);
    return path;
}

}

bool isAbsolutePath(const QString& path)
{
    return path.startsWith(QLatin1String("\\\\")) || path.contains(QLatin1String(":\\")) || path.contains(QLatin1String(":/"));
}

QString documentsFolder()
{
    std::wstring folder;
    folder_path(FolderKind::Documents, folder);
    return QString::fromStdWString(folder);
}

QString chooseContainerFile(QWidget* parent, const QString& start, const QString& extension)
{
    const QString filter = filter_for(extension);
    if (applicationSpec() != RemoteService)
        return with_backslashes(QFileDialog::getOpenFileName(parent, QObject::tr("Choose of cryptocontainer"), start, filter));
    RmtFileEnum files(ContainerPluginManager::instance()->connection());
    return with_backslashes(FileDialog::getOpenFileName(&files, parent, filter));
}

QString chooseNewContainerFile(QWidget* parent, const QString& extension)
{
    const QString filter = filter_for(extension);
    if (applicationSpec() != RemoteService)
        return with_backslashes(QFileDialog::getSaveFileName(parent, QObject::tr("Cryptoconainer name"), documentsFolder(),
                                                             filter, nullptr, QFileDialog::DontConfirmOverwrite));
    RmtFileEnum files(ContainerPluginManager::instance()->connection());
    return with_backslashes(FileDialog::getSaveFileName(&files, parent, filter));
}
