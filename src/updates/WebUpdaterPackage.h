// WebUpdaterPackage.h
// Downloads one package, showing how far it is.
#pragma once

#include "updates/UpdatePackage.h"

#include "common/threads/ScopedHandle.h"
#include "gui/network/Http.h"

#include <QFile>
#include <QProgressDialog>
#include <QTemporaryDir>

class WebUpdaterPackage final : public QProgressDialog {
    Q_OBJECT

public:
    explicit WebUpdaterPackage(const UpdatePackage& package);

    // Comes back when it is done. False, with no file left, when the user cancelled or it is not complete.
    bool download();

    QString localFilePath() const { return m_file.fileName(); }

    // While this is open nobody can change or exchange the file.
    ScopedHandle hold() const;
    void stay() { m_folder.setAutoRemove(false); } // the file goes with this object otherwise
    static void removeOld(); // what stayed for an installer that is long done with it

    static QString sizeText(qint64 bytes); // "12 MB"

private slots:
    void onDownloadingTick();
    void onCancel();

private:
    const UpdatePackage m_package;
    Http m_http;
    QTemporaryDir m_folder; // of this download alone
    QFile m_file;
};
