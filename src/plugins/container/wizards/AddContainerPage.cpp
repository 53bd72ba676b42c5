#include "plugins/container/wizards/AddContainerPage.h"

#include "gui/messages/RequestError.h"
#include "gui/system/ApplicationProperties.h"
#include "gui/text/Help.h"
#include "gui/text/Texts.h"
#include "objectwindows/wizards/VolumeFields.h"
#include "picker/dialogs/CertsProtectDialog.h"
#include "plugins/container/requests/ContainerPluginManager.h"
#include "plugins/container/wizards/ContainerFileDialogs.h"

#include <QCheckBox>
#include <QComboBox>
#include <QGridLayout>
#include <QLabel>
#include <QLineEdit>
#include <QPushButton>
#include <QTextEdit>
#include <QToolButton>

namespace {

constexpr int max_path_length = 260;

ContainerPluginManager& manager()
{
    return *ContainerPluginManager::instance();
}

QLineEdit* shown_text()
{
    auto* field = new QLineEdit;
    field->setReadOnly(true);
    return field;
}

}

AddContainerPage::AddContainerPage(const QString& extension, QWidget* parent)
    : QWizardPage(parent),
      m_extension(extension),
      m_path_caption(new QLabel),
      m_path(new QLineEdit),
      m_browse(new QToolButton),
      m_description_caption(new QLabel),
      m_description(new QTextEdit),
      m_size_caption(new QLabel),
      m_size(shown_text()),
      m_algorithm_caption(new QLabel),
      m_algorithm(shown_text()),
      m_protection_caption(new QLabel),
      m_protection(shown_text()),
      m_certificates(new QPushButton(QIcon(QStringLiteral(":/cont_plugin/certs_list.png")), {})),
      m_letter_caption(new QLabel),
      m_letter(new QComboBox),
      m_auto_open(new QCheckBox),
      m_certificate_list(new CertsProtectDialog(this))
{
    m_path->setMaxLength(max_path_length);
    m_browse->setText(QStringLiteral("..."));
    m_description->setReadOnly(true);
    m_description->setMaximumHeight(30);
    m_description->setTabChangesFocus(true);
    m_browse->setProperty("class", QStringLiteral("flat QToolButton")); // for the style sheet
    m_description->setProperty("class", QStringLiteral("read-only QTextEdit"));
    m_letter->setProperty("class", QStringLiteral("letter-list QComboBox"));

    auto* path = new QHBoxLayout;
    path->addWidget(m_path);
    path->addWidget(m_browse);
    auto* protection = new QHBoxLayout;
    protection->addWidget(m_protection);
    protection->addWidget(m_certificates);
    auto* grid = new QGridLayout(this);
    grid->addWidget(m_path_caption, 0, 0);
    grid->addLayout(path, 0, 1);
    grid->addWidget(m_description_caption, 1, 0, Qt::AlignTop);
    grid->addWidget(m_description, 1, 1);
    grid->addWidget(m_size_caption, 2, 0);
    grid->addWidget(m_size, 2, 1);
    grid->addWidget(m_algorithm_caption, 3, 0);
    grid->addWidget(m_algorithm, 3, 1);
    grid->addWidget(m_protection_caption, 4, 0);
    grid->addLayout(protection, 4, 1);
    grid->addWidget(m_letter_caption, 5, 0);
    grid->addWidget(m_letter, 5, 1, Qt::AlignLeft);
    grid->addWidget(m_auto_open, 6, 0, 1, 2);
    m_auto_open->setVisible(applicationSpec() == OwnComputer);

    connect(m_path, &QLineEdit::textChanged, this, &AddContainerPage::slotTextChanged);
    connect(m_path, &QLineEdit::editingFinished, this, &AddContainerPage::slotEditingFinished);
    connect(m_browse, &QToolButton::clicked, this, &AddContainerPage::slotChooseCont);
    connect(m_certificates, &QPushButton::clicked, this, &AddContainerPage::SlotCertsList);
    retranslateUi();
}

