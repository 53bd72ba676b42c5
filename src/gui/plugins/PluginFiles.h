// PluginFiles.h
// What the folder "plugins" beside the program holds. Several windows look for their own kind among it.
#pragma once

#include <QObjectList>

// One object for each file that is a plug-in, in the order of the files' names. They stay for as long as the program runs.
QObjectList loadPluginFiles();
