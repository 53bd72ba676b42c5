// MessageBox.h
// Every message that the programs show. The buttons carry captions of the programs' own translations,
// and each function answers with the QMessageBox::StandardButton that the user pressed.
// Other windows may close while a box waits: check what you still need with a QPointer afterwards.
#pragma once

#include <QMessageBox>
#include <QPushButton>

class PushButtonType final : public QPushButton {
public:
    PushButtonType(const QString& caption, int identifier) : QPushButton(caption), identifier(identifier) {}

    const int identifier; // the standard button that this one stands for
};

// A missing or hidden parent is replaced by the active window.
// Cancel answers Escape and the window's close button, without it the first of No, No to all, Abort and Close.
int showMessageBox(QWidget* parent, QMessageBox::Icon icon, const QString& title, const QString& text,
                   const QString& detailed_text, QMessageBox::StandardButtons buttons,
                   int default_button = QMessageBox::NoButton);

int showInformationBox(QWidget* parent, const QString& title, const QString& text, QMessageBox::StandardButtons buttons,
                       QMessageBox::StandardButton default_button = QMessageBox::NoButton);
int showQuestionBox(QWidget* parent, const QString& title, const QString& text, QMessageBox::StandardButtons buttons,
                    QMessageBox::StandardButton default_button = QMessageBox::NoButton);
int showWarningBox(QWidget* parent, const QString& title, const QString& text, QMessageBox::StandardButtons buttons,
                   QMessageBox::StandardButton default_button = QMessageBox::NoButton);
int showCriticalBox(QWidget* parent, const QString& title, const QString& text, QMessageBox::StandardButtons buttons,
                    QMessageBox::StandardButton default_button = QMessageBox::NoButton);
int showCriticalBoxWithDetails(QWidget* parent, const QString& title, const QString& text, const QString& detailed_text,
                               QMessageBox::StandardButtons buttons,
                               QMessageBox::StandardButton default_button = QMessageBox::NoButton);

// "Maker Product - Error" from the translated word "Error"; the word alone while the product has no name.
QString messageBoxTitle(const QString& kind);
