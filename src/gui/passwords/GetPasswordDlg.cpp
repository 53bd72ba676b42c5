#include "gui/passwords/GetPasswordDlg.h"

#include "gui/passwords/FilterKeyEventsLineEdit.h"
#include "gui/passwords/WipeString.h"
#include "gui/text/Help.h"
#include "gui/windows/Placement.h"
#include "gui/windows/SharpScreens.h"

#include <QHBoxLayout>
#include <QIcon>
#include <QLabel>
#include <QPushButton>

GetPasswordDlg::GetPasswordDlg(QWidget* parent)
    : QDialog(parent, Qt::Dialog | Qt::WindowTitleHint),
      m_password(new FilterKeyEventsLineEdit),
      m_ok(new QPushButton(QIcon(QStringLiteral(":/images/button_ok.png")), tr("OK"))),
      m_cancel(new QPushButton(QIcon(QStringLiteral(":/images/button_cancel.png")), tr("Cancel")))
{
    setWindowTitle(tr("Enter password"));
    auto* picture = new QLabel;
    picture->setPixmap(sharpPicture(QStringLiteral(":/images/password.png")));
    setHelp(*m_ok, tr("Enter password"));
    m_ok->setEnabled(false);
    setHelp(*m_cancel, tr("Close password dialog"));

    auto* entry = new QHBoxLayout;
    entry->addWidget(picture);
    auto* caption = new QLabel(tr("Password:"));
    caption->setBuddy(m_password);
    entry->addWidget(caption);
    entry->addWidget(m_password);
    auto* buttons = new QHBoxLayout;
    buttons->addItem(new QSpacerItem(40, 20, QSizePolicy::Expanding, QSizePolicy::Minimum));
    buttons->addWidget(m_ok);
    buttons->addWidget(m_cancel);
    auto* rows = new QVBoxLayout(this);
    rows->addLayout(entry);
    rows->addLayout(buttons);

    connect(m_password, &QLineEdit::textChanged, this, &GetPasswordDlg::SlotTextChangedEnterPassword);
    connect(m_ok, &QPushButton::clicked, this, &QDialog::accept);
    connect(m_cancel, &QPushButton::clicked, this, &QDialog::reject);
}

GetPasswordDlg::~GetPasswordDlg()
{
    wipeField(*m_password);
}

void GetPasswordDlg::getPassword(QString& password) const
{
    password = m_ok->isEnabled() ? passwordIn(*m_password) : QString();
}

void GetPasswordDlg::showEvent(QShowEvent*)
{
    centreOverActiveWindow(*this);
    wipeField(*m_password);
    m_password->setFocus(Qt::OtherFocusReason);
}

void GetPasswordDlg::SlotTextChangedEnterPassword(const QString&)
{
    m_ok->setEnabled(!m_password->text().isEmpty());
}
