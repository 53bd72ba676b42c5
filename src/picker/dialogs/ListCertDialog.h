// ListCertDialog.h
// Lets the user pick the certificates that protect an encrypted object: tabs with what each source offers
// on the left, the chosen ones on the right. Buttons and dragging move them across.
#pragma once

#include "common/system/SharedClass.h"
#include "picker/directories/LDAPDirsObtainerInterface.h"
#include "picker/tabs/CertificatesSelectWidget.h"

#include <QDialog>

class CertListInterface;
class QLabel;
class QTabWidget;
class QToolButton;

class SHARED_CLASS ListCertDialog final : public QDialog {
    Q_OBJECT

public:
    // `read_filter` has bits of CertThread::Filter.
    explicit ListCertDialog(int read_filter, QWidget* parent = nullptr);

    // What is handed over stays its owner's and has to outlive the dialog.
    void addPersonalTab();
    void addUsersTab();
    void addFindTab(); // in the computer's own domain
    void addFindTabWithDirectories(LDAPDirsObtainerInterface* directories);
    void addServerTab(CertListInterface* list);
    void addLdapTab(); // of no use outside a domain

    void setSelectedCerts(const CertList& certs); // as of the user's personal store
    // The user's only personal certificate when it can open keys. Otherwise false, and nothing changes.
    bool selectSinglePersonalCert();
    void clearSelectedCerts() { m_selected_table->clearCertificates(); }

    // The one that was added last comes first.
    std::vector<ListedCert> selectedCerts() const { return m_selected_table->certs(); }
    int selectedCertCount() const { return int(selectedCerts().size()); }

    void retranslateUi();

protected:
    void showEvent(QShowEvent* event) override;

private:
    void addSelectWidget(CertificatesSelectWidget* tab);
    void set_tab_order();
    CertificatesSelectWidget* tabAt(int index) const;

    void slotTabChange(int page_id);
    void slotOk();
    void slotAddSelectedCerts();
    void slotRemoveSelectedCerts();

    const int m_read_filter;
    QTabWidget* m_tabs;
    QLabel* m_available_label;
    QToolButton* m_add_button;
    QToolButton* m_remove_button;
    QLabel* m_selected_label;
    CertTable* m_selected_table;
    QPushButton* m_ok_button;
    QPushButton* m_cancel_button;
};
