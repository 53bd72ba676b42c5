#include "objectwindows/properties/ObjectProperyDialog.h"

#include "gui/messages/MessageBox.h"
#include "gui/text/Texts.h"
#include "objectwindows/properties/ProtectionTab.h"

#include <QCheckBox>
#include <QGridLayout>
#include <QLabel>
#include <QLineEdit>
#include <QPushButton>
#include <QTabWidget>
#include <QToolButton>

namespace {

// In the order of the tabs and of their bits.
const char* const tab_titles[] = {
    QT_TRANSLATE_NOOP("ObjectProperyDialog", "Information"),
    QT_TRANSLATE_NOOP("ObjectProperyDialog", "Protection"),
    QT_TRANSLATE_NOOP("ObjectProperyDialog", "User scripts"),
    QT_TRANSLATE_NOOP("ObjectProperyDialog", "Extra"),
};

const char* const information_captions[] = {
    QT_TRANSLATE_NOOP("ObjectProperyDialog", "Location:"),
    QT_TRANSLATE_NOOP("ObjectProperyDialog", "Letter:"),
    QT_TRANSLATE_NOOP("ObjectProperyDialog", "Version:"),
    QT_TRANSLATE_NOOP("ObjectProperyDialog", "Size:"),
    QT_TRANSLATE_NOOP("ObjectProperyDialog", "Creation date:"),
    "GUID:",
    QT_TRANSLATE_NOOP("ObjectProperyDialog", "Protection algorithm:"),
};

QString letter_and_label(const ObjectFullInfo& info)
{
    if (!info.letter)
        return info.label;
    const QString letter = QLatin1Char(info.letter) + QStringLiteral(":");
    return info.label.isEmpty() ? letter : letter + QStringLiteral(" [") + info.label + QLatin1Char(']');
}

}

ObjectProperyDialog::ObjectProperyDialog(int tabs, QWidget* parent)
    : QDialog(parent, Qt::Dialog | Qt::WindowTitleHint),
      m_tabs(new QTabWidget),
      m_protection(new ProtectionTab),
      m_auto_open(new QCheckBox),
      m_ok(new QPushButton(QIcon(QStringLiteral(":/images/button_ok.png")), QStringLiteral("OK"))),
      m_cancel(new QPushButton(QIcon(QStringLiteral(":/images/button_cancel.png")), {}))
{
    setMinimumWidth(390);
    setMaximumSize(640, 480);
    m_pages = {makeInformationTab(), m_protection, makeScriptsTab(), new QWidget};
    (new QVBoxLayout(m_pages.back()))->addWidget(m_auto_open, 0, Qt::AlignTop);
    for (size_t i = 0; i < m_pages.size(); ++i) {
        m_pages[i]->setParent(this);
        m_pages[i]->hide(); // what a page without a tab holds is still read
        if (tabs & (1 << i))
            m_tabs->addTab(m_pages[i], {});
    }

    m_ok->setDefault(true);
    auto* buttons = new QHBoxLayout;
    buttons->addStretch(3);
    buttons->addWidget(m_ok);
    buttons->addWidget(m_cancel);
    auto* rows = new QVBoxLayout(this);
    rows->addWidget(m_tabs);
    rows->addLayout(buttons);
    connect(m_ok, &QPushButton::clicked, this, &ObjectProperyDialog::slotCheckData);
    connect(m_cancel, &QPushButton::clicked, this, &QDialog::reject);
    retranslateUi();
    clear();
}

QWidget* ObjectProperyDialog::makeInformationTab()
{
    auto* tab = new QWidget;
    auto* grid = new QGridLayout(tab);
    grid->setAlignment(Qt::AlignTop);
    for (int row = 0; row < FieldCount; ++row) {
        m_information[row].field->setReadOnly(true);
        grid->addWidget(m_information[row].caption, row, 0);
        grid->addWidget(m_information[row].field, row, 1);
    }
    return tab;
}

QWidget* ObjectProperyDialog::makeScriptsTab()
{
    auto* tab = new QWidget;
    auto* grid = new QGridLayout(tab);
    grid->setAlignment(Qt::AlignTop);
    for (const ScriptType type : {AfterOpen, BeforeClose}) {
        auto* choose = new QToolButton;
        choose->setText(QStringLiteral("..."));
        connect(choose, &QToolButton::clicked, this, [this, type] { emit signalShowFileDialog(type); });
        grid->addWidget(m_scripts[type].caption, type, 0);
        grid->addWidget(m_scripts[type].field, type, 1);
        grid->addWidget(choose, type, 2);
    }
    return tab;
}

