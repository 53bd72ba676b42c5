#include "plugins/container/wizards/InputPathDialog.h"

#include "gui/text/Help.h"
#include "gui/windows/Placement.h"
#include "plugins/container/wizards/ContainerFileDialogs.h"

#include <QLabel>
#include <QLineEdit>
#include <QPushButton>
#include <QToolButton>
#include <QVBoxLayout>

InputPathDialog::InputPathDialog(const QString& path, QWidget* parent) : QDialog(parent), m_path(new QLineEdit(path))
{
    setModal(true);
    setMinimumWidth(400);
    setWindowTitle(tr("Enter path to cryptocontainer file"));
    m_path->setMaxLength(260);
    m_path->setMinimumWidth(350); // most paths are longer than the question
    setHelp(*m_path, tr("Enter new path to cryptocontainer file"));
    auto* browse = new QToolButton;
    browse->setText(QStringLiteral("..."));
    setHelp(*browse, tr("Choose new path to cryptocontainer file"));
    auto* apply = new QPushButton(QIcon(QStringLiteral(":/images/button_ok.png")), tr("Apply"));
    apply->setEnabled(!path.isEmpty());
    apply->setDefault(true);
    setHelp(*apply, tr("Apply new path to cryptocontainer"));
    auto* cancel = new QPushButton(QIcon(QStringLiteral(":/images/button_cancel.png")), tr("Cancel"));
    setHelp(*cancel, tr("Close this dialog"));

    auto* question = new QHBoxLayout;
    question->addWidget(new QLabel(tr("Path to cryptocontainer file: ")));
    question->addWidget(m_path);
    question->addWidget(browse);
    auto* buttons = new QHBoxLayout;
    buttons->addStretch();
    buttons->addWidget(apply);
    buttons->addWidget(cancel);
    auto* rows = new QVBoxLayout(this);
    rows->addWidget(new QLabel(tr("Cryptocontainer file not found.\nIf it was moved or renamed, enter its new path.")));
    rows->addLayout(question);
    rows->addLayout(buttons);

    connect(browse, &QToolButton::clicked, this, &InputPathDialog::slotChoosePath);
    connect(apply, &QPushButton::clicked, this, &QDialog::accept);
    connect(cancel, &QPushButton::clicked, this, &QDialog::reject);
    connect(m_path, &QLineEdit::textChanged, apply, [apply](const QString& text) { apply->setEnabled(!text.isEmpty()); });
}

QString InputPathDialog::path() const
{
    return m_path->text();
}

void InputPathDialog::showEvent(QShowEvent* event)
{
    QDialog::showEvent(event);
    showInTaskbar(*this);
    m_path->setFocus();
    m_path->selectAll(); // what is typed or pasted takes its place
}

void InputPathDialog::slotChoosePath()
{
    const QString path = chooseContainerFile(this, m_path->text());
    if (!path.isEmpty())
        m_path->setText(path);
}
