// PwdWidget.h
// Where users choose a new password: typed twice, judged while they type.
// Owners read it only when it is good and confirmed, which the signals tell them.
#pragma once

#include "common/system/SharedClass.h"

#include <QWidget>
#include <cstdint>
#include <vector>

class KeyASCIISymbolsFilter;
class QCheckBox;
class QLabel;
class QLineEdit;
class QProgressBar;

class SHARED_CLASS PwdWidget final : public QWidget {
    Q_OBJECT

public:
    explicit PwdWidget(QWidget* parent = nullptr);
    ~PwdWidget() override;

    void retranslate();
    void setInputEnabled(bool enabled); // empties the fields too
    void clear();
    void refreshColours();
    void correct(); // gives the keyboard to what is to be typed anew
    void setAsciiOnly(bool only); // for a password that is typed before Windows starts; tells the user so

    bool isEmpty() const; // nothing is typed
    bool isGood() const { return m_good; } // by the rules, confirmed or not
    bool isConfirmed() const { return m_good && m_matched; }

    // 0, or -1 with the output untouched while the password is not good or not confirmed.
    int getPassword(QString& password) const; // the caller wipes it
    int getPasswordBytes(std::vector<uint8_t>& digest) const;

signals:
    void signalPasswordGood(bool good);
    void signalPasswordsMatched(bool matched);
    void signalCheckPassword();
    void signalReturnPressed();

protected:
    void keyPressEvent(QKeyEvent* event) override;

private slots:
    void slotCheckPasswordKind(const QString& text);
    void slotPasswordGood(bool good);
    void slotCheckPasswordsMatchConfirm(const QString& text);
    void slotCheckPasswordsMatchEnter(const QString& text);
    void slotNeedStrongPwd(int state);

private:
    void showQuality(const QString& text, int score);
    void compare(bool equal);

    QLabel* m_password_label;
    QLineEdit* m_password;
    QLabel* m_confirmation_label;
    QLineEdit* m_confirmation;
    QLabel* m_quality_label;
    QProgressBar* m_quality;
    QLabel* m_time;
    QLabel* m_keyboard_note;
    QCheckBox* m_strong_only = nullptr; // not in editions that always want strong passwords
    KeyASCIISymbolsFilter* m_ascii_filter;
    bool m_strong = true;
    bool m_good = false;
    bool m_matched = false;
    bool m_input_enabled = false;
    bool m_ascii_only = false;
};
