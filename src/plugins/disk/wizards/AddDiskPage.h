// AddDiskPage.h
// Shows what an existing encrypted disk is, and adds it to the user's list when the page is left.
#pragma once

#include "objectwindows/wizards/ExistingObjectPage.h"

class AddDiskPage final : public ExistingObjectPage {
    Q_OBJECT

public:
    explicit AddDiskPage(QWidget* parent = nullptr);

    void retranslateUi();

    bool showDiskInfo(const QString& device); // asks the service. False after a message
    const ObjectFullInfo& diskInfo() const { return m_info; }

    bool validatePage() override; // adds the disk. False after a message

private:
    ErrorCode getCertificates(QList<ObjectCertInfo>& list, QString& error) override;

    QString m_device;
    ObjectFullInfo m_info;
    QLineEdit* m_device_field;
};
