#include "objectwindows/properties/ChangeProtectionDialog.h"

#include "gui/messages/MessageBox.h"
#include "gui/passwords/FilterKeyEventsLineEdit.h"
#include "gui/passwords/PwdWidget.h"
#include "gui/passwords/WipeString.h"

#include <QLabel>
#include <QVBoxLayout>

ChangeProtectionDialog::ChangeProtectionDialog(QWidget* parent)
    : QDialog(parent, Qt::Dialog | Qt::WindowTitleHint),
      m_old_caption(new QLabel),
      m_old_password(new FilterKeyEventsLineEdit),
      m_new_password(new PwdWidget),
      m_ok(new QPushButton(QIcon(QStringLiteral(":/images/button_ok.png")), QStringLiteral("OK"))),
      m_cancel(new QPushButton(QIcon(QStringLiteral(":/images/button_cancel.png")), {}))
{
    setFixedWidth(440); // has room for the longest estimate of how long guessing takes
    m_old_caption->setFixedWidth(150);
    m_old_caption->setBuddy(m_old_password);
    m_old_caption->hide();
    m_old_password->setMaxLength(64);
    m_old_password->hide();
    m_ok->setDefault(true);
    m_new_password->setInputEnabled(true);
    m_new_password->layout()->setContentsMargins(3, 3, 3, 3);

    auto* old_row = new QHBoxLayout;
    old_row->setContentsMargins(3, 0, 3, 0);
    old_row->addWidget(m_old_caption);
    old_row->addWidget(m_old_password);
    auto* buttons = new QHBoxLayout;
    buttons->addStretch(3);
    buttons->addWidget(m_ok);
    buttons->addWidget(m_cancel);
    auto* rows = new QVBoxLayout(this);
    rows->addLayout(old_row);
    rows->addWidget(m_new_password);
    rows->addLayout(buttons);

    connect(m_old_password, &QLineEdit::textChanged, this, &ChangeProtectionDialog::setOkButtonState);
    connect(m_new_password, &PwdWidget::signalCheckPassword, this, &ChangeProtectionDialog::setOkButtonState);
    connect(m_new_password, &PwdWidget::signalPasswordsMatched, this, &ChangeProtectionDialog::setOkButtonState);
    connect(m_new_password, &PwdWidget::signalPasswordGood, this, &ChangeProtectionDialog::setOkButtonState);
    connect(m_new_password, &PwdWidget::signalReturnPressed, m_ok, &QPushButton::click);
    connect(m_ok, &QPushButton::clicked, this, &QDialog::accept);
    connect(m_cancel, &QPushButton::clicked, this, &QDialog::reject);
    setOkButtonState();
    retranslateUi();
}

ChangeProtectionDialog::~ChangeProtectionDialog()
{
    wipeField(*m_old_password);
}

void ChangeProtectionDialog::retranslateUi()
{
    setWindowTitle(tr("Change password"));
    m_old_caption->setText(tr("Old password:"));
    m_cancel->setText(tr("Cancel"));
    m_new_password->retranslate();
}

void ChangeProtectionDialog::showOldPasswordField()
{
    m_old_caption->show();
    m_old_password->show();
    m_old_password->setFocus();
    setOkButtonState();
}

void ChangeProtectionDialog::setAsciiOnly()
{
    m_new_password->setAsciiOnly(true);
}

void ChangeProtectionDialog::getNewPassword(QString& password)
{
    if (m_new_password->getPassword(password) != 0)
        showCriticalBox(this, messageBoxTitle(tr("Error")), tr("Pease, enter correct password"), QMessageBox::Ok);
}

void ChangeProtectionDialog::getOldPassword(QString& password) const
{
    password = passwordIn(*m_old_password);
}

void ChangeProtectionDialog::setOkButtonState()
{
    m_ok->setEnabled(m_new_password->isConfirmed() && (m_old_password->isHidden() || !m_old_password->text().isEmpty()));
}
