// SettingsDialog.h
// The settings: a list of pages at the left, the chosen one at the right. The language page is built in, the others
// are plug-ins. The main window
//   - shows it and calls `initPages` and `retranslate` at the first time, `showCurrentPage` at every time,
//   - sets its title, and calls `retranslate` after a change of the language, with `unloadPageTranslations` before
//     the application's property "Lang" changes,
//   - reads the settings again at `signalChangeSettings`.
#pragma once

#include <QDialog>
#include <QList>
#include <memory>

class ConnectionInterface;
class LanguagePage;
class QListWidgetItem;
class QPushButton;
class SettingsListWidget;
class SettingsPage;
class SettingsPluginInterface;

class SettingsDialog final : public QDialog {
    Q_OBJECT

public:
    SettingsDialog(const QString& translation_name, ConnectionInterface* connection, QWidget* parent);
    ~SettingsDialog() override;

    void initPages(); // those of the folder "plugins" beside the program
    void retranslate();
    void showCurrentPage();
    void unloadPageTranslations();
    void setConnection(ConnectionInterface* connection); // also after the same one has found the service again

signals:
    void signalChangeSettings(); // every page has stored its settings
    void signalHelpRequested(QString topic);

protected:
    void keyPressEvent(QKeyEvent* event) override;

private:
    void createWidgets();
    void createLayout();
    void loadPlugins();
    void fillPageList();
    void placePageWidgets();
    SettingsPage* pageOf(const QListWidgetItem* item) const; // null when it belongs to none
    void updateIcons();

    void slotApplySettings();
    void slotItemActivated(QListWidgetItem* item);
    void slotItemEntered(QListWidgetItem* item);
    void slotPluginWidgetOut();
    void slotShowHelp();

    ConnectionInterface* m_connection;
    const std::unique_ptr<LanguagePage> m_language_page;
    QList<SettingsPluginInterface*> m_plugins; // of the plug-in loader
    QList<SettingsPage*> m_pages;              // the same and the language page, as they are listed
    SettingsListWidget* m_list;
    QWidget* m_page_area;
    QPushButton* m_help;
    QPushButton* m_apply;
    QPushButton* m_cancel;
    QWidget* m_current_widget = nullptr;
    QListWidgetItem* m_active_item = nullptr;  // of the page that is shown
    QListWidgetItem* m_hovered_item = nullptr;
};
