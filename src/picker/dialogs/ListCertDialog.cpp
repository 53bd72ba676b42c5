#include "picker/dialogs/ListCertDialog.h"

#include "client/requests/CodeTexts.h"
#include "common/streams/StreamBuffer.h"
#include "crypto/certificates/CertStore.h"
#include "crypto/header/CryptoContainerHeader.h"
#include "gui/messages/MessageBox.h"
#include "gui/text/Help.h"
#include "gui/windows/Placement.h"
#include "picker/tabs/CertsFindSelectWidget.h"
#include "picker/tabs/LdapCertSelectWidget.h"
#include "picker/tabs/ServerCertSelectWidget.h"
#include "picker/tabs/StoreCertSelectWidgets.h"
#include "protocol/messages/ProtectionMessages.h"
#include "protocol/pipe/NetPacket.h"

#include <QLabel>
#include <QPushButton>
#include <QTabBar>
#include <QTabWidget>
#include <QToolButton>
#include <QVBoxLayout>

#include <bit>

namespace {

const CertStoreID personal_store(CurrentUserStore, L"MY");

// The service gets them in one request, and the key, wrapped for each, goes into the object's header.
bool fit_one_object(const std::vector<ListedCert>& chosen)
{
    const std::wstring rest(3072, L'x'); // room for a path, a description, a password, master certificates
    CPMContainerChangeProtectionReq request;
    request.password = rest;
    for (const ListedCert& listed : chosen)
        request.certificates.push_back(listed.cert);
    NetPacket packet;
    if (request.write_packet(packet) == Error::NoSpace)
        return false;

    KeyMaterial key;
    key.set_full_length();
    CryptoHeaderInfo header;
    header.description = rest;
    (void)header.certs.encrypt(request.certificates, key); // who cannot protect anything is refused later
    StreamBuffer area;
    return CryptoContainerHeader::create()->write(header, area) != Error::TooManyCertificates;
}

size_t how_many_fit(const std::vector<ListedCert>& chosen)
{
    size_t count = 0;
    for (size_t step = std::bit_floor(chosen.size()); step > 0; step /= 2)
        if (count + step <= chosen.size() && fit_one_object({chosen.begin(), chosen.begin() + count + step}))
            count += step;
    return count;
}

QLabel* heading()
{
    auto* label = new QLabel;
    label->setWordWrap(true);
    return label;
}

}

ListCertDialog::ListCertDialog(int read_filter, QWidget* parent)
    : QDialog(parent), m_read_filter(read_filter), m_tabs(new QTabWidget), m_available_label(heading()),
      m_add_button(new QToolButton), m_remove_button(new QToolButton), m_selected_label(heading()),
      m_selected_table(new CertTable(CertTable::SelectRows)),
      m_ok_button(new QPushButton(QIcon(QStringLiteral(":/images/button_ok.png")), {})),
      m_cancel_button(new QPushButton(QIcon(QStringLiteral(":/images/button_cancel.png")), {}))
{
    setModal(true);
    setWindowFlag(Qt::WindowContextHelpButtonHint);
    resize(1000, 500);
    setMinimumSize(600, 400);
    m_tabs->setTabPosition(QTabWidget::West);
    m_add_button->setIcon(QIcon(QStringLiteral(":/images/button_next.png")));
    m_remove_button->setIcon(QIcon(QStringLiteral(":/images/button_back.png")));
    m_selected_table->setAcceptDrops(true);
    m_selected_table->setDragEnabled(true);

    auto* available = new QVBoxLayout;
    available->addWidget(m_available_label);
    available->addWidget(m_tabs);
    auto* across = new QVBoxLayout;
    across->addStretch();
    across->addWidget(m_add_button);
    across->addSpacing(10);
    across->addWidget(m_remove_button);
    across->addStretch();
    auto* selected = new QVBoxLayout;
    selected->addWidget(m_selected_label);
    selected->addWidget(m_selected_table);
    auto* lists = new QHBoxLayout;
    lists->addLayout(available, 1);
    lists->addLayout(across);
    lists->addLayout(selected, 1);
    auto* buttons = new QHBoxLayout;
    buttons->addStretch();
    buttons->addWidget(m_ok_button);
    buttons->addWidget(m_cancel_button);
    auto* layout = new QVBoxLayout(this);
    layout->addLayout(lists);
    layout->addLayout(buttons);

    connect(m_tabs, &QTabWidget::currentChanged, this, &ListCertDialog::slotTabChange);
    connect(m_add_button, &QToolButton::clicked, this, &ListCertDialog::slotAddSelectedCerts);
    connect(m_remove_button, &QToolButton::clicked, this, &ListCertDialog::slotRemoveSelectedCerts);
    connect(m_selected_table, &CertTable::signalDropCertificates, this, &ListCertDialog::slotAddSelectedCerts);
    connect(m_ok_button, &QPushButton::clicked, this, &ListCertDialog::slotOk);
    connect(m_cancel_button, &QPushButton::clicked, this, &QDialog::reject);
    retranslateUi();
}

