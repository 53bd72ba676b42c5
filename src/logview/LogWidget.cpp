#include "logview/LogWidget.h"

#include "common/settings/SettingsFile.h"
#include "gui/messages/MessageBox.h"
#include "gui/text/Help.h"
#include "loglabels/LogLabels.h"
#include "logview/filter/LogFilterPanel.h"
#include "logview/paging/LogWalker.h"
#include "gui/items/NumEdit.h"
#include "logview/table/LogEntryInfoDialog.h"
#include "logview/table/SettingsLogTableDialog.h"

#include <QHBoxLayout>
#include <QKeyEvent>
#include <QLabel>
#include <QSettings>
#include <QToolButton>
#include <functional>
#include <utility>

namespace {

constexpr int button_height = 24;
constexpr int page_width = 48; // of numbers with five digits

const QString reverse_key = QStringLiteral("Log/reverse scroll direction");
const QString columns_key = QStringLiteral("column_info");
const QString id_key = QStringLiteral("id");
const QString pos_key = QStringLiteral("pos");
const QString show_key = QStringLiteral("show");
const QString level_key = QStringLiteral("level"); // of the array and of each colour in it

QIcon picture(const char* name)
{
    return QIcon(QStringLiteral(":/buttons/button_%1.png").arg(QLatin1String(name)));
}

}

LogWidget::LogWidget(LogWalker* walker, QWidget* parent)
    : QWidget(parent), m_walker(walker), m_table(new LogTable), m_filter(new LogFilterPanel)
{
    connect(m_table, &LogTable::activated, this, &LogWidget::slotShowEntryInfo);
    connect(m_filter, &LogFilterPanel::signalApplyFilter, this, &LogWidget::slotApplyFilter);
    auto* pages = new QVBoxLayout;
    pages->addWidget(m_table);
    pages->addLayout(makePagingBar());
    auto* layout = new QHBoxLayout(this);
    layout->setContentsMargins(4, 4, 4, 4);
    layout->addLayout(pages);
    layout->addWidget(m_filter);
    retranslateUi();
}

QToolButton* LogWidget::addButton(QLayout& bar, const char* name, void (LogWidget::*slot)())
{
    auto* button = new QToolButton;
    button->setIcon(picture(name));
    button->setFixedHeight(button_height);
    connect(button, &QToolButton::clicked, this, slot);
    bar.addWidget(button);
    return button;
}

QLayout* LogWidget::makePagingBar()
{
    auto* bar = new QHBoxLayout;
    m_reload_button = addButton(*bar, "reload", &LogWidget::slotGotoPage);
    m_info_button = addButton(*bar, "info", &LogWidget::slotShowEntryInfo);
    m_settings_button = addButton(*bar, "settings", &LogWidget::slotTableSettings);
    bar->addStretch();
    m_first_button = addButton(*bar, "log_first", &LogWidget::slotFirstPage);
    m_back_button = addButton(*bar, "log_back", &LogWidget::slotBackPage);
    bar->addWidget(m_page_label = new QLabel);
    bar->addWidget(m_page = new NumEdit);
    m_page->setFixedWidth(page_width);
    connect(m_page, &NumEdit::returnPressed, this, &LogWidget::slotGotoPage);
    bar->addWidget(m_from_label = new QLabel);
    bar->addWidget(m_page_count = new QLineEdit);
    m_page_count->setFixedWidth(page_width);
    m_page_count->setReadOnly(true);
    m_next_button = addButton(*bar, "log_next", &LogWidget::slotNextPage);
    m_last_button = addButton(*bar, "log_last", &LogWidget::slotLastPage);
    bar->addStretch();
    m_filter_button = addButton(*bar, "show_filter", &LogWidget::slotManageFilter);
    return bar;
}

void LogWidget::retranslateUi()
{
    m_table->retranslateUi();
    m_filter->retranslateUi();
    m_page_label->setText(tr("Page"));
    m_from_label->setText(tr("from"));
    const std::pair<QWidget*, QString> helps[] = {
        {m_reload_button, tr("Reload log list")},
        {m_info_button, tr("Selected log message information")},
        {m_settings_button, tr("Logs settings")},
        {m_first_button, tr("To first page")},
        {m_back_button, tr("To previos page")},
        {m_page, tr("Enter page number")},
        {m_page_count, tr("Pages count")},
        {m_next_button, tr("To next page")},
        {m_last_button, tr("To last page")},
        {m_filter_button, tr("Show/hide filter")},
    };
    for (const auto& [widget, help] : helps)
        setHelp(*widget, help);
}

void LogWidget::startView()
{
    m_filter->resetFilterControls();
    m_filter->fillLevelFilter();
    m_table->fillTable({});
    m_page->clear();
    m_page_count->clear();
    m_walker->setFilter({});
    slotFirstPage();
}

