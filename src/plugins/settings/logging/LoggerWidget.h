// LoggerWidget.h
// What the service logs: into a text file, a database, and to a syslog server where the program manages such ones.
#pragma once

#include "protocol/records/LoggerSettings.h"

#include <QWidget>

class ConnectionInterface;
class LevelComboBox;
class QCheckBox;
class QGroupBox;
class QLabel;
class QLineEdit;
class QSpinBox;
class QToolButton;

class LoggerWidget final : public QWidget {
    Q_OBJECT

public:
    explicit LoggerWidget(ConnectionInterface* const& connection); // the plug-in's, which may exchange it

    void retranslateUi(); // keeps what is chosen
    void resetControls();
    void setSettings(const LoggerSettings& settings);
    LoggerSettings getSettings() const;

private slots:
    void slotChoosePath();
    void slotLocalDBModeChecked(bool on);
    void slotSyslogModeChecked(bool on);

private:
    void createControls();
    void createLayout();

    ConnectionInterface* const& m_connection;
    QGroupBox* m_file_group;
    QLabel* m_text_size_caption;
    QSpinBox* m_text_size;
    QLabel* m_text_size_unit;
    QGroupBox* m_database_group;
    QCheckBox* m_database;
    QLabel* m_path_caption;
    QLineEdit* m_path;
    QToolButton* m_choose_path;
    QLabel* m_path_note;
    QLabel* m_database_level_caption;
    LevelComboBox* m_database_level;
    QLabel* m_database_size_caption;
    QSpinBox* m_database_size;
    QLabel* m_database_size_unit;
    QGroupBox* m_syslog_group;
    QCheckBox* m_syslog;
    QLabel* m_address_caption;
    QLineEdit* m_address;
    QLabel* m_syslog_level_caption;
    LevelComboBox* m_syslog_level;
};
