// AddContainerPage.h
// Shows what an existing container file is, and adds it to the user's list when the page is left.
#pragma once

#include "client/objects/ObjectFullInfo.h"

#include <QWizardPage>

class CertsProtectDialog;
class QCheckBox;
class QComboBox;
class QLabel;
class QLineEdit;
class QPushButton;
class QTextEdit;
class QToolButton;

class AddContainerPage final : public QWizardPage {
    Q_OBJECT

public:
    explicit AddContainerPage(const QString& extension, QWidget* parent = nullptr);

    bool reset(); // false after a message that there are no drive letters
    void retranslateUi();

    const ObjectFullInfo& containerInfo() const { return m_info; } // of the container that was added last

    bool isComplete() const override;
    bool validatePage() override; // adds the container. False after a message

protected:
    void showEvent(QShowEvent* event) override;

private slots:
    void slotChooseCont();
    void SlotCertsList();
    void slotTextChanged();
    void slotEditingFinished();

private:
    void clearContainerInfo();
    void showContainerInfo(); // asks the service
    void focusPath();
    void showError(const QString& text);

    const QString m_extension; // without its point
    ObjectFullInfo m_info;
    QString m_last_path; // the one that the service was asked about last
    bool m_refused = false; // it is no container
    QLabel* m_path_caption;
    QLineEdit* m_path;
    QToolButton* m_browse;
    QLabel* m_description_caption;
    QTextEdit* m_description;
    QLabel* m_size_caption;
    QLineEdit* m_size;
    QLabel* m_algorithm_caption;
    QLineEdit* m_algorithm;
    QLabel* m_protection_caption;
    QLineEdit* m_protection;
    QPushButton* m_certificates;
    QLabel* m_letter_caption;
    QComboBox* m_letter;
    QCheckBox* m_auto_open;
    CertsProtectDialog* m_certificate_list;
};
