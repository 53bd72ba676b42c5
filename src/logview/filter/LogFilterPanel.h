// LogFilterPanel.h
// Where users say which entries they want to see. A criterion counts when its box is ticked.
#pragma once

#include <QGroupBox>

class LevelComboBox;
class LogFilter;
class QCheckBox;
class QComboBox;
class QDateTimeEdit;
class QLabel;
class QLineEdit;
class QPushButton;
class QVBoxLayout;

class LogFilterPanel final : public QGroupBox {
    Q_OBJECT

public:
    explicit LogFilterPanel(QWidget* parent = nullptr);

    // False when a date is not valid; the user has been told then.
    bool readFilter(LogFilter& filter);

    void fillLevelFilter(); // after a change of the colours
    void retranslateUi();

public slots:
    void resetFilterControls();

signals:
    void signalApplyFilter();

private:
    // Ticking the box enables the widgets and gives `input` the keyboard.
    QCheckBox* addCriterion(QVBoxLayout& layout, QWidget* input, const QWidgetList& widgets);
    bool readDateTime(QDateTimeEdit* edit, QDateTime& value);
    void fillCategoryModuleFilters();

    QLineEdit* m_user;
    QLineEdit* m_host;
    QLabel* m_from_label;
    QDateTimeEdit* m_from;
    QLabel* m_to_label;
    QDateTimeEdit* m_to;
    LevelComboBox* m_level;
    QComboBox* m_category;
    QComboBox* m_module;
    QCheckBox* m_user_box;
    QCheckBox* m_host_box;
    QCheckBox* m_period_box;
    QCheckBox* m_level_box;
    QCheckBox* m_category_box;
    QCheckBox* m_module_box;
    QPushButton* m_apply_button;
    QPushButton* m_reset_button;
};
