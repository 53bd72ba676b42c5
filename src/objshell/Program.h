// Program.h
// Does one job and ends.
#pragma once

#include "objshell/Command.h"

class CPQtConnectionPipe;

// The exit code: 0 when the job has run to its end, 1 when there was nothing to do or it could not begin.
int runCommand(const Command& command, CPQtConnectionPipe& connection);

// At logon the service may still be starting, or not know the user yet.
bool connectPatiently(CPQtConnectionPipe& connection, int pause_ms = 200);

// The same for somebody who has chosen from Explorer's menu: he sees that it takes time, and reads why nothing happens.
bool connectForUser(CPQtConnectionPipe& connection, int pause_ms = 200);
