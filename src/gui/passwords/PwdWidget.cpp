#include "gui/passwords/PwdWidget.h"

#include "common/settings/ConfigIni.h"
#include "common/settings/ProductInfo.h"
#include "gui/passwords/FilterKeyEventsLineEdit.h"
#include "gui/passwords/KeyASCIISymbolsFilter.h"
#include "gui/passwords/PasswordChecker.h"
#include "gui/passwords/PasswordDigest.h"
#include "gui/passwords/WipeString.h"
#include "gui/text/Help.h"
#include "gui/windows/GroundColour.h"

#include <QApplication>
#include <QCheckBox>
#include <QGridLayout>
#include <QKeyEvent>
#include <QLabel>
#include <QProgressBar>
#include <QRegularExpressionValidator>

namespace {

constexpr int min_length = 8;
constexpr int max_length = 64;
constexpr int label_width = 150;

const QString neutral = QStringLiteral("#FFFFFF");
const QString accepted = QStringLiteral("#CCFF99");

const wchar_t* wide(const QString& text)
{
    return reinterpret_cast<const wchar_t*>(text.utf16());
}

QString window_colour()
{
    return QApplication::palette().color(QPalette::Active, QPalette::Window).name();
}

void paint(QWidget* field, const QString& colour)
{
    field->setStyleSheet(groundStyle(colour));
}

QLineEdit* new_field()
{
    auto* field = new FilterKeyEventsLineEdit;
    field->setMaxLength(max_length);
    return field;
}

QLabel* new_label()
{
    auto* label = new QLabel;
    label->setFixedWidth(label_width);
    return label;
}

bool strong_by_default()
{
    ConfigIni config;
    bool strong = true;
    return config.open() != Error::Success || config.strong_password(strong) != Error::Success || strong;
}

// The list as users read it: without the numero sign, which few keyboards have, and "@" first.
QString symbols_in_hint()
{
    QString symbols = PasswordChecker::special_symbols();
    symbols.remove(QChar(0x2116)).remove(QLatin1Char('@'));
    return QLatin1Char('@') + symbols;
}

}

PwdWidget::PwdWidget(QWidget* parent)
    : QWidget(parent),
      m_password_label(new_label()),
      m_password(new_field()),
      m_confirmation_label(new_label()),
      m_confirmation(new_field()),
      m_quality_label(new_label()),
      m_quality(new QProgressBar),
      m_time(new QLabel),
      m_keyboard_note(new QLabel),
      m_ascii_filter(new KeyASCIISymbolsFilter(this)),
      m_strong(strong_by_default())
{
    setFocusProxy(m_password);
    m_password_label->setBuddy(m_password);
    m_confirmation_label->setBuddy(m_confirmation);
    paint(m_password, window_colour());
    m_confirmation->setEnabled(false);
    m_quality->setRange(0, 100);
    m_quality->setValue(0);
    m_quality->setTextVisible(false);
    m_quality->setFixedHeight(10);
    m_quality->setMinimumWidth(50); // what it asks for leaves long texts too few lines in narrow windows

    // The password is judged before it is compared: the second corrects the colours that the first sets.
    connect(m_password, &QLineEdit::textChanged, this, &PwdWidget::slotCheckPasswordKind);
    connect(m_password, &QLineEdit::textChanged, this, &PwdWidget::slotCheckPasswordsMatchEnter);
    connect(m_confirmation, &QLineEdit::textChanged, this, &PwdWidget::slotCheckPasswordsMatchConfirm);
    connect(this, &PwdWidget::signalPasswordGood, this, &PwdWidget::slotPasswordGood);

    auto* grid = new QGridLayout(this);
    grid->addWidget(m_password_label, 0, 0, Qt::AlignLeft);
    grid->addWidget(m_password, 0, 1, 1, 2);
    grid->addWidget(m_quality_label, 1, 0, Qt::AlignLeft);
    grid->addWidget(m_quality, 1, 1);
    grid->addWidget(m_time, 1, 2);
    grid->addWidget(m_confirmation_label, 2, 0, Qt::AlignLeft);
    grid->addWidget(m_confirmation, 2, 1, 1, 2);
    if (edition_class(get_product_info().edition) == DeviceControlClass) {
        m_strong = true;
    } else {
        m_strong_only = new QCheckBox;
        m_strong_only->setEnabled(false);
        m_strong_only->setChecked(m_strong);
        connect(m_strong_only, &QCheckBox::stateChanged, this, &PwdWidget::slotNeedStrongPwd);
        grid->addWidget(m_strong_only, 3, 0, 1, 2);
    }
    m_keyboard_note->setWordWrap(true);
    m_keyboard_note->hide();
    grid->addWidget(m_keyboard_note, 4, 0, 1, 3);
    retranslate();
}

PwdWidget::~PwdWidget()
{
    blockSignals(true);
    clear();
}

void PwdWidget::retranslate()
{
    m_password_label->setText(tr("Password:"));
    m_confirmation_label->setText(tr("Confirm the password:"));
    m_quality_label->setText(tr("Password quality:"));
    if (m_strong_only)
        m_strong_only->setText(tr("Use strong passwords only"));
    const QString hint = tr("Password should be at least %1 symbols long \n"
                            "and should consist of Latin letters in lower and upper cases, \n"
                            "digits or at least one of special symbols from the list:\n(").arg(min_length)
                       + symbols_in_hint()
                       + tr(").\nThe progress bar shows passwords quality.\n"
                            "It will become full when a good password will be entered.");
    for (QWidget* widget : {static_cast<QWidget*>(m_password), static_cast<QWidget*>(m_confirmation),
                            static_cast<QWidget*>(m_quality)})
        setHelp(*widget, hint);
    m_ascii_filter->setText(hint);
    m_keyboard_note->setText(tr("You will type this password before Windows starts. There every keyboard works as an "
                                "American one, so only its letters, digits and signs are taken here, and some of them may "
                                "lie on other keys than you are used to."));
}

