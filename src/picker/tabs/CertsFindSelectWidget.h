// CertsFindSelectWidget.h
// Finds other people's certificates in directories, by name or mail address. What was found can be
// copied into the user's address book.
#pragma once

#include "common/system/SharedClass.h"
#include "picker/directories/LDAPDirsObtainerInterface.h"
#include "picker/tabs/CertificatesSelectWidget.h"

class QLabel;
class QLineEdit;
class QPushButton;

class SHARED_CLASS CertsFindSelectWidget final : public CertificatesSelectWidget {
    Q_OBJECT

public:
    // Searches the directories of the source, which stays its owner's, or those of the computer's own domain.
    CertsFindSelectWidget(CertTable::ChoiceMode mode, LDAPDirsObtainerInterface* source, QWidget* parent = nullptr);
    explicit CertsFindSelectWidget(CertTable::ChoiceMode mode, QWidget* parent = nullptr)
        : CertsFindSelectWidget(mode, nullptr, parent)
    {
    }

    bool canBeRead() const override { return m_source->areAvailable(); }
    void setTabTexts(QTabWidget& tabs, int index) override;
    void retranslateUi() override;

private:
    bool startReading(int filter) override;
    void readingEnded(bool cancelled) override;
    void tellOutcome(const QString& failures) override;

    void slotEnabledButFind();
    void slotMakeCertsFind();
    void slotMoveCertification(const Cert& cert);

    LDAPDirectoriesLocalDomain m_own_domain;
    LDAPDirsObtainerInterface* m_source;
    LDAPDirectorySettings m_directories;

    QLabel* m_filter_label;
    QLineEdit* m_search_edit;
    QPushButton* m_search_button;
    QLabel* m_hint_label;
};
