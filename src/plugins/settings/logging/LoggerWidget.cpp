#include "plugins/settings/logging/LoggerWidget.h"

#include "gui/files/ChooseFile.h"
#include "gui/system/ApplicationProperties.h"
#include "gui/system/OwnRights.h"
#include "loglabels/LevelComboBox.h"
#include "loglabels/LogLabels.h"

#include <QCheckBox>
#include <QGridLayout>
#include <QGroupBox>
#include <QLabel>
#include <QLineEdit>
#include <QSpinBox>
#include <QToolButton>

namespace {

constexpr int information_level = 6;
constexpr int longest_path = 260;
constexpr int longest_address = 256;

QSpinBox* new_size_box()
{
    auto* box = new QSpinBox;
    box->setFixedWidth(70);
    box->setAlignment(Qt::AlignRight);
    box->setRange(1, 2000);
    return box;
}

void refill(LevelComboBox& levels)
{
    const int chosen = levels.currentIndex();
    levels.fillLevels();
    levels.setCurrentIndex(chosen == -1 ? information_level : chosen);
}

// A newer service may have more levels: the most detailed one of ours comes closest.
void choose_level(LevelComboBox& levels, uint32_t level)
{
    levels.setCurrentIndex(int(std::min(level, LogLabels::level_count - 1)));
}

}

LoggerWidget::LoggerWidget(ConnectionInterface* const& connection) : m_connection(connection)
{
    createControls();
    createLayout();
    retranslateUi();
    slotLocalDBModeChecked(false);
    slotSyslogModeChecked(false);
    m_syslog_group->setVisible(applicationSpec() == ServiceSetup);
}

void LoggerWidget::createControls()
{
    m_file_group = new QGroupBox;
    m_text_size_caption = new QLabel;
    m_text_size = new_size_box();
    m_text_size_unit = new QLabel;

    m_database_group = new QGroupBox;
    m_database = new QCheckBox;
    m_path_caption = new QLabel;
    m_path = new QLineEdit;
    m_path->setMaxLength(longest_path);
    m_choose_path = new QToolButton;
    m_choose_path->setText(QStringLiteral("..."));
    m_path_note = new QLabel;
    m_path_note->setWordWrap(true);
    m_database_level_caption = new QLabel;
    m_database_level = new LevelComboBox;
    m_database_size_caption = new QLabel;
    m_database_size = new_size_box();
    m_database_size_unit = new QLabel;

    m_syslog_group = new QGroupBox;
    m_syslog = new QCheckBox;
    m_address_caption = new QLabel;
    m_address = new QLineEdit;
    m_address->setMaxLength(longest_address);
    m_syslog_level_caption = new QLabel;
    m_syslog_level = new LevelComboBox;

    m_text_size_caption->setBuddy(m_text_size);
    m_path_caption->setBuddy(m_path);
    m_database_level_caption->setBuddy(m_database_level);
    m_database_size_caption->setBuddy(m_database_size);
    m_address_caption->setBuddy(m_address);
    m_syslog_level_caption->setBuddy(m_syslog_level);

    connect(m_database, &QCheckBox::toggled, this, &LoggerWidget::slotLocalDBModeChecked);
    connect(m_choose_path, &QToolButton::clicked, this, &LoggerWidget::slotChoosePath);
    connect(m_syslog, &QCheckBox::toggled, this, &LoggerWidget::slotSyslogModeChecked);
}

