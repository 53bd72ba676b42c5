#include "picker/tabs/LdapCertSelectWidget.h"

#include "common/system/ComputerNames.h"
#include "common/text/TextConversion.h"
#include "gui/text/Help.h"
#include "picker/ldap/LDAPDN.h"

#include <QHeaderView>
#include <QSplitter>
#include <QTabWidget>
#include <QVBoxLayout>

LdapCertSelectWidget::LdapCertSelectWidget(CertTable::ChoiceMode mode, QWidget* parent)
    : CertificatesSelectWidget(mode, parent), m_tree(new QTreeWidget)
{
    m_tree->setMinimumWidth(80);
    m_tree->setHeaderHidden(true);
    m_tree->setColumnCount(1);
    m_tree->setSizePolicy(QSizePolicy::Fixed, QSizePolicy::Fixed);
    connect(m_tree, &QTreeWidget::itemClicked, this, &LdapCertSelectWidget::openNode);
    connect(m_tree, &QTreeWidget::itemExpanded, this, &LdapCertSelectWidget::openNode);

    auto* splitter = new QSplitter;
    splitter->addWidget(m_tree);
    splitter->addWidget(m_table);
    splitter->setChildrenCollapsible(false);
    splitter->setSizes({50, 200});
    auto* layout = new QVBoxLayout(this);
    layout->addWidget(splitter);
    retranslateUi();
}

void LdapCertSelectWidget::retranslateUi()
{
    m_tree->setWhatsThis(tr("Tree of directories of certificates"));
    CertificatesSelectWidget::retranslateUi();
}

bool LdapCertSelectWidget::canBeRead() const
{
    std::string domain;
    return computer_dns_domain(domain) == Error::Success;
}

void LdapCertSelectWidget::setTabTexts(QTabWidget& tabs, int index)
{
    setTabText(tabs, index, tr("Users folder"),
               canBeRead() ? tr("Choice of certificates on LDAP protocol")
                           : tr("Find unavailable, because the computer is not in domain"));
}

bool LdapCertSelectWidget::startReading(int)
{
    m_current_item = nullptr;
    m_tree->clear();
    std::string domain;
    std::wstring name;
    if (computer_dns_domain(domain) != Error::Success || ansi_to_wide(domain, name) != 0)
        return false;
    LDAPDN root;
    root.setDomain(name);
    m_root = {root.text(), false, {}};
    readLevel(nullptr);
    return true;
}

void LdapCertSelectWidget::openNode(QTreeWidgetItem* clicked)
{
    auto* item = static_cast<Item*>(clicked);
    if (item == m_current_item && item->node.loaded)
        return;
    m_tree->setCurrentItem(item);
    m_table->clearCertificates();
    if (item->node.loaded) {
        m_current_item = item;
        for (const ListedCert& cert : item->node.certs)
            m_table->addCert(cert);
    } else {
        readLevel(item);
    }
    item->setExpanded(true);
}

void LdapCertSelectWidget::readLevel(Item* item)
{
    m_current_item = item;
    current_node().loaded = true;
    m_had_keyboard = m_tree->hasFocus();
    m_tree->setEnabled(false); // one level after another
    read(current_node().dn, LdapStore, 0);
}

void LdapCertSelectWidget::readingEnded(bool cancelled)
{
    m_tree->setEnabled(true);
    if (m_had_keyboard)
        m_tree->setFocus();
    if (!cancelled)
        return;
    // So that it is read again, from the start, when the user comes back.
    NodeData& node = current_node();
    node.loaded = false;
    node.certs.clear();
    if (m_current_item)
        qDeleteAll(m_current_item->takeChildren());
}

void LdapCertSelectWidget::addCatalog(const ADNode& node)
{
    const QString name = QString::fromStdWString(node.name);
    auto* item = new Item;
    item->node.dn = node.dn;
    item->setText(0, name);
    item->setToolTip(0, nameToolTip(name));
    item->setIcon(0, QIcon(QStringLiteral(":/images/dir.bmp")));
    item->setChildIndicatorPolicy(QTreeWidgetItem::ShowIndicator);
    if (m_current_item)
        m_current_item->addChild(item);
    else
        m_tree->addTopLevelItem(item);
}

void LdapCertSelectWidget::addCert(const ListedCert& cert)
{
    current_node().certs.push_back(cert);
    m_table->addCert(cert);
}
