// GetPasswordDlg.h
// Asks for one password. Each showing starts with an empty field.
#pragma once

#include "common/system/SharedClass.h"

#include <QDialog>

class FilterKeyEventsLineEdit;
class QPushButton;

class SHARED_CLASS GetPasswordDlg final : public QDialog {
    Q_OBJECT

public:
    explicit GetPasswordDlg(QWidget* parent);
    ~GetPasswordDlg() override;

    void getPassword(QString& password) const; // the caller wipes it; empty while nothing is typed

protected:
    void showEvent(QShowEvent* event) override;

private slots:
    void SlotTextChangedEnterPassword(const QString& text);

private:
    FilterKeyEventsLineEdit* m_password;
    QPushButton* m_ok;
    QPushButton* m_cancel;
};
