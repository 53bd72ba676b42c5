// ChooseFile.h
// Choosing a file on the computer where the service runs: with Windows' own dialog, or among the files that the service
// lists, where the program manages another computer. The answer is empty when nothing was chosen, and has backslashes.
#pragma once

#include <QString>

class ConnectionInterface;
class QWidget;

struct FileQuestion {
    QString title;
    QString start;  // a file or a folder
    QString filter; // as for Qt's dialogs
};

QString chooseFile(QWidget* parent, ConnectionInterface* connection, const FileQuestion& question);
// It may exist already, which nobody asks about: that is left to the one who writes it.
QString chooseNewFile(QWidget* parent, ConnectionInterface* connection, const FileQuestion& question);

QString documentsFolder(); // empty when there is none