void ObjectProperyDialog::retranslateUi()
{
    for (int row = 0; row < FieldCount; ++row)
        m_information[row].caption->setText(tr(information_captions[row]));
    m_protection->retranslateUi();
    m_scripts[AfterOpen].caption->setText(tr("After open:"));
    m_scripts[BeforeClose].caption->setText(tr("Before close:"));
    m_auto_open->setText(tr("Autoopen cryptoobject after reboot"));
    m_cancel->setText(tr("Cancel"));
    for (size_t i = 0; i < m_pages.size(); ++i)
        m_tabs->setTabText(m_tabs->indexOf(m_pages[i]), tr(tab_titles[i])); // not those without a tab
    adjustSize();
}

void ObjectProperyDialog::clear()
{
    m_protection->clear();
    for (const Row& row : m_information)
        row.field->clear();
    for (const Row& row : m_scripts)
        row.field->clear();
    m_auto_open->setChecked(false);
    m_tabs->setCurrentIndex(0);
    m_tabs->setFocus(); // where the last showing ended may have been "Cancel"
}

void ObjectProperyDialog::setObjectInfo(const ObjectFullInfo& info)
{
    setWindowTitle(info.letter ? tr("Disk %1: - properties").arg(QLatin1Char(info.letter)) : tr("Cryptoobject properties"));
    const QString values[] = {info.location, letter_and_label(info), info.version, sizeToText(info.size), info.creationDate,
                              QString::fromStdWString(info.guid.to_wstring()), info.algorithm};
    for (int row = 0; row < FieldCount; ++row) {
        m_information[row].field->setText(values[row]);
        m_information[row].field->setCursorPosition(0);
    }
    setProtection(info.protection);
    m_auto_open->setChecked(info.autoMount);
    setScriptPath(AfterOpen, info.scripts.afterOpen);
    setScriptPath(BeforeClose, info.scripts.beforeClose);
}

void ObjectProperyDialog::setProtection(uint16_t protection)
{
    m_protection->setProtection(protection);
}

void ObjectProperyDialog::setCertificateProtectionVisible(bool visible)
{
    m_protection->setCertificatesVisible(visible);
}

void ObjectProperyDialog::setPasswordProtectionVisible(bool visible)
{
    m_protection->setPasswordVisible(visible);
}

void ObjectProperyDialog::setProtectionChange(ProtectionChange change)
{
    m_protection->setChange(change);
}

void ObjectProperyDialog::setExistingCertificates(const QList<ObjectCertInfo>& certificates)
{
    m_protection->setExistingCertificates(certificates);
}

void ObjectProperyDialog::setScriptPath(ScriptType type, const QString& path)
{
    m_scripts[type].field->setText(path);
}

bool ObjectProperyDialog::isPasswordProtectionChanged() const
{
    return m_protection->isPasswordChanged();
}

bool ObjectProperyDialog::isCertProtectionChanged() const
{
    return m_protection->areCertificatesChanged();
}

void ObjectProperyDialog::getNewPassword(QString& password) const
{
    password = m_protection->newPassword();
}

void ObjectProperyDialog::getOldPassword(QString& password) const
{
    password = m_protection->oldPassword();
}

void ObjectProperyDialog::getKeptCertificateIds(std::list<CertID>& ids) const
{
    m_protection->getKeptCertificateIds(ids);
}

void ObjectProperyDialog::getAddedCertificates(CertList& certificates) const
{
    m_protection->getAddedCertificates(certificates);
}

void ObjectProperyDialog::getUserScripts(ObjectFullInfo::UserScripts& scripts) const
{
    scripts.afterOpen = m_scripts[AfterOpen].field->text();
    scripts.beforeClose = m_scripts[BeforeClose].field->text();
}

void ObjectProperyDialog::getObjectInfo(ObjectFullInfo& info) const
{
    getUserScripts(info.scripts);
    info.autoMount = isAutoOpenChecked();
}

bool ObjectProperyDialog::isAutoOpenChecked() const
{
    return m_auto_open->isChecked();
}

void ObjectProperyDialog::slotCheckData()
{
    const QString missing = m_protection->missing();
    if (missing.isEmpty())
        accept();
    else
        showCriticalBox(this, tr("Error"), missing, QMessageBox::Ok);
}
