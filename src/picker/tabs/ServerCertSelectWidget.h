// ServerCertSelectWidget.h
// The tab for the certificates that the service offers. They lie in no store of the user.
#pragma once

#include "common/system/SharedClass.h"
#include "picker/tabs/CertificatesSelectWidget.h"

class CertListInterface {
public:
    // Appends to `certs`. After a failure `error` is for the user.
    virtual ErrorCode getCertList(CertList& certs, QString& error) = 0;

protected:
    ~CertListInterface() = default;
};

class SHARED_CLASS ServerCertSelectWidget final : public CertificatesSelectWidget {
    Q_OBJECT

public:
    ServerCertSelectWidget(CertListInterface* source, CertTable::ChoiceMode mode, QWidget* parent = nullptr);

    void setTabTexts(QTabWidget& tabs, int index) override;

private:
    bool startReading(int filter) override;

    CertListInterface* const m_source; // null: the tab is of no use
};