void LoggerWidget::createLayout()
{
    auto* file = new QHBoxLayout(m_file_group);
    file->addWidget(m_text_size_caption);
    file->addWidget(m_text_size);
    file->addWidget(m_text_size_unit);
    file->addStretch();

    auto* size = new QHBoxLayout;
    size->addWidget(m_database_size);
    size->addWidget(m_database_size_unit);
    size->addStretch();
    auto* database = new QGridLayout(m_database_group);
    database->addWidget(m_database, 0, 0, 1, 3);
    database->addWidget(m_path_caption, 1, 0);
    database->addWidget(m_path, 1, 1);
    database->addWidget(m_choose_path, 1, 2);
    database->addWidget(m_path_note, 2, 1, 1, 2);
    database->addWidget(m_database_level_caption, 3, 0);
    database->addWidget(m_database_level, 3, 1, 1, 2);
    database->addWidget(m_database_size_caption, 4, 0);
    database->addLayout(size, 4, 1, 1, 2);

    auto* syslog = new QGridLayout(m_syslog_group);
    syslog->addWidget(m_syslog, 0, 0, 1, 2);
    syslog->addWidget(m_address_caption, 1, 0);
    syslog->addWidget(m_address, 1, 1);
    syslog->addWidget(m_syslog_level_caption, 2, 0);
    syslog->addWidget(m_syslog_level, 2, 1);

    auto* page = new QVBoxLayout(this);
    page->setContentsMargins(0, 0, 0, 0);
    page->setAlignment(Qt::AlignTop);
    page->addWidget(m_file_group);
    page->addWidget(m_database_group);
    page->addWidget(m_syslog_group);
}

void LoggerWidget::retranslateUi()
{
    m_file_group->setTitle(tr("Log file"));
    m_text_size_caption->setText(tr("Text log file size:"));
    m_text_size_unit->setText(tr("Mb"));
    m_database_group->setTitle(tr("Log database"));
    m_database->setText(tr("Local log database"));
    m_path_caption->setText(tr("File path:"));
    m_path_note->setText(isAdministrator() ? tr("Choose a folder in which only administrators may write.")
                                           : tr("Only administrators can choose another file. "
                                                "Log on to Windows as an administrator to do so."));
    m_database_level_caption->setText(tr("Log level:"));
    m_database_size_caption->setText(tr("Database file size:"));
    m_database_size_unit->setText(tr("Mb"));
    m_syslog_group->setTitle(tr("Syslog server"));
    m_syslog->setText(tr("Send log messages to syslog server"));
    m_address_caption->setText(tr("IP-address:"));
    m_syslog_level_caption->setText(tr("Log level:"));
    refill(*m_database_level);
    refill(*m_syslog_level);
}

void LoggerWidget::resetControls()
{
    m_database->setChecked(false);
    m_path->clear();
    m_syslog->setChecked(false);
    m_address->clear();
}

void LoggerWidget::setSettings(const LoggerSettings& settings)
{
    m_database->setChecked(settings.mode_local_db);
    m_path->setText(QString::fromStdWString(settings.local_db_path));
    choose_level(*m_database_level, settings.local_db_log_level);
    m_database_size->setValue(int(settings.db_file_size));
    m_text_size->setValue(int(settings.txt_file_size));
    m_syslog->setChecked(settings.mode_syslog);
    m_address->setText(QString::fromStdString(settings.address_syslog));
    choose_level(*m_syslog_level, settings.syslog_level);
}

LoggerSettings LoggerWidget::getSettings() const
{
    LoggerSettings settings;
    settings.mode_local_db = m_database->isChecked();
    settings.local_db_path = m_path->text().toStdWString();
    settings.local_db_log_level = m_database_level->currentIndex();
    settings.db_file_size = m_database_size->value();
    settings.txt_file_size = m_text_size->value();
    settings.mode_syslog = m_syslog->isChecked();
    settings.address_syslog = m_address->text().toStdString();
    settings.syslog_level = m_syslog_level->currentIndex();
    return settings;
}

void LoggerWidget::slotLocalDBModeChecked(bool on)
{
    for (QWidget* widget : std::initializer_list<QWidget*>{m_path_note, m_database_level_caption, m_database_level,
                                                           m_database_size_caption, m_database_size, m_database_size_unit})
        widget->setEnabled(on);
    for (QWidget* widget : std::initializer_list<QWidget*>{m_path_caption, m_path, m_choose_path})
        widget->setEnabled(on && isAdministrator());
}

void LoggerWidget::slotSyslogModeChecked(bool on)
{
    for (QWidget* widget : std::initializer_list<QWidget*>{m_address_caption, m_address, m_syslog_level_caption, m_syslog_level})
        widget->setEnabled(on);
}

void LoggerWidget::slotChoosePath()
{
    const QString path = chooseNewFile(this, m_connection, {tr("Choose local DB"), m_path->text(), tr("Sqlite DB files (*.db)")});
    if (!path.isEmpty())
        m_path->setText(path);
}
