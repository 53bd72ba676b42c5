#include "objshell/wiping/WipeRun.h"

#include "common/settings/ConfigIni.h"
#include "gui/messages/MessageBox.h"
#include "gui/progress/AddComponentDialog.h"
#include "gui/text/PathText.h"
#include "objshell/wiping/FileWipeConsoleTask.h"
#include "objshell/wiping/GetSizeThread.h"
#include "objshell/wiping/ProgressDialog.h"
#include "objshell/wiping/SelectedPaths.h"
#include "objshell/wiping/WipeConsoleTaskQuerist.h"

#include <QEventLoop>

#include <algorithm>

WipeRun::WipeRun(const ConfigIni& config) : m_config(config) {}

WipeRun::~WipeRun() = default;

ErrorCode WipeRun::wipeFiles(const std::vector<std::wstring>& selected)
{
    if (!isWanted(selected))
        return Error::Cancelled;
    const std::vector<std::wstring> paths = without_contained(selected);
    uint64_t total = 0;
    const ErrorCode result = measure(paths, total);
    return result == Error::Success ? startWipeTask(paths, total) : result;
}

// Nothing brings them back, so they are named.
bool WipeRun::isWanted(const std::vector<std::wstring>& paths) const
{
    constexpr size_t ShownPaths = 10;
    QStringList names;
    for (const std::wstring& path : paths)
        names += QString::fromStdWString(path);
    QString text = tr("Selected files and directories will be removed without recovery possibility.\n"
                      "Are you really want to proceed?");
    if (!names.isEmpty())
        text += QStringLiteral("\n\n") + names.mid(0, ShownPaths).join(QLatin1Char('\n'));
    const bool has_more = paths.size() > ShownPaths;
    if (has_more)
        text += QLatin1Char('\n') + tr("and %1 more").arg(paths.size() - ShownPaths);
    return showMessageBox(nullptr, QMessageBox::Question, messageBoxTitle(tr("Question")), text,
                          has_more ? names.join(QLatin1Char('\n')) : QString(), QMessageBox::Yes | QMessageBox::No, QMessageBox::No)
        == QMessageBox::Yes;
}

ErrorCode WipeRun::measure(const std::vector<std::wstring>& paths, uint64_t& total)
{
    GetSizeThread thread(paths);
    {
        AddComponentDialog wait_dialog;
        wait_dialog.setWindowTitle(tr("Wipe file and directory"));
        wait_dialog.setText(tr("Init procedure. Please wait."));
        wait_dialog.showAtOnce();
        QEventLoop until_end;
        connect(&thread, &QThread::finished, &until_end, &QEventLoop::quit);
        thread.start();
        until_end.exec();
        thread.wait();
        wait_dialog.close();
    }
    total = thread.totalSize();
    m_leaves_traces = thread.hasCompressedFiles();
    m_removes_links = thread.hasLinks();
    if (thread.error() == Error::Success)
        return Error::Success;
    const std::wstring text = wipe_error_text(thread.error(), configured_language(), thread.failedPath());
    showCriticalBox(nullptr, messageBoxTitle(tr("Error")), QString::fromStdWString(text), QMessageBox::Ok);
    return Error::Failure;
}

ErrorCode WipeRun::startWipeTask(const std::vector<std::wstring>& paths, uint64_t total)
{
    uint32_t algorithm = 0;
    m_config.wipe_algorithm(algorithm);
    try {
        m_task = std::make_unique<FileWipeConsoleTask>(paths, WipeAlgorithmId(std::max(algorithm, 1u)));
        m_querist = std::make_unique<WipeConsoleTaskQuerist>();
        m_progress = std::make_unique<ProgressDialog>();
        m_progress->setOperation(tr("Removing:"), total, tr("Removing files"));
        m_progress->setTask(m_task.get());
        m_progress->setQuerist(m_querist.get());
        connect(m_progress.get(), qOverload<>(&ProgressDialog::finished), this, &WipeRun::slotDeleteFinish);
        m_task->start();
    } catch (const std::exception&) {
        m_progress.reset();
        showCriticalBox(nullptr, messageBoxTitle(tr("Error")), tr("Can`t delete files: not enough memory."), QMessageBox::Ok);
        return Error::OutOfMemory;
    }
    m_progress->show();
    return Error::Success;
}

QString WipeRun::successText() const
{
    QString text = tr("Operation complete successfully.");
    if (m_removes_links)
        text += QStringLiteral("\n\n") + tr("Links were removed, but what they lead to was not touched.");
    if (m_leaves_traces)
        text += QStringLiteral("\n\n") + tr("Some of the files were compressed by Windows. Old data of theirs may still be on the disk.");
    return text;
}

void WipeRun::slotDeleteFinish()
{
    const bool has_ended = m_progress->result() == QDialog::Accepted;
    m_progress->close();
    m_progress.release()->deleteLater(); // it is still in its own function
    if (!has_ended)
        m_task->stop();
    else if (m_task->state() == ConsoleTask::Failed)
        showCriticalBox(nullptr, messageBoxTitle(tr("Error")),
                        QString::fromStdWString(m_task->error_text(configured_language())), QMessageBox::Ok);
    else if (m_task->state() == ConsoleTask::Done)
        showInformationBox(nullptr, messageBoxTitle(tr("Information")), successText(), QMessageBox::Ok);
    emit finished();
}
