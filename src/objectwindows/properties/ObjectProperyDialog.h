// ObjectProperyDialog.h
// Shows the properties of one object and collects changes to its protection, scripts and automatic opening.
// It sends nothing: its owner fills it (`clear` first), runs it, reads the changes and carries them out.
#pragma once

#ifndef Q_MOC_RUN // it cannot read them
#include "client/objects/ObjectFullInfo.h"
#include "crypto/certificates/Cert.h"
#endif

#include <QDialog>
#include <QList>
#include <array>

class ProtectionTab;
class QCheckBox;
class QLabel;
class QLineEdit;
class QPushButton;
class QTabWidget;

class ObjectProperyDialog final : public QDialog {
    Q_OBJECT

public:
    enum Tab { Information = 1, Protection = 2, UserScripts = 4, Extra = 8 };
    enum ScriptType { AfterOpen = 0, BeforeClose = 1 };
    Q_ENUM(ScriptType)

    explicit ObjectProperyDialog(int tabs, QWidget* parent = nullptr); // `tabs`: a set of Tab
    ~ObjectProperyDialog() override;

    void clear(); // wipes the passwords too
    void setObjectInfo(const ObjectFullInfo& info);
    void setProtection(uint16_t protection); // a set of ObjectFullInfo::Protection
    void setCertificateProtectionVisible(bool visible);
    void setPasswordProtectionVisible(bool visible);
    void setProtectionChangeEnabled(bool enabled); // only a closed object can get another protection
    void setExistingCertificates(const QList<ObjectCertInfo>& certificates);
    void setScriptPath(ScriptType type, const QString& path);

    bool isPasswordProtectionChanged() const;
    bool isCertProtectionChanged() const;
    void getNewPassword(QString& password) const; // empty when the password is to go. The caller wipes both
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
    struct Row {
        QLabel* caption;
        QLineEdit* field;
    };

    QWidget* make_information_tab();
    QWidget* make_scripts_tab();
    QWidget* make_extra_tab();

    QTabWidget* m_tabs;
    std::array<Row, 7> m_information;
    ProtectionTab* m_protection;
    std::array<Row, 2> m_scripts; // by ScriptType
    QCheckBox* m_auto_open;
    QPushButton* m_ok;
    QPushButton* m_cancel;
};