void ListCertDialog::addPersonalTab()
{
    addSelectWidget(new PersonalCertSelectWidget(CertTable::SelectRows, this));
}

void ListCertDialog::addUsersTab()
{
    addSelectWidget(new UsersCertSelectWidget(CertTable::SelectRows, this));
}

void ListCertDialog::addFindTab()
{
    addFindTabWithDirectories(nullptr);
}

void ListCertDialog::addFindTabWithDirectories(LDAPDirsObtainerInterface* directories)
{
    addSelectWidget(new CertsFindSelectWidget(CertTable::SelectRows, directories, this));
}

void ListCertDialog::addServerTab(CertListInterface* list)
{
    addSelectWidget(new ServerCertSelectWidget(list, CertTable::SelectRows, this));
}

void ListCertDialog::addLdapTab()
{
    addSelectWidget(new LdapCertSelectWidget(CertTable::SelectRows, this));
}

void ListCertDialog::addSelectWidget(CertificatesSelectWidget* tab)
{
    tab->setDragAndDrop(true);
    connect(tab, &CertificatesSelectWidget::signalDropCertificates, this, &ListCertDialog::slotRemoveSelectedCerts);
    const int index = m_tabs->addTab(tab, {});
    m_tabs->setTabEnabled(index, tab->canBeRead());
    tab->setTabTexts(*m_tabs, index);
    tab->retranslateUi();
    set_tab_order();
}

// The Tab key has come to the newest tab last. What stands right of the tabs is to follow them all.
void ListCertDialog::set_tab_order()
{
    QWidget* last = previousInFocusChain();
    while (!(last->focusPolicy() & Qt::TabFocus))
        last = last->previousInFocusChain();
    for (QWidget* next : std::initializer_list<QWidget*>{m_add_button, m_remove_button, m_selected_table, m_ok_button, m_cancel_button}) {
        setTabOrder(last, next);
        last = next;
    }
}

CertificatesSelectWidget* ListCertDialog::tabAt(int index) const
{
    return static_cast<CertificatesSelectWidget*>(m_tabs->widget(index));
}

void ListCertDialog::setSelectedCerts(const CertList& certs)
{
    m_selected_table->clearCertificates();
    for (const Cert& cert : certs)
        m_selected_table->addCert({cert, personal_store});
}

bool ListCertDialog::selectSinglePersonalCert()
{
    CertStore store;
    Cert only, second;
    if (store.open(personal_store, false) != 0 || store.read(only) != CertStore::Found
        || store.read(second) == CertStore::Found || !only.can_open_keys())
        return false;
    m_selected_table->addCert({only, personal_store});
    return true;
}

void ListCertDialog::retranslateUi()
{
    setWindowTitle(tr("Certificates list"));
    m_selected_label->setText(tr("Data protection certificates:"));
    m_available_label->setText(tr("Available certificates:"));
    for (int index = 0; index < m_tabs->count(); ++index) {
        tabAt(index)->setTabTexts(*m_tabs, index);
        tabAt(index)->retranslateUi();
    }
    m_selected_table->retranslateUi();
    setHelp(*m_add_button, tr("Add certificates to selection list"));
    setHelp(*m_remove_button, tr("Remove certificates from selection list"));
    m_ok_button->setText(tr("Ok"));
    m_cancel_button->setText(tr("Cancel"));
}

void ListCertDialog::showEvent(QShowEvent* event)
{
    slotTabChange(m_tabs->currentIndex());
    centreOverActiveWindow(*this);
    QDialog::showEvent(event);
}

void ListCertDialog::slotTabChange(int page_id)
{
    CertificatesSelectWidget* tab = tabAt(page_id);
    if (!tab || !isVisible()) // every tab is read when it is first seen
        return;
    if (tab->reload(m_read_filter))
        return;
    const QString help = tr("Access error to cert store");
    m_tabs->setTabEnabled(page_id, false);
    m_tabs->setTabToolTip(page_id, help);
    m_tabs->setTabWhatsThis(page_id, help);
}

void ListCertDialog::slotOk()
{
    const std::vector<ListedCert> chosen = selectedCerts();
    if (fit_one_object(chosen))
        return accept();
    const QString room = tr("There is room for %1.").arg(how_many_fit(chosen));
    showWarningBox(this, messageBoxTitle(tr("Warning")), errorText({}, Error::TooManyCertificates) + QLatin1Char('\n') + room,
                   QMessageBox::Ok);
}

void ListCertDialog::slotAddSelectedCerts()
{
    CertificatesSelectWidget* tab = tabAt(m_tabs->currentIndex());
    if (!tab)
        return;
    for (const ListedCert& cert : tab->chosenCerts())
        m_selected_table->addCert(cert);
    tab->clearChoice();
}

void ListCertDialog::slotRemoveSelectedCerts()
{
    for (const ListedCert& chosen : m_selected_table->chosenCerts())
        m_selected_table->removeCert(chosen.cert);
}
