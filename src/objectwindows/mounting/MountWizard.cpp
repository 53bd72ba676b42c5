#include "objectwindows/mounting/MountWizard.h"

#include "gui/passwords/FilterKeyEventsLineEdit.h"
#include "gui/passwords/WipeString.h"
#include "gui/text/Help.h"
#include "gui/windows/Placement.h"
#include "gui/windows/SeparatorLine.h"
#include "gui/windows/GroundColour.h"

#include <QComboBox>
#include <QGridLayout>
#include <QKeyEvent>
#include <QLabel>
#include <QPushButton>
#include <QTextEdit>

namespace {

constexpr int max_password_length = 64;

QLineEdit* read_only_field()
{
    auto* field = new QLineEdit;
    field->setReadOnly(true);
    field->setProperty("class", QStringLiteral("read_only"));
    return field;
}

QPushButton* button(const char* picture)
{
    return new QPushButton(QIcon(QLatin1String(picture)), {});
}

}

MountWizard::MountWizard(QWidget* parent)
    : QDialog(parent, Qt::Dialog | Qt::WindowTitleHint | Qt::WindowSystemMenuHint | Qt::WindowCloseButtonHint),
      m_logo(new QLabel),
      m_message(new QLabel),
      m_device_caption(new QLabel),
      m_location(read_only_field()),
      m_label_caption(new QLabel),
      m_label(read_only_field()),
      m_description_caption(new QLabel),
      m_description(new QTextEdit),
      m_password_caption(new QLabel),
      m_password(new FilterKeyEventsLineEdit),
      m_letter_caption(new QLabel),
      m_letters(new QComboBox),
      m_help(button(":/mount_wizard/button_help.png")),
      m_ok(button(":/mount_wizard/button_ok.png")),
      m_cancel(button(":/mount_wizard/button_cancel.png"))
{
    setModal(true);
    setFixedSize(450, 250);
    const QString ground = groundStyle(QApplication::palette().color(QPalette::Active, QPalette::Window));
    setStyleSheet(QStringLiteral("QLineEdit.read_only{ %1 }QTextEdit{ %1 }").arg(ground));

    m_logo->setSizePolicy(QSizePolicy::Fixed, QSizePolicy::Ignored); // shows the middle of pictures that are higher
    m_message->setWordWrap(true);
    m_message->setTextFormat(Qt::PlainText);
    m_description->setReadOnly(true);
    m_description->setTabChangesFocus(true);
    m_description->setMaximumHeight(50);
    m_description->setMinimumHeight(30); // gives way to a long message
    m_password->setMaxLength(max_password_length);
    m_letters->setSizePolicy(QSizePolicy::Fixed, QSizePolicy::Fixed);
    m_letters->setProperty("class", QStringLiteral("letter-list QComboBox"));
    m_password_caption->setBuddy(m_password);
    m_letter_caption->setBuddy(m_letters);
    m_ok->setDefault(true);
    lay_out();

    connect(m_password, &QLineEdit::textChanged, this, &MountWizard::slotPassChanged);
    connect(m_password, &QLineEdit::returnPressed, this, &MountWizard::slotReturnPressed);
    connect(m_help, &QPushButton::clicked, this, &MountWizard::slotShowHelp);
    connect(m_ok, &QPushButton::clicked, this, &QDialog::accept);
    connect(m_cancel, &QPushButton::clicked, this, &QDialog::reject);
    connect(this, &QDialog::rejected, this, &MountWizard::wipePassword);
    retranslateUi();
}

MountWizard::~MountWizard()
{
    wipePassword();
}

