#include "client/connection/CPQtConnectionPipe.h"
#include "client/objects/ObjectManager.h"
#include "common/system/ProgramOptions.h"
#include "crypto/random/Random.h"
#include "crypto/random/RandomGeneratorISAAC.h"
#include "gui/system/InterfaceLanguage.h"
#include "gui/windows/SharpScreens.h"
#include "objshell/Program.h"
#include "objshell/opening/ObjectKinds.h"

namespace {

bool connectFor(Command::Job job, CPQtConnectionPipe& connection)
{
    switch (job) {
    case Command::Wipe: return true; // it does not need the service
    case Command::OpenDisk:
    case Command::AutoMount: return connectPatiently(connection); // the service itself has started this program
    default: return connectForUser(connection);
    }
}

}

int main(int, char** arguments)
{
    const std::optional<Command> command = readCommand(program_arguments());
    if (!command)
        return 1;
    prepareForSharpScreens();
    // Closing to the tray must not keep Windows from logging off.
    QGuiApplication::setFallbackSessionManagementEnabled(false);
    int argument_count = 1; // the others are not for Qt
    QApplication application(argument_count, arguments);
    application.setQuitOnLastWindowClosed(false); // the job ends the program
    const InterfaceLanguage language(QStringLiteral("objshell"));

    CPQtConnectionPipe connection;
    if (!connectFor(command->job, connection))
        return 1;
    for (const ObjectKind& kind : objectKinds())
        kind.requests.setConnection(&connection);
    Random::register_generator(new RandomGeneratorISAAC, Random::flag_owned);
    return runCommand(*command, connection);
}
