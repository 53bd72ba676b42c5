// LogDialog.h
// The window over the service's event log. It is made when it is first wanted and lives as long as the program.
#pragma once

#include <QDialog>
#include <memory>

class ConnectionInterface;
class LogWalker;
class LogWidget;
class QPushButton;
class QSettings;

class LogDialog final : public QDialog {
    Q_OBJECT

public:
    // The connection and the settings stay their owner's.
    LogDialog(ConnectionInterface* connection, QSettings* settings, QWidget* parent);
    ~LogDialog() override;

    void retranslateUi(int language); // of QLocale; switches the product's own texts too

    // To be called whenever the window has been shown: all entries again, from the first page on.
    void startView();

    // How the table looks. To be called outside of any group of the settings.
    void loadSettings();
    void saveSettings();

signals:
    void signalHelpRequested(const QString& id);

public slots:
    void slotShowHelp();

protected:
    void keyPressEvent(QKeyEvent* event) override;

private:
    const std::unique_ptr<LogWalker> m_walker;
    LogWidget* m_log;
    QPushButton* m_help_button;
    QPushButton* m_ok_button;
};
