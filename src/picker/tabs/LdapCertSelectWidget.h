// LdapCertSelectWidget.h
// The directory of the computer's own domain as a tree, and the certificates of the people who are
// directly in the container that the user opened. Each level is read once.
#pragma once

#include "common/system/SharedClass.h"
#include "picker/tabs/CertificatesSelectWidget.h"

#include <QTreeWidget>

class SHARED_CLASS LdapCertSelectWidget final : public CertificatesSelectWidget {
    Q_OBJECT

public:
    explicit LdapCertSelectWidget(CertTable::ChoiceMode mode, QWidget* parent = nullptr);

    bool canBeRead() const override; // only in a domain
    void setTabTexts(QTabWidget& tabs, int index) override;
    void retranslateUi() override;

private:
    struct NodeData {
        std::wstring dn;
        bool loaded = false; // the level below was read, with whatever outcome
        std::vector<ListedCert> certs;
    };
    struct Item : QTreeWidgetItem {
        NodeData node;
    };

    bool startReading(int filter) override;
    void addCert(const ListedCert& cert) override;
    void addCatalog(const ADNode& node) override;
    void readingEnded(bool cancelled) override;

    void openNode(QTreeWidgetItem* item);
    void readLevel(Item* item); // null for the domain itself

    NodeData& current_node() { return m_current_item ? m_current_item->node : m_root; }

    QTreeWidget* m_tree;
    bool m_had_keyboard = false; // the tree, when it was switched off for reading
    NodeData m_root;
    Item* m_current_item = nullptr; // whose certificates are listed; null for the domain itself
};
