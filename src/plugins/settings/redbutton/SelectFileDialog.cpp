#include "plugins/settings/redbutton/SelectFileDialog.h"

#include "common/paths/Paths.h"
#include "gui/files/FileDialog.h"
#include "gui/messages/MessageBox.h"
#include "gui/system/ApplicationProperties.h"
#include "gui/text/Help.h"
#include "gui/windows/FocusedButton.h"
#include "gui/windows/SharpScreens.h"
#include "plugins/settings/redbutton/LocalFileEnum.h"

#include <QLabel>
#include <QLineEdit>
#include <QListWidget>
#include <QPushButton>
#include <QToolButton>
#include <QVBoxLayout>

SelectFileDialog::SelectFileDialog(QWidget* parent)
    : QDialog(parent, Qt::Dialog | Qt::WindowCloseButtonHint), m_path(new QLineEdit), m_paths(new QListWidget)
{
    setWindowTitle(tr("Destroy files and directories"));
    setMinimumSize(400, 300);
    m_paths->setSelectionMode(QAbstractItemView::ExtendedSelection);
    setHelp(*m_path, tr("Enter path"));
    setHelp(*m_paths, tr("Destroy files and directories"));
    connect(m_path, &QLineEdit::returnPressed, this, &SelectFileDialog::slotAddPath);

    const auto tool = [this](const char* picture, const QString& help, auto slot) {
        auto* button = new QToolButton;
        if (picture)
            button->setIcon(sharpPicture(QLatin1String(picture)));
        else
            button->setText(QStringLiteral("..."));
        setHelp(*button, help);
        connect(button, &QToolButton::clicked, this, slot);
        return button;
    };
    auto* choose = tool(nullptr, tr("Choose files and directories"), &SelectFileDialog::slotSelectPath);
    const auto push = [this](const char* picture, const QString& text, const QString& help, auto slot) {
        auto* button = new QPushButton(sharpPicture(QLatin1String(picture)), text);
        button->setAutoDefault(false); // Return adds the path
        setHelp(*button, help);
        connect(button, &QPushButton::clicked, this, slot);
        return button;
    };

    auto* input = new QHBoxLayout;
    auto* caption = new QLabel(tr("Path: "));
    caption->setBuddy(m_path);
    input->addWidget(caption);
    input->addWidget(m_path);
    input->addWidget(choose);
    input->addWidget(tool(":/buttons/button_add.png", tr("Add path to list"), &SelectFileDialog::slotAddPath));
    input->addWidget(tool(":/images/item_remove.png", tr("Remove selected items"), &SelectFileDialog::slotRemoveItems));
    auto* buttons = new QHBoxLayout;
    buttons->addStretch();
    buttons->addWidget(push(":/buttons/button_ok.png", QStringLiteral("OK"), tr("Set files and directories to destroy"),
                            &SelectFileDialog::accept));
    buttons->addWidget(push(":/buttons/button_cancel.png", tr("Cancel"), tr("Close this dialog"), &SelectFileDialog::reject));
    auto* layout = new QVBoxLayout(this);
    layout->addLayout(input);
    layout->addWidget(m_paths);
    layout->addLayout(buttons);
    choose->setVisible(applicationSpec() != ServiceSetup); // the files are on another computer
}

void SelectFileDialog::setPathList(const std::vector<std::wstring>& paths)
{
    m_paths->clear();
    for (const std::wstring& path : paths)
        m_paths->addItem(QString::fromStdWString(path));
}

void SelectFileDialog::getPathList(std::vector<std::wstring>& paths) const
{
    paths.clear();
    for (int row = 0; row < m_paths->count(); ++row)
        paths.push_back(m_paths->item(row)->text().toStdWString());
}

void SelectFileDialog::accept()
{
    slotAddPath();
    if (m_path->text().isEmpty())
        QDialog::accept();
}

void SelectFileDialog::keyPressEvent(QKeyEvent* event)
{
    if (!pressFocusedButton(*this, *event))
        QDialog::keyPressEvent(event);
}

void SelectFileDialog::slotAddPath()
{
    const QString path = m_path->text();
    if (path.isEmpty())
        return;
    // The service looks from a folder of its own: "config" would be one that Windows needs.
    if (!is_full_path(path.toStdWString())) {
        showWarningBox(this, messageBoxTitle(tr("Error")), tr("Enter the full path, with its drive."), QMessageBox::Ok);
        return;
    }
    m_paths->addItem(path);
    m_path->clear();
}

void SelectFileDialog::slotSelectPath()
{
    LocalFileEnum files;
    QStringList chosen;
    if (FileDialog::getFilesAndFolders(&files, this, &chosen) == Error::Success)
        m_paths->addItems(chosen);
}

void SelectFileDialog::slotRemoveItems()
{
    qDeleteAll(m_paths->selectedItems());
}
