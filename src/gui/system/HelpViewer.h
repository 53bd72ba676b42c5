// HelpViewer.h
// Shows the user manual in Windows' own viewer, one at a time.
#pragma once

#include <QProcess>

class HelpViewer {
public:
    // In the language of now, the application's property "Lang". Does nothing while the last one is open.
    void show(const QString& topic);

private:
    QProcess m_viewer;
};