template <typename Fetch> bool LogWidget::load(Fetch fetch)
{
    if (m_loading)
        return false;
    m_loading = true;
    LogPageView view;
    QString error;
    const ErrorCode result = fetch(view, error);
    m_loading = false;
    if (result != Error::Success) {
        if (isVisible()) // who lost the connection has closed the window and knows why
            showCriticalBox(this, messageBoxTitle(tr("Error")), error, QMessageBox::Ok);
        return false;
    }
    m_table->fillTable(std::move(view.entries));
    m_page->setText(QString::number(view.number));
    m_page_count->setText(QString::number(view.count));
    return true;
}

void LogWidget::slotFirstPage()
{
    load(std::bind_front(&LogWalker::firstPage, m_walker));
}

void LogWidget::slotBackPage()
{
    load(std::bind_front(&LogWalker::backPage, m_walker));
}

void LogWidget::slotNextPage()
{
    load(std::bind_front(&LogWalker::nextPage, m_walker));
}

void LogWidget::slotLastPage()
{
    load(std::bind_front(&LogWalker::lastPage, m_walker));
}

void LogWidget::slotGotoPage()
{
    const bool loaded = load(std::bind_front(&LogWalker::gotoPage, m_walker, m_page->text().toULongLong()));
    m_page->setFocus();
    if (!loaded)
        m_page->selectAll();
}

void LogWidget::showNewestPage()
{
    m_walker->newestFirst() ? slotFirstPage() : slotLastPage();
}

void LogWidget::slotApplyFilter()
{
    LogFilter filter;
    if (!m_filter->readFilter(filter))
        return;
    m_walker->setFilter(filter);
    slotFirstPage();
}

void LogWidget::slotManageFilter()
{
    const bool show = m_filter->isHidden();
    m_filter->setVisible(show);
    m_filter_button->setIcon(picture(show ? "show_filter" : "hide_filter"));
}

void LogWidget::slotShowEntryInfo()
{
    const QStringList entry = m_table->currentEntry();
    if (entry.isEmpty())
        return;
    LogEntryInfoDialog dialog(this);
    dialog.setEntry(entry);
    dialog.exec();
}

void LogWidget::slotTableSettings()
{
    SettingsLogTableDialog dialog(m_table->defaultColumns(), this);
    dialog.setSettings(m_walker->newestFirst(), m_table->columns());
    if (dialog.exec() != QDialog::Accepted)
        return;
    m_columns = dialog.columns();
    for (const LogColumnInfo& column : qAsConst(m_columns))
        m_table->applyColumn(column);
    m_walker->setNewestFirst(dialog.reverseScroll());
    showNewestPage();
    m_filter->fillLevelFilter();
}

bool LogWidget::settingsUsable() const
{
    return m_settings && m_settings->status() == QSettings::NoError;
}

void LogWidget::loadSettings()
{
    if (!settingsUsable())
        return;
    m_walker->setNewestFirst(m_settings->value(reverse_key, false).toBool());

    QList<LogColumnInfo> columns = m_table->defaultColumns();
    const int stored = m_settings->beginReadArray(columns_key);
    if (stored > 0) {
        const QList<LogColumnInfo> known = std::exchange(columns, {});
        for (int i = 0; i < stored; ++i) {
            m_settings->setArrayIndex(i);
            const uint32_t id = m_settings->value(id_key).toUInt();
            if (id < LogColumnCount)
                columns.append({known[int(id)].title, m_settings->value(pos_key).toInt(), m_settings->value(show_key).toBool(), id});
        }
        m_columns = columns;
    }
    m_settings->endArray();
    for (const LogColumnInfo& column : qAsConst(columns))
        m_table->applyColumn(column);
    if (stored > 0)
        loadColors();
}

void LogWidget::loadColors()
{
    const int levels = m_settings->beginReadArray(level_key);
    for (int level = 0; level < levels; ++level) {
        m_settings->setArrayIndex(level);
        const auto color = m_settings->value(level_key, QColor(Qt::white)).value<QColor>();
        if (color.isValid())
            LogLabels::instance().setLevelColor(uint32_t(level), color);
    }
    m_settings->endArray();
}

void LogWidget::saveSettings()
{
    const auto* file = dynamic_cast<SettingsFile*>(m_settings);
    if (!settingsUsable() || (file && !file->has_room_to_save()))
        return;
    m_settings->setValue(reverse_key, m_walker->newestFirst());
    m_settings->beginWriteArray(columns_key);
    for (int i = 0; i < m_columns.size(); ++i) {
        m_settings->setArrayIndex(i);
        m_settings->setValue(id_key, m_columns[i].id);
        m_settings->setValue(pos_key, m_columns[i].pos);
        m_settings->setValue(show_key, m_columns[i].show);
    }
    m_settings->endArray();
    m_settings->beginWriteArray(level_key);
    for (uint32_t level = 0; level < LogLabels::level_count; ++level) {
        m_settings->setArrayIndex(int(level));
        m_settings->setValue(level_key, LogLabels::instance().levelColor(level));
    }
    m_settings->endArray();
    m_settings->sync();
}

void LogWidget::keyPressEvent(QKeyEvent* event)
{
    if (event->key() == Qt::Key_F1)
        emit signalHelpRequested(QStringLiteral("logging"));
    else
        QWidget::keyPressEvent(event);
}
