// ChangeProtectionDialog.h
// Asks for an object's new password, and for the old one when it has one.
#pragma once

#include "common/system/SharedClass.h"

#include <QDialog>

class FilterKeyEventsLineEdit;
class PwdWidget;
class QLabel;
class QPushButton;

class SHARED_CLASS ChangeProtectionDialog final : public QDialog {
    Q_OBJECT

public:
    explicit ChangeProtectionDialog(QWidget* parent = nullptr);
    ~ChangeProtectionDialog() override;

    void showOldPasswordField(); // hidden at first
    void setAsciiOnly();         // see PwdWidget

    // The caller wipes both. The new one stays as it was, with a message, unless it is good and confirmed.
    void getNewPassword(QString& password);
    void getOldPassword(QString& password) const;

    void retranslateUi();

private slots:
    void setOkButtonState();

private:
    QLabel* m_old_caption;
    FilterKeyEventsLineEdit* m_old_password;
    PwdWidget* m_new_password;
    QPushButton* m_ok;
    QPushButton* m_cancel;
};
