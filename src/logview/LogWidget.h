// LogWidget.h
// The log, one page at a time: the table, what turns its pages, and the filter beside them.
#pragma once

#include "logview/table/LogTable.h"

#include <QWidget>

class LogFilterPanel;
class LogWalker;
class NumEdit;
class QLabel;
class QLineEdit;
class QSettings;
class QToolButton;

class LogWidget final : public QWidget {
    Q_OBJECT

public:
    // The walker stays its owner's.
    LogWidget(LogWalker* walker, QWidget* parent);

    void startView(); // all entries, from the first page on
    void retranslateUi();

    // Without settings, or with some that cannot be read, nothing happens.
    void setSettings(QSettings* settings) { m_settings = settings; }
    void loadSettings();
    void saveSettings();

signals:
    void signalHelpRequested(const QString& id);

public slots:
    void slotFirstPage();
    void slotBackPage();
    void slotNextPage();
    void slotLastPage();
    void slotGotoPage(); // the one whose number the page edit shows
    void slotShowEntryInfo();
    void slotTableSettings();
    void slotApplyFilter();
    void slotManageFilter(); // shows or hides it

protected:
    void keyPressEvent(QKeyEvent* event) override;

private:
    QToolButton* addButton(QLayout& bar, const char* name, void (LogWidget::*slot)());
    QLayout* makePagingBar();
    template <typename Fetch> bool load(Fetch fetch); // shows the page, or why there is none
    void showNewestPage();
    bool settingsUsable() const;
    void loadColors();

    LogWalker* m_walker;
    QSettings* m_settings = nullptr;
    QList<LogColumnInfo> m_columns; // as last applied by the user or the settings; empty before
    bool m_loading = false;         // events may be handled while the service is asked

    LogTable* m_table;
    LogFilterPanel* m_filter;
    QToolButton* m_reload_button;
    QToolButton* m_info_button;
    QToolButton* m_settings_button;
    QToolButton* m_first_button;
    QToolButton* m_back_button;
    QLabel* m_page_label;
    NumEdit* m_page;
    QLabel* m_from_label;
    QLineEdit* m_page_count;
    QToolButton* m_next_button;
    QToolButton* m_last_button;
    QToolButton* m_filter_button;
};
