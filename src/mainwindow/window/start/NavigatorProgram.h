// NavigatorProgram.h
// A whole run of the program, from its command line to its end.
#pragma once

class QApplication;

int runNavigator(QApplication& application); // answers the exit code
