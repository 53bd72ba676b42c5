// LogEntryInfoDialog.h
// One entry of the log in full, to be read and copied.
#pragma once

#include <QDialog>

class QLineEdit;
class QPlainTextEdit;

class LogEntryInfoDialog final : public QDialog {
    Q_OBJECT

public:
    explicit LogEntryInfoDialog(QWidget* parent);

    void setEntry(const QStringList& texts); // one for each LogColumn

private:
    QList<QLineEdit*> m_fields;
    QPlainTextEdit* m_text;
};
