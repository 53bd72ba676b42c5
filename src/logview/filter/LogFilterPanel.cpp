#include "logview/filter/LogFilterPanel.h"

#include "gui/messages/MessageBox.h"
#include "gui/text/Help.h"
#include "loglabels/LogLabels.h"
#include "loglabels/LevelComboBox.h"
#include "protocol/records/LogFilter.h"

#include <QCheckBox>
#include <QDateTimeEdit>
#include <QLabel>
#include <QLineEdit>
#include <QVBoxLayout>

#include <functional>

namespace {

constexpr int maximum_name = 256;
constexpr int button_height = 24;

// Up to its first zero, where the names of entries end too.
std::string name_in(const QLineEdit& edit)
{
    return edit.text().toUtf8().constData();
}

QLineEdit* name_edit()
{
    auto* edit = new QLineEdit;
    edit->setMaxLength(maximum_name);
    return edit;
}

QDateTimeEdit* date_edit()
{
    auto* edit = new QDateTimeEdit;
    edit->setDisplayFormat(QStringLiteral("dd.MM.yyyy hh:mm:ss"));
    edit->setCalendarPopup(true);
    edit->setDateTimeRange(QDateTime(QDate(2000, 1, 1), QTime(0, 0)), QDateTime(QDate(2106, 1, 1), QTime(0, 0)));
    return edit;
}

QPushButton* button(const QString& picture)
{
    auto* button = new QPushButton(QIcon(picture), {});
    button->setFixedHeight(button_height);
    return button;
}

// With the zone that was in force then, as the entries of that time have it.
DateTime date_time(const QDateTime& value)
{
    return {value.toSecsSinceEpoch(), value.offsetFromUtc()};
}

// Anew, in another language or with other colours. What the user has chosen stays chosen.
void refill(QComboBox& list, const std::function<void()>& fill)
{
    const int chosen = std::max(list.currentIndex(), 0);
    list.clear();
    fill();
    list.setCurrentIndex(chosen);
}

// Whether the number of the list's current item is wanted.
bool is_chosen(const QCheckBox& box, const QComboBox& list)
{
    return box.isChecked() && list.currentIndex() >= 0;
}

}

LogFilterPanel::LogFilterPanel(QWidget* parent)
    : QGroupBox(parent), m_user(name_edit()), m_host(name_edit()), m_from_label(new QLabel), m_from(date_edit()),
      m_to_label(new QLabel), m_to(date_edit()), m_level(new LevelComboBox), m_category(new QComboBox),
      m_module(new QComboBox), m_apply_button(button(QStringLiteral(":/buttons/button_ok.png"))),
      m_reset_button(button(QStringLiteral(":/buttons/button_cancel.png")))
{
    setMaximumWidth(200);
    auto* layout = new QVBoxLayout(this);
    m_user_box = addCriterion(*layout, m_user, {m_user});
    m_host_box = addCriterion(*layout, m_host, {m_host});
    m_period_box = addCriterion(*layout, m_from, {m_from_label, m_from, m_to_label, m_to});
    m_level_box = addCriterion(*layout, m_level, {m_level});
    m_category_box = addCriterion(*layout, m_category, {m_category});
    m_module_box = addCriterion(*layout, m_module, {m_module});

    m_apply_button->setAutoDefault(true);
    m_reset_button->setAutoDefault(false);
    connect(m_apply_button, &QPushButton::clicked, this, &LogFilterPanel::signalApplyFilter);
    connect(m_reset_button, &QPushButton::clicked, this, &LogFilterPanel::resetFilterControls);
    auto* buttons = new QHBoxLayout;
    buttons->addWidget(m_apply_button);
    buttons->addWidget(m_reset_button);
    layout->addSpacing(10);
    layout->addLayout(buttons);
    layout->addStretch();
    resetFilterControls();
}

QCheckBox* LogFilterPanel::addCriterion(QVBoxLayout& layout, QWidget* input, const QWidgetList& widgets)
{
    auto* box = new QCheckBox;
    layout.addWidget(box);
    for (QWidget* widget : widgets) {
        layout.addWidget(widget);
        widget->setEnabled(false);
        connect(box, &QCheckBox::toggled, widget, &QWidget::setEnabled);
    }
    connect(box, &QCheckBox::toggled, input, [input](bool on) {
        if (on)
            input->setFocus();
    });
    return box;
}

void LogFilterPanel::retranslateUi()
{
    setTitle(tr("Filter"));
    m_user_box->setText(tr("User name"));
    m_host_box->setText(tr("Host name"));
    m_period_box->setText(tr("Date/time"));
    m_from_label->setText(tr("Date/time from:"));
    m_to_label->setText(tr("Date/time to:"));
    m_level_box->setText(tr("Log level"));
    m_category_box->setText(tr("Log category"));
    m_module_box->setText(tr("Module"));
    setHelp(*m_user, tr("Enter user name"));
    setHelp(*m_host, tr("Enter host name"));
    setHelp(*m_from, tr("Enter date/time from"));
    setHelp(*m_to, tr("Enter date/time to"));
    setHelp(*m_level, tr("Select log level"));
    setHelp(*m_category, tr("Select log category"));
    setHelp(*m_module, tr("Select module"));
    m_apply_button->setText(tr("Apply"));
    m_reset_button->setText(tr("Reset"));
    fillLevelFilter();
    fillCategoryModuleFilters();
}

void LogFilterPanel::fillLevelFilter()
{
    refill(*m_level, [this] { m_level->fillLevels(); });
}

void LogFilterPanel::fillCategoryModuleFilters()
{
    refill(*m_category, [this] {
        for (uint32_t category = 0; category < LogLabels::category_count; ++category)
            m_category->addItem(LogLabels::categoryName(category), category);
    });
    refill(*m_module, [this] {
        for (uint32_t module = 0; module < LogLabels::module_count; ++module)
            m_module->addItem(LogLabels::moduleName(module), module);
    });
}

void LogFilterPanel::resetFilterControls()
{
    for (QCheckBox* box : findChildren<QCheckBox*>())
        box->setChecked(false);
    m_user->clear();
    m_host->clear();
    const QDateTime now = QDateTime::currentDateTime();
    m_from->setDateTime(now);
    m_to->setDateTime(now);
}

bool LogFilterPanel::readFilter(LogFilter& filter)
{
    if (m_user_box->isChecked())
        filter.set_user(name_in(*m_user));
    if (m_host_box->isChecked())
        filter.set_host(name_in(*m_host));
    if (m_period_box->isChecked()) {
        QDateTime from, to;
        if (!readDateTime(m_from, from) || !readDateTime(m_to, to))
            return false;
        filter.set_period(date_time(from), date_time(to));
    }
    if (is_chosen(*m_level_box, *m_level))
        filter.set_level(m_level->currentData().toUInt());
    if (is_chosen(*m_category_box, *m_category))
        filter.set_category(m_category->currentData().toUInt());
    if (is_chosen(*m_module_box, *m_module))
        filter.set_module(m_module->currentData().toUInt());
    return true;
}

// The edit itself rarely lets a date stand that is not one: it goes back to the last.
bool LogFilterPanel::readDateTime(QDateTimeEdit* edit, QDateTime& value)
{
    value = edit->dateTime();
    if (value.isValid())
        return true;
    showCriticalBox(this, messageBoxTitle(tr("Error")), tr("Date value is invalid"), QMessageBox::Ok);
    edit->setFocus();
    edit->selectAll();
    return false;
}