void PwdWidget::setInputEnabled(bool enabled)
{
    m_input_enabled = enabled;
    wipeField(*m_password);
    wipeField(*m_confirmation);
    m_quality->reset();
    if (m_strong_only)
        m_strong_only->setEnabled(enabled);
    m_password->setEnabled(enabled);
    m_quality->setEnabled(enabled);
    m_confirmation->setEnabled(false);
    paint(m_confirmation, window_colour());
    paint(m_password, enabled ? neutral : window_colour());
    if (enabled)
        m_password->setFocus(Qt::OtherFocusReason);
}

void PwdWidget::clear()
{
    wipeField(*m_password);
    wipeField(*m_confirmation);
    paint(m_confirmation, window_colour());
    m_confirmation->setEnabled(false);
    m_quality->reset();
    m_time->clear();
}

void PwdWidget::refreshColours()
{
    if (!m_password->isEnabled())
        return;
    paint(m_password, m_good ? accepted : neutral);
    if (m_good)
        paint(m_confirmation, m_password->text() == m_confirmation->text() ? accepted : neutral);
}

void PwdWidget::correct()
{
    QLineEdit* field = m_good ? m_confirmation : m_password;
    field->setFocus(Qt::OtherFocusReason);
    field->selectAll();
}

void PwdWidget::setAsciiOnly(bool only)
{
    if (only == m_ascii_only)
        return;
    m_ascii_only = only;
    m_keyboard_note->setVisible(only);
    for (QLineEdit* field : {m_password, m_confirmation}) {
        if (only) {
            field->installEventFilter(m_ascii_filter);
            // What is pasted or dropped passes no key filter.
            field->setValidator(new QRegularExpressionValidator(QRegularExpression(QStringLiteral("[ -~]*")), m_ascii_filter));
        } else {
            field->removeEventFilter(m_ascii_filter);
            field->setValidator(nullptr);
        }
    }
}

bool PwdWidget::isEmpty() const
{
    return m_password->text().isEmpty();
}

int PwdWidget::getPassword(QString& password) const
{
    if (!isConfirmed())
        return -1;
    password = passwordIn(*m_password);
    return 0;
}

int PwdWidget::getPasswordBytes(std::vector<uint8_t>& digest) const
{
    if (!isConfirmed())
        return -1;
    digest = passwordDigest(m_password->text());
    return 0;
}

void PwdWidget::keyPressEvent(QKeyEvent* event)
{
    if (event->key() == Qt::Key_Return || event->key() == Qt::Key_Enter)
        emit signalReturnPressed();
    else
        QWidget::keyPressEvent(event);
}

void PwdWidget::slotCheckPasswordKind(const QString& text)
{
    PasswordChecker checker;
    checker.password_min_length_set(min_length);
    const uint16_t kind = checker.password_kind(wide(text));
    showQuality(text, checker.password_score(text.size(), kind));
    const bool good = m_strong ? kind == PasswordChecker::Strong : !text.isEmpty();
    if (good && !m_strong)
        slotCheckPasswordsMatchConfirm(m_confirmation->text());
    emit signalPasswordGood(good);
}

void PwdWidget::showQuality(const QString& text, int score)
{
    const double days = PasswordChecker::password_break_days(wide(text));
    if (days < 1)
        m_time->setText(tr("%1 hours").arg(days * 24));
    else if (days == 1)
        m_time->setText(tr("one day"));
    else if (days < 365)
        m_time->setText(tr("%1 days").arg(days));
    else if (days == 365)
        m_time->setText(tr("one year"));
    else
        m_time->setText(tr("%1 years").arg(days / 365));

    const int green = score * 211 / 100;
    m_quality->setStyleSheet(QStringLiteral(
        "QProgressBar:horizontal {border: 1px solid gray;border-radius: 3px;padding: 1px;} "
        "QProgressBar::chunk:horizontal {background: qlineargradient(x1: 0, y1: 0.5, x2: 1, y2: 0.5, "
        "stop: 0 rgb(211,0,0), stop: 1 rgb(%1,%2,0));}").arg(211 - green).arg(green));
    m_quality->setValue(score);
}

void PwdWidget::slotPasswordGood(bool good)
{
    m_good = good;
    m_matched = m_matched && good; // the comparison rests meanwhile
    m_confirmation->setEnabled(good);
    paint(m_confirmation, good ? neutral : window_colour());
    if (good)
        paint(m_password, accepted);
    else
        paint(m_password, m_input_enabled ? neutral : window_colour());
    emit signalCheckPassword();
}

void PwdWidget::slotCheckPasswordsMatchConfirm(const QString& text)
{
    if (m_good)
        compare(text == m_password->text());
}

void PwdWidget::slotCheckPasswordsMatchEnter(const QString& text)
{
    if (m_confirmation->isEnabled())
        compare(text == m_confirmation->text());
}

void PwdWidget::compare(bool equal)
{
    m_matched = equal;
    paint(m_confirmation, equal ? accepted : neutral);
    emit signalPasswordsMatched(equal);
}

void PwdWidget::slotNeedStrongPwd(int state)
{
    m_strong = state == Qt::Checked;
    slotCheckPasswordKind(m_password->text());
    slotCheckPasswordsMatchEnter(m_password->text());
}
