// AddContainerPage.h
// Shows what an existing container file is, and adds it to the user's list when the page is left.
#pragma once

#include "objectwindows/wizards/ExistingObjectPage.h"

class QCheckBox;
class QToolButton;

class AddContainerPage final : public ExistingObjectPage {
    Q_OBJECT

public:
    explicit AddContainerPage(QWidget* parent = nullptr);

    bool reset(); // false after a message that there are no drive letters
    void retranslateUi();

    const ObjectFullInfo& containerInfo() const { return m_info; } // of the container that was added last

    bool isComplete() const override;
    bool validatePage() override; // adds the container. False after a message

protected:
    void showEvent(QShowEvent* event) override;

private slots:
    void slotChooseCont();
    void slotTextChanged();
    void slotEditingFinished();

private:
    ErrorCode getCertificates(QList<ObjectCertInfo>& list, QString& error) override;
    void clearContainerInfo();
    void showContainerInfo(); // asks the service
    void focusPath();
    void showError(const QString& text);

    ObjectFullInfo m_info;
    QString m_last_path; // the one that the service was asked about last
    bool m_refused = false; // it is no container
    QLineEdit* m_path;
    QToolButton* m_browse;
    QCheckBox* m_auto_open;
};
