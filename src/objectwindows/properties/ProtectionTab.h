// ProtectionTab.h
// How one object is protected, and what is to become of it: a password, certificates or both.
#pragma once

#ifndef Q_MOC_RUN // it cannot read them
#include "client/objects/ObjectFullInfo.h"
#include "common/system/SharedClass.h"
#include "crypto/certificates/Cert.h"
#endif

#include <QList>
#include <QWidget>

class QCheckBox;
class QLabel;
class QPushButton;

enum class ProtectionChange {
    Possible,
    WhenClosed, // the object is open
    AfterOpening, // by users who have opened it since Windows was started
    ByAdministrators, // and this user is none
};

class SHARED_CLASS ProtectionTab final : public QWidget {
    Q_OBJECT

public:
    ProtectionTab();
    ~ProtectionTab() override;

    void clear();
    void setProtection(uint16_t protection); // a set of ObjectFullInfo::Protection
    void setExistingCertificates(const QList<ObjectCertInfo>& certificates);
    void setPasswordVisible(bool visible);
    void setCertificatesVisible(bool visible);
    void setChange(ProtectionChange change); // with a note that tells what it needs

    QString missing() const; // what the user still has to choose, in words; empty when all is there
    bool isPasswordChanged() const;
    bool areCertificatesChanged() const;
    QString newPassword() const; // the caller wipes both
    QString oldPassword() const;
    void getKeptCertificateIds(std::list<CertID>& ids) const;
    void getAddedCertificates(CertList& certificates) const;

    void retranslateUi();

private slots:
    void slotChangePasswordProtection();
    void slotEditExistingCerts();
    void slotEditNewCerts();

private:
    void wipePasswords();

    QWidget* m_choices;
    QLabel* m_caption;
    QCheckBox* m_by_password;
    QPushButton* m_change_password;
    QCheckBox* m_by_certificates;
    QPushButton* m_existing_button;
    QPushButton* m_new_button;
    QLabel* m_note;

    uint16_t m_initial_protection = 0;
    int m_initial_certificates = 0;
    QList<ObjectCertInfo> m_existing_certificates;
    CertList m_new_certificates;
    QString m_old_password;
    QString m_new_password;
    bool m_password_typed = false; // a new one
};
