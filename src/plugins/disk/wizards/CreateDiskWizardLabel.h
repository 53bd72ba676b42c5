// CreateDiskWizardLabel.h
// The page on which users name a new encrypted disk and choose its drive letter.
#pragma once

#include "gui/windows/StepPage.h"

class ObjectManager;
class QCheckBox;
class QComboBox;
class QLabel;
class QLineEdit;
class QTextEdit;

class CreateDiskWizardLabel final : public StepPage {
    Q_OBJECT

public:
    explicit CreateDiskWizardLabel(ObjectManager& manager, QWidget* parent = nullptr);

    void retranslate();
    void clear();

    // Asks the service. `letter` is the volume's own, which is not free, or the one chosen before; 0 for none.
    // False after a message.
    bool fillLetters(char letter);
    void selectLetter(char letter);

    bool checkLabel(); // false after a message

    QString getLabel() const;
    QString getKeptLabel() const; // the volume's own, whole, unless the user has typed another one
    QString getDescription() const;
    int getLetter(char& letter) const; // -1 when there is none

    void hideLetter(); // for a disk that keeps its own
    void setLabel(const QString& present); // of the volume, as far as there is room for it
    void clearDescription();
    void showKeepData(bool possible); // for a volume with data that can be encrypted where they lie
    bool isKeepData() const;

private slots:
    void slotCheckMaxLenght();

private:
    ObjectManager& m_manager;
    QLabel* m_label_caption;
    QLineEdit* m_label;
    QString m_present_label;
    QLabel* m_description_caption;
    QTextEdit* m_description;
    QLabel* m_letter_caption;
    QLabel* m_letter_hint;
    QComboBox* m_letter;
    QCheckBox* m_keep_data;
};
