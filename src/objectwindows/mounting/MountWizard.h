// MountWizard.h
// Asks how to open one object: for a free drive letter and, where it is needed, the password.
// One dialog serves for all objects; `prepare` makes it ready for the next.
#pragma once

#include "common/system/SharedClass.h"

#include <QDialog>

class FilterKeyEventsLineEdit;
class QComboBox;
class QLabel;
class QLineEdit;
class QPushButton;
class QTextEdit;

class SHARED_CLASS MountWizard final : public QDialog {
    Q_OBJECT

public:
    explicit MountWizard(QWidget* parent = nullptr);
    ~MountWizard() override;

    void setHelpId(const QString& help_id) { m_help_id = help_id; }
    void prepare(const QString& title, const QString& prompt, const QString& device_caption, const QStringList& letters,
                 bool with_password, const QPixmap& logo);
    void setObjectInfo(const QString& location, const QString& label, const QString& description);
    void setMessage(const QString& text); // in place of the prompt

    int selectLetter(char letter); // 0, or -1 when it is not free
    char getLetter() const;        // 0 for none

    QString getPassword() const; // the caller wipes it
    void wipePassword();

    void hideHelpButton();
    void retranslateUi();

signals:
    void signalHelpRequested(const QString& help_id);

protected:
    void keyPressEvent(QKeyEvent* event) override;
    void showEvent(QShowEvent* event) override;

private slots:
    void slotPassChanged(const QString& text);
    void slotReturnPressed();
    void slotShowHelp();

private:
    void lay_out();

    QLabel* m_logo;
    QLabel* m_message;
    QLabel* m_device_caption;
    QLineEdit* m_location;
    QLabel* m_label_caption;
    QLineEdit* m_label;
    QLabel* m_description_caption;
    QTextEdit* m_description;
    QLabel* m_password_caption;
    FilterKeyEventsLineEdit* m_password;
    QLabel* m_letter_caption;
    QComboBox* m_letters;
    QPushButton* m_help;
    QPushButton* m_ok;
    QPushButton* m_cancel;
    QString m_help_id;
};
