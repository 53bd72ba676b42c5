#include "mainwindow/pages/LicDlg.h"

#include <QApplication>
#include <QDesktopServices>
#include <QFile>
#include <QPushButton>
#include <QTextBrowser>
#include <QUrl>
#include <QVBoxLayout>

LicDlg::LicDlg(QWidget* parent) : QDialog(parent)
{
}

int LicDlg::showNotices()
{
    QFile notices(QStringLiteral(":/notices.html"));
    notices.open(QIODevice::ReadOnly);
    const QUrl licenses = QUrl::fromLocalFile(QApplication::applicationDirPath() + QStringLiteral("/licenses"));
    setWindowTitle(tr("Licenses"));
    auto* browser = new QTextBrowser;
    browser->setStyleSheet(QStringLiteral("QTextBrowser{ background-color: palette(window);}"));
    browser->setMinimumWidth(400);
    browser->setOpenLinks(false); // it would show files in place of the notices
    connect(browser, &QTextBrowser::anchorClicked, &QDesktopServices::openUrl);
    browser->setHtml(QStringLiteral("<h3>QT library</h3>")
                     + tr("Product uses Qt library version %1 by The Qt Company in terms of LGPL 3").arg(QLatin1String(qVersion()))
                     + QString::fromUtf8(notices.readAll()).arg(licenses.toString(QUrl::FullyEncoded)));
    auto* ok = new QPushButton(QIcon(QStringLiteral(":/images/ok.png")), tr("OK"));
    ok->setMaximumWidth(100);
    connect(ok, &QPushButton::clicked, this, &QDialog::accept);
    auto* rows = new QVBoxLayout(this);
    rows->addWidget(browser);
    rows->addWidget(ok, 0, Qt::AlignHCenter);
    setModal(true);
    resize(540, 460);
    return exec();
}
