#include "gui/files/ChooseFile.h"

#include "common/paths/Folders.h"
#include "gui/files/FileDialog.h"
#include "gui/files/RmtFileEnum.h"
#include "gui/system/ApplicationProperties.h"
#include "gui/text/PathText.h"

#include <QFileDialog>

namespace {

QString with_backslashes(QString path)
{
    toBackslashPath(path);
    return path;
}

}

QString chooseFile(QWidget* parent, ConnectionInterface* connection, const FileQuestion& question)
{
    if (applicationSpec() != RemoteService)
        return with_backslashes(QFileDialog::getOpenFileName(parent, question.title, question.start, question.filter));
    RmtFileEnum files(connection);
    return with_backslashes(FileDialog::getOpenFileName(&files, parent, question.filter));
}

QString chooseNewFile(QWidget* parent, ConnectionInterface* connection, const FileQuestion& question)
{
    if (applicationSpec() != RemoteService)
        return with_backslashes(QFileDialog::getSaveFileName(parent, question.title, question.start, question.filter, nullptr,
                                                             QFileDialog::DontConfirmOverwrite));
    RmtFileEnum files(connection);
    return with_backslashes(FileDialog::getSaveFileName(&files, parent, question.filter));
}

QString documentsFolder()
{
    std::wstring folder;
    folder_path(FolderKind::Documents, folder);
    return QString::fromStdWString(folder);
}