void MountWizard::lay_out()
{
    auto* fields = new QGridLayout;
    fields->setSpacing(5);
    fields->setContentsMargins(10, 10, 10, 10);
    fields->setColumnStretch(1, 1);
    fields->addWidget(m_message, 0, 0, 1, 2);
    fields->addWidget(m_device_caption, 1, 0);
    fields->addWidget(m_location, 1, 1);
    fields->addWidget(m_label_caption, 2, 0);
    fields->addWidget(m_label, 2, 1);
    fields->addWidget(m_description_caption, 3, 0, Qt::AlignTop);
    fields->addWidget(m_description, 3, 1);
    fields->addWidget(m_password_caption, 4, 0);
    fields->addWidget(m_password, 4, 1);
    fields->addWidget(m_letter_caption, 5, 0);
    fields->addWidget(m_letters, 5, 1, Qt::AlignLeft);

    auto* buttons = new QHBoxLayout;
    buttons->setContentsMargins(5, 5, 5, 5);
    buttons->setSpacing(10);
    buttons->addWidget(m_help);
    buttons->addItem(new QSpacerItem(40, 20, QSizePolicy::Expanding, QSizePolicy::Minimum));
    buttons->addWidget(m_ok);
    buttons->addWidget(m_cancel);

    auto* all = new QGridLayout(this);
    all->setContentsMargins(0, 0, 0, 0);
    all->setSpacing(0);
    all->addWidget(m_logo, 0, 0);
    all->addLayout(fields, 0, 1);
    all->addWidget(separatorLine(), 1, 0, 1, 2);
    all->addLayout(buttons, 2, 0, 1, 2);
}

void MountWizard::retranslateUi()
{
    setHelp(*m_location, tr("Cryptoobject location"));
    setHelp(*m_label, tr("Cryptoobject label"));
    setHelp(*m_description, tr("Cryptoobject description"));
    m_letters->setToolTip(tr("Select disk letter"));
    m_letters->setWhatsThis(tr("System disk letter"));
    m_password->setToolTip(tr("Enter password"));
    m_password->setWhatsThis(tr("Cryptoobject protection password"));
    m_label_caption->setText(tr("Label:"));
    m_description_caption->setText(tr("Description:"));
    m_password_caption->setText(tr("Password:"));
    m_letter_caption->setText(tr("Disk letter:"));
    m_help->setText(tr("&Help"));
    m_ok->setText(tr("&Open"));
    m_cancel->setText(tr("&Cancel"));
}

void MountWizard::prepare(const QString& title, const QString& prompt, const QString& device_caption,
                          const QStringList& letters, bool with_password, const QPixmap& logo)
{
    setWindowTitle(title);
    m_message->setText(prompt);
    m_device_caption->setText(device_caption);
    m_logo->setPixmap(logo);
    m_letters->clear();
    m_letters->addItems(letters);
    wipePassword();
    m_password_caption->setVisible(with_password);
    m_password->setVisible(with_password);
    m_ok->setEnabled(!with_password);
    if (with_password)
        m_password->setFocus();
    else
        m_ok->setFocus();
}

void MountWizard::setObjectInfo(const QString& location, const QString& label, const QString& description)
{
    m_location->setText(location);
    setNameToolTip(*m_location, location);
    m_label->setText(label);
    m_label->setCursorPosition(0);
    m_description->setPlainText(description);
}

void MountWizard::setMessage(const QString& text)
{
    m_message->setText(text);
}

int MountWizard::selectLetter(char letter)
{
    const int index = m_letters->findText(QString(QLatin1Char(letter)), Qt::MatchExactly | Qt::MatchCaseSensitive);
    if (index < 0)
        return -1;
    m_letters->setCurrentIndex(index);
    return 0;
}

char MountWizard::getLetter() const
{
    const QString letter = m_letters->currentText();
    return letter.isEmpty() ? 0 : letter.front().toLatin1(); // 0 for any other script's
}

QString MountWizard::getPassword() const
{
    return passwordIn(*m_password);
}

void MountWizard::wipePassword()
{
    wipeField(*m_password);
}

void MountWizard::hideHelpButton()
{
    m_help->hide();
}

void MountWizard::slotPassChanged(const QString& text)
{
    m_ok->setEnabled(!text.isEmpty());
}

void MountWizard::slotReturnPressed()
{
    if (m_ok->isEnabled() && !m_password->isHidden())
        accept();
}

void MountWizard::slotShowHelp()
{
    emit signalHelpRequested(m_help_id);
}

// Neither Escape nor Return outside of the password ends the dialog.
void MountWizard::keyPressEvent(QKeyEvent* event)
{
    if (event->key() == Qt::Key_F1)
        slotShowHelp();
    event->accept();
}

void MountWizard::showEvent(QShowEvent* event)
{
    QDialog::showEvent(event);
    centreOverActiveWindow(*this);
    showInTaskbar(*this);
}
