#include "plugins/container/wizards/AddContainerPage.h"

#include "gui/files/ChooseFile.h"
#include "gui/messages/RequestError.h"
#include "gui/system/ApplicationProperties.h"
#include "gui/text/Help.h"
#include "plugins/container/requests/ContainerPluginManager.h"
#include "plugins/container/wizards/ContainerFileDialogs.h"

#include <QCheckBox>
#include <QGridLayout>
#include <QLineEdit>
#include <QToolButton>

namespace {

constexpr int max_path_length = 260;

ContainerPluginManager& manager()
{
    return *ContainerPluginManager::instance();
}

}

AddContainerPage::AddContainerPage(QWidget* parent)
    : ExistingObjectPage(manager(), parent),
      m_path(new QLineEdit),
      m_browse(new QToolButton),
      m_auto_open(new QCheckBox)
{
    m_path->setMaxLength(max_path_length);
    m_browse->setText(QStringLiteral("..."));
    m_browse->setProperty("class", QStringLiteral("flat QToolButton")); // for the style sheet
    arrange({Location, Description, Size, Algorithm, Protection, Letter}, {m_path, m_browse});
    grid().addWidget(m_auto_open, RowCount, 0, 1, 2);
    m_auto_open->setVisible(applicationSpec() == OwnComputer);

    connect(m_path, &QLineEdit::textChanged, this, &AddContainerPage::slotTextChanged);
    connect(m_path, &QLineEdit::editingFinished, this, &AddContainerPage::slotEditingFinished);
    connect(m_browse, &QToolButton::clicked, this, &AddContainerPage::slotChooseCont);
    retranslateUi();
}

void AddContainerPage::retranslateUi()
{
    setTitle(tr("Welcome to add cryptocontainer wizard!"));
    setSubTitle(tr("Choose cryptocontainer file path."));
    setTexts({{{tr("Path:"), tr("Cryptocontainer name and location")},
               {tr("Description:"), tr("Cryptocontainer description")},
               {tr("Size:"), tr("Cryptocontainer size")},
               {tr("Protection algorithm:"), tr("Protection algorithm")},
               {tr("Protection type:"), tr("Protection type")},
               {tr("Disk letter:"), tr("System disk letter")}}},
             {tr("Certificates"), tr("Cryptocontainer's certificates protection list")});
    setHelp(*m_browse, tr("Choose cryptocontainer path"));
    m_auto_open->setText(tr("Autoopen cryptocontainer after reboot"));
}

bool AddContainerPage::reset()
{
    m_last_path = documentsFolder();
    m_path->clear();
    clearContainerInfo();
    return fillLetters();
}

void AddContainerPage::clearContainerInfo()
{
    clear();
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
    QStringList protection;
    if (m_info.protection & ObjectFullInfo::ByPassword)
        protection += tr("password");
    if (m_info.protection & ObjectFullInfo::ByCertificates)
        protection += tr("certificate");
    showObject(m_info, protection.join(QStringLiteral(", ")));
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
    const bool added = manager().addContainer(selectedLetter(), m_path->text(), m_info.id,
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
    const QString path = chooseContainerFile(this, m_last_path);
    if (path.isEmpty())
        return;
    m_path->setText(path);
    m_path->setCursorPosition(0);
    m_path->setFocus(Qt::OtherFocusReason);
    showContainerInfo();
}

ErrorCode AddContainerPage::getCertificates(QList<ObjectCertInfo>& list, QString& error)
{
    return manager().getContainerCertList(m_path->text(), list, error);
}
