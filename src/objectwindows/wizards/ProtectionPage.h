// ProtectionPage.h
// The page on which users choose how a new object is protected: the algorithm, a password, certificates.
// Every kind of object has a page derived from it, with texts of its own. The derived constructor sets them.
#pragma once

#include "common/system/SharedClass.h"
#include "objectwindows/wizards/KeyPage.h"

#include <memory>
#include <optional>
#include <vector>

class ListCertDialog;
class ObjectManager;
class PwdWidget;
struct ListedCert;
class QCheckBox;
class QComboBox;
class QLabel;
class QPushButton;

class SHARED_CLASS ProtectionPage : public KeyPage {
    Q_OBJECT

public:
    ~ProtectionPage() override;

    // Asks the service. After a failure the user has seen a message, and the wizard is closed.
    bool loadAlgorithms();
    void reset() override;
    void preselectPersonalCert(); // the user's only one, which counts once certificates are wanted

    // These answer 0, or -1 when there is nothing to get.
    int getAlgorithm(int& id, QString& name) const;
    int getPassword(QString& password) const; // the caller wipes it; empty when none is wanted

    QString collect(NewObjectInfo& info) const override;

    std::vector<ListedCert> getCertificates() const; // none when none are wanted
    // The name of a chosen certificate that has left its store meanwhile.
    std::optional<QString> findMissingCertificate() const;

    bool isPasswordProtection() const;
    bool isCertificateProtection() const;
    bool isPasswordReady() const;      // good and confirmed
    bool isProtectionComplete() const; // the wizard may go on; the confirmation is checked later
    bool isComplete() const override { return isProtectionComplete(); }

protected:
    struct Texts {
        QString algorithm;
        QString certificates_help;
        QString certificate_list_help;
        QString certificate_count;
        QString no_algorithm; // an error, when none can be chosen
    };

    explicit ProtectionPage(ObjectManager& manager, QWidget* parent = nullptr);

    void setTexts(const Texts& texts); // and everything else in the language of the windows

    void showEvent(QShowEvent* event) override;

private slots:
    void SlotStatePassword(int state);
    void SlotStateCerts(int state);
    void SlotChangeStateButtonCreate();
    void SlotChooseCerts();

private:
    struct Sources; // of certificates, for the dialog

    void enableCertificates(bool enabled);
    void showCertificateCount();

    ObjectManager& m_manager;
    const std::unique_ptr<Sources> m_sources;
    QString m_no_algorithm;
    bool m_may_go_on = false;
    QLabel* m_algorithm_caption;
    QComboBox* m_algorithm;
    QCheckBox* m_by_password;
    PwdWidget* m_password;
    QCheckBox* m_by_certificates;
    QLabel* m_count_caption;
    QLabel* m_count;
    QPushButton* m_certificate_list;
    const std::unique_ptr<ListCertDialog> m_certificates; // keeps the chosen ones
};
