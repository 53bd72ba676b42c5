// ObjectProperyDialog.h
// Shows the properties of one object and collects changes to its protection, scripts and automatic opening.
// It sends nothing: its owner fills it, runs it, reads the changes and carries them out. It calls `clear` before
// and after, for the passwords stay until then.
#pragma once

#ifndef Q_MOC_RUN // it cannot read them
#include "client/objects/ObjectFullInfo.h"
#include "common/system/SharedClass.h"
#include "crypto/certificates/Cert.h"
#endif

#include <QDialog>
#include <QLabel>
#include <QLineEdit>
#include <QList>
#include <array>

class ProtectionTab;
enum class ProtectionChange;
class QCheckBox;
class QPushButton;
class QTabWidget;

class SHARED_CLASS ObjectProperyDialog final : public QDialog {
    Q_OBJECT

public:
    enum Tab { Information = 1, Protection = 2, UserScripts = 4, Extra = 8 };
    enum ScriptType { AfterOpen = 0, BeforeClose = 1 };
    Q_ENUM(ScriptType)

    explicit ObjectProperyDialog(int tabs, QWidget* parent = nullptr); // `tabs`: a set of Tab

    void clear();
    void setObjectInfo(const ObjectFullInfo& info);
    void setProtection(uint16_t protection); // a set of ObjectFullInfo::Protection
    void setCertificateProtectionVisible(bool visible);
    void setPasswordProtectionVisible(bool visible);
    void setProtectionChange(ProtectionChange change);
    void setExistingCertificates(const QList<ObjectCertInfo>& certificates);
    void setScriptPath(ScriptType type, const QString& path);

    bool isPasswordProtectionChanged() const;
    bool isCertProtectionChanged() const;
    void getNewPassword(QString& password) const; // the caller wipes both; empty when the object is to have none
    void getOldPassword(QString& password) const;
    void getKeptCertificateIds(std::list<CertID>& ids) const; // appends
    void getAddedCertificates(CertList& certificates) const;  // both lists stay as they are without certificates
    void getUserScripts(ObjectFullInfo::UserScripts& scripts) const;
    void getObjectInfo(ObjectFullInfo& info) const; // the scripts and the automatic opening
    bool isAutoOpenChecked() const;

    void retranslateUi();

signals:
    void signalShowFileDialog(ObjectProperyDialog::ScriptType type); // to be answered with `setScriptPath`

private slots:
    void slotCheckData();

private:
    enum Field { Location, Letter, Version, Size, CreationDate, Identifier, Algorithm, FieldCount };
    struct Row {
        QLabel* caption = new QLabel;
        QLineEdit* field = new QLineEdit;
    };

    QWidget* makeInformationTab();
    QWidget* makeScriptsTab();

    QTabWidget* m_tabs;
    std::array<QWidget*, 4> m_pages;
    std::array<Row, FieldCount> m_information;
    ProtectionTab* m_protection;
    std::array<Row, 2> m_scripts; // by ScriptType
    QCheckBox* m_auto_open;
    QPushButton* m_ok;
    QPushButton* m_cancel;
};
