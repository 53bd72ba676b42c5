// ContWizardParamsPage.h
// The page on which users say what a new container shall be: its file, its size, its drive letter.
#pragma once

#include <QWizardPage>
#include <cstdint>

class QCheckBox;
class QComboBox;
class QLabel;
class QLineEdit;
class QRadioButton;
class QTextEdit;
class QToolButton;

class ContWizardParamsPage final : public QWizardPage {
    Q_OBJECT

public:
    explicit ContWizardParamsPage(QWidget* parent = nullptr);

    void retranslateUi();
    void resetPage();   // keeps the letters and the choice to open the container by itself
    bool fillLetters(); // asks the service. False after a message

    void focusSize(); // for the user to correct it

    QString getFilePath() const { return m_file_path; } // complete, since the page was left
    QString getLabel() const;
    QString getDescription() const;
    uint64_t getSize() const; // bytes; 0 for what is no size
    char getLetter() const;   // 0 when there is none
    bool isAutoOpen() const;

    void initializePage() override; // also when the service has refused what was entered
    bool isComplete() const override;
    bool validatePage() override;

private slots:
    void setContName();
    void SlotCheckMaxLenght();

private:
    QString completePath(QString& path) const; // answers what is wrong with it, for the user

    QString m_file_path;
    QLabel* m_file_caption;
    QLineEdit* m_file;
    QToolButton* m_browse;
    QLabel* m_description_caption;
    QTextEdit* m_description;
    QLabel* m_label_caption;
    QLineEdit* m_label;
    QLabel* m_size_caption;
    QComboBox* m_size;
    QRadioButton* m_megabytes;
    QRadioButton* m_gigabytes;
    QLabel* m_letter_caption;
    QComboBox* m_letter;
    QLabel* m_letter_hint;
    QCheckBox* m_auto_open;
};
