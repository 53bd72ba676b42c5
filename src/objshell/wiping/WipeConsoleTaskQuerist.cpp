#include "objshell/wiping/WipeConsoleTaskQuerist.h"

#include "common/settings/ProductInfo.h"
#include "common/threads/TaskController.h"
#include "gui/messages/MessageBox.h"
#include "gui/text/PathText.h"

#include <QCoreApplication>

bool WipeConsoleTaskQuerist::ask(TaskController& task)
{
    const TaskQuestion* question = task.take_question();
    if (!question || question->kind != TaskQuestion::ReadOnlyFile)
        return false;
    switch (m_mode) {
    case YesToAll: task.set_answer(TaskQuestion::Delete); break;
    case NoToAll: task.set_answer(TaskQuestion::Skip); break;
    case AskUser: task.set_answer(answer_of_user(QString::fromStdWString(question->text))); break;
    }
    return true;
}

int WipeConsoleTaskQuerist::answer_of_user(const QString& path)
{
    QString shown = path;
    toBackslashPath(shown);
    const QString title = QObject::tr("%1 - Confirm file deletion").arg(QString::fromStdWString(get_product_info().display_name));
    const QString text = QObject::tr("File '%1' is read only. Do you really want to delete it?").arg(shown);
    switch (showQuestionBox(nullptr, title, text,
                            QMessageBox::Yes | QMessageBox::YesToAll | QMessageBox::No | QMessageBox::NoToAll | QMessageBox::Abort)) {
    case QMessageBox::YesToAll: m_mode = YesToAll; [[fallthrough]];
    case QMessageBox::Yes: return TaskQuestion::Delete;
    case QMessageBox::NoToAll: m_mode = NoToAll; [[fallthrough]];
    case QMessageBox::No: return TaskQuestion::Skip;
    default: return TaskQuestion::Cancel;
    }
}
