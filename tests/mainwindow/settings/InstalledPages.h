// InstalledPages.h
// Three pages of the settings beside the test program, and its translations. An object plug-in and a text lie
// among them.
#pragma once

#include <QCoreApplication>
#include <QDir>

class InstalledPages {
public:
    InstalledPages()
    {
        const QDir plugins(folder() + QStringLiteral("/plugins"));
        for (const char* name : {"a_450.dll", "b_420.dll"}) { // their files do not stand in the order of the pages
            QFile::remove(plugins.filePath(QLatin1String(name))); // not while it is loaded
            QFile::copy(plugins.filePath(QStringLiteral("settings_page.dll")), plugins.filePath(QLatin1String(name)));
        }
        write(plugins.filePath(QStringLiteral("read me.txt")));
        write(translation("de"));
        write(translation("ru"));
    }
    void remove_translation(const char* language) const { QFile::remove(translation(language)); }

private:
    static QString folder() { return QCoreApplication::applicationDirPath(); }
    static QString translation(const char* language)
    {
        return folder() + QStringLiteral("/tr/nav_%1.qm").arg(QLatin1String(language));
    }
    static void write(const QString& path)
    {
        QFile file(path);
        file.open(QFile::WriteOnly);
        file.write("text");
    }
};