void AddContainerPage::retranslateUi()
{
    setTitle(tr("Welcome to add cryptocontainer wizard!"));
    setSubTitle(tr("Choose cryptocontainer file path."));
    m_path_caption->setText(tr("Path:"));
    setHelp(*m_path, tr("Cryptocontainer name and location"));
    setHelp(*m_browse, tr("Choose cryptocontainer path"));
    m_description_caption->setText(tr("Description:"));
    setHelp(*m_description, tr("Cryptocontainer description"));
    m_size_caption->setText(tr("Size:"));
    setHelp(*m_size, tr("Cryptocontainer size"));
    m_algorithm_caption->setText(tr("Protection algorithm:"));
    setHelp(*m_algorithm, tr("Protection algorithm"));
    m_protection_caption->setText(tr("Protection type:"));
    setHelp(*m_protection, tr("Protection type"));
    m_certificates->setText(tr("Certificates"));
    setHelp(*m_certificates, tr("Cryptocontainer's certificates protection list"));
    m_letter_caption->setText(tr("Disk letter:"));
    setHelp(*m_letter, tr("System disk letter"));
    m_auto_open->setText(tr("Autoopen cryptocontainer after reboot"));
    m_certificate_list->retranslateUi();
}

bool AddContainerPage::reset()
{
    m_last_path = documentsFolder();
    m_path->clear();
    clearContainerInfo();
    return fillDriveLetters(*this, manager(), *m_letter);
}

void AddContainerPage::clearContainerInfo()
{
    m_description->clear();
    for (QLineEdit* field : {m_size, m_algorithm, m_protection})
        field->clear();
    m_certificates->setEnabled(false);
    m_auto_open->setChecked(true);
}

void AddContainerPage::showContainerInfo()
{
    m_last_path = m_path->text();
    clearContainerInfo();
    QString error;
    m_refused = manager().getCryptoContainerInfo(interfaceLanguage(), m_last_path, m_info, error) != Error::Success;
    emit completeChanged();
    if (m_refused) {
        showError(error);
        return m_path->selectAll();
    }
    m_description->setPlainText(m_info.description);
    m_algorithm->setText(m_info.algorithm);
    m_size->setText(sizeToText(m_info.size));
    QStringList protection;
    if (m_info.protection & ObjectFullInfo::ByPassword)
        protection += tr("password");
    if (m_info.protection & ObjectFullInfo::ByCertificates)
        protection += tr("certificate");
    m_protection->setText(protection.join(QStringLiteral(", ")));
    m_protection->setCursorPosition(0);
    m_certificates->setEnabled(m_info.protection & ObjectFullInfo::ByCertificates);
}

bool AddContainerPage::isComplete() const
{
    return !m_path->text().isEmpty() && !m_refused;
}

bool AddContainerPage::validatePage()
{
    slotEditingFinished(); // a shortcut may come before the field is left
    if (m_refused)
        return false;
    QString error;
    const bool added = manager().addContainer(selectedDriveLetter(*m_letter), m_path->text(), m_info.id,
                                              m_auto_open->isChecked(), error) == Error::Success;
    if (!added) {
        showError(error);
        focusPath();
    }
    return added;
}

void AddContainerPage::focusPath()
{
    m_path->setFocus(Qt::OtherFocusReason);
    m_path->selectAll();
}

void AddContainerPage::showError(const QString& text)
{
    showRequestError(this, manager().connection(), text);
}

void AddContainerPage::showEvent(QShowEvent* event)
{
    QWizardPage::showEvent(event);
    m_path->setFocus(Qt::OtherFocusReason);
}

void AddContainerPage::slotTextChanged()
{
    m_path->setToolTip(m_path->text());
    m_refused = false;
    emit completeChanged();
}

void AddContainerPage::slotEditingFinished()
{
    const QString path = m_path->text();
    if (isVisible() && !path.isEmpty() && path != m_last_path)
        showContainerInfo();
}

void AddContainerPage::slotChooseCont()
{
    const QString path = chooseContainerFile(this, m_last_path, m_extension);
    if (path.isEmpty())
        return;
    m_path->setText(path);
    m_path->setCursorPosition(0);
    m_path->setFocus(Qt::OtherFocusReason);
    showContainerInfo();
}

void AddContainerPage::SlotCertsList()
{
    QList<ObjectCertInfo> list;
    QString error;
    if (manager().getContainerCertList(m_path->text(), list, error) != Error::Success)
        return showError(error);
    m_certificate_list->clear();
    m_certificate_list->setCertList(list);
    m_certificate_list->show();
}
