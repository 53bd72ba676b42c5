// RedButtonWidget.h
// What sets off the red button, and what it does then.
#pragma once

#include "protocol/records/RedButtonSettings.h"

#include <QWidget>

class PwdWidget;
class QCheckBox;
class QComboBox;
class QGroupBox;
class QLabel;
class QLineEdit;
class QPushButton;
class QRadioButton;

class RedButtonWidget final : public QWidget {
    Q_OBJECT

public:
    RedButtonWidget();

    void retranslateUi();
    void resetControls();
    void setSettings(const RedButtonSettings& settings); // the password is never shown: an empty field keeps it
    QString getSettings(RedButtonSettings& settings);    // the fault that keeps them from being stored, or nothing

private slots:
    void slotEnableRbComponents(bool enabled);
    void slotEnableWrongPasswordBox(bool enabled);
    void slotSelectDestroyFileList();

private:
    void createControls();
    void createLayout();
    QString getPassword(RedButtonWrongPassword& password);
    void setFiles(std::vector<std::wstring> paths);

    std::vector<uint8_t> m_stored_digest;
    std::vector<std::wstring> m_files;
    uint8_t m_computer_options = 0; // kept without a control of their own
    QCheckBox* m_enabled;
    QGroupBox* m_hot_key;
    QCheckBox* m_win;
    QCheckBox* m_ctrl;
    QCheckBox* m_alt;
    QCheckBox* m_shift;
    QComboBox* m_key;
    QGroupBox* m_password_group;
    PwdWidget* m_password;
    QGroupBox* m_objects;
    QRadioButton* m_close_all;
    QRadioButton* m_destroy_all;
    QGroupBox* m_destroy_files;
    QLabel* m_files_caption;
    QLineEdit* m_shown_files; // only to be read
    QPushButton* m_select_files;
};
