#include "objshell/Program.h"

#include "client/connection/CPQtConnectionPipe.h"
#include "common/settings/ConfigIni.h"
#include "common/settings/ProductInfo.h"
#include "gui/messages/MessageBox.h"
#include "gui/progress/AddComponentDialog.h"
#include "gui/system/HelpViewer.h"
#include "objshell/opening/AutoMountRun.h"
#include "objshell/opening/ObjectJob.h"
#include "objshell/wiping/WipeRun.h"

#include <QCoreApplication>
#include <QDeadlineTimer>
#include <QEventLoop>
#include <QTimer>

namespace {

// All of it happens in the event loop, where the job can end the program at any time.
template <class Job, class Begin> int run(Job& job, Begin begin)
{
    bool has_ended = false;
    QObject::connect(&job, &Job::finished, [&] {
        has_ended = true;
        QCoreApplication::exit(0);
    });
    QTimer::singleShot(0, &job, [&] {
        if (begin() != Error::Success && !has_ended)
            QCoreApplication::exit(1);
    });
    return QCoreApplication::exec();
}

int runAutoMount(CPQtConnectionPipe& connection)
{
    AutoMountRun job;
    QObject::connect(&connection, &CPQtConnectionPipe::disconnected, &job, &AutoMountRun::slotDisconnected);
    HelpViewer help;
    QObject::connect(&job, &AutoMountRun::helpRequested, [&](const QString& topic) { help.show(topic); });
    return run(job, [&] { return job.autoMountAll(); });
}

int runWipe(const std::vector<std::wstring>& files)
{
    ConfigIni config;
    config.open();
    WipeRun job(config);
    return run(job, [&] { return job.wipeFiles(files); });
}

int runObjectJob(const Command& command)
{
    ObjectJob job;
    HelpViewer help;
    QObject::connect(&job, &ObjectJob::helpRequested, [&](const QString& topic) { help.show(topic); });
    return run(job, [&] {
        switch (command.job) {
        case Command::OpenContainer: return job.openContainerByPath(command.path);
        case Command::OpenContainerAndShow: return job.openContainerAndShow(command.path);
        case Command::CloseContainer: return job.closeContainerByPath(command.path);
        default: return job.openDisk(command.object);
        }
    });
}

}

int runCommand(const Command& command, CPQtConnectionPipe& connection)
{
    switch (command.job) {
    case Command::AutoMount: return runAutoMount(connection);
    case Command::Wipe: return runWipe(command.files);
    default: return runObjectJob(command);
    }
}

bool connectPatiently(CPQtConnectionPipe& connection, int pause_ms)
{
    constexpr int Tries = 50;
    const QDeadlineTimer patience(60000); // a service that hangs makes each try last as long
    for (int i = 0; i < Tries && !patience.hasExpired(); ++i) {
        if (connection.connectToService() == Error::Success)
            return true;
        connection.disconnectFromService(); // it stays open after a refused greeting
        QEventLoop pause;
        QTimer::singleShot(pause_ms, &pause, &QEventLoop::quit);
        pause.exec();
    }
    return false;
}

bool connectForUser(CPQtConnectionPipe& connection, int pause_ms)
{
    AddComponentDialog wait_dialog;
    wait_dialog.setWindowTitle(QString::fromStdWString(get_product_info().display_name));
    wait_dialog.setText(QObject::tr("Waiting for the service..."));
    QTimer::singleShot(5 * pause_ms, &wait_dialog, &AddComponentDialog::showAtOnce);
    const bool is_connected = connectPatiently(connection, pause_ms);
    wait_dialog.close();
    if (!is_connected)
        showCriticalBox(nullptr, messageBoxTitle(QObject::tr("Error")),
                        QObject::tr("The service does not answer, so no container can be opened or closed.\n"
                                    "Restart the computer, or ask your administrator."),
                        QMessageBox::Ok);
    return is_connected;
}
