// StoreCertSelectWidgets.h
// The tabs for the user's own certificates and for those of other people in the user's address book.
#pragma once

#include "common/system/SharedClass.h"
#include "picker/tabs/CertificatesSelectWidget.h"

class SHARED_CLASS PersonalCertSelectWidget final : public CertificatesSelectWidget {
    Q_OBJECT

public:
    explicit PersonalCertSelectWidget(CertTable::ChoiceMode mode, QWidget* parent = nullptr);

    void setTabTexts(QTabWidget& tabs, int index) override;

private:
    bool startReading(int filter) override;
};

// Under central management the certificates can be removed from the address book here.
class SHARED_CLASS UsersCertSelectWidget final : public CertificatesSelectWidget {
    Q_OBJECT

public:
    explicit UsersCertSelectWidget(CertTable::ChoiceMode mode, QWidget* parent = nullptr);

    void setTabTexts(QTabWidget& tabs, int index) override;

private:
    bool startReading(int filter) override;
    void slotRemoveCertification(const Cert& cert);
};
