#include "plugins/disk/system/ProtectPage.h"

#include "common/settings/ProductInfo.h"
#include "gui/passwords/PwdWidget.h"
#include "gui/text/Help.h"
#include "objectwindows/wizards/NewObjectInfo.h"

#include <QComboBox>
#include <QLabel>
#include <QVBoxLayout>

namespace EncryptSystemPartitionWizard {

namespace {

enum Algorithm { Gost = 1, Aes = 2, Blowfish = 3 };
constexpr uint32_t edition_with_gost = 5;

}

ProtectPage::ProtectPage(QWidget* parent)
    : KeyPage(parent), m_algorithm_caption(new QLabel), m_algorithm(new QComboBox), m_password(new PwdWidget)
{
    m_algorithm->setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Fixed);
    m_algorithm->setSizeAdjustPolicy(QComboBox::AdjustToMinimumContentsLengthWithIcon);
    m_password->layout()->setContentsMargins(0, 6, 0, 0);
    m_password->setInputEnabled(true);
    m_password->setAsciiOnly(true);
    setFocusProxy(m_password);

    auto* algorithm_row = new QHBoxLayout;
    algorithm_row->addWidget(m_algorithm_caption);
    algorithm_row->addWidget(m_algorithm);
    auto* rows = new QVBoxLayout(this);
    rows->setSpacing(2);
    rows->addLayout(algorithm_row);
    rows->addWidget(m_password);
    rows->addStretch();

    connect(m_password, &PwdWidget::signalCheckPassword, this, &QWizardPage::completeChanged);
    connect(m_password, &PwdWidget::signalReturnPressed, this, &ProtectPage::goOn);
    retranslate();
}

void ProtectPage::retranslate()
{
    setSubTitle(tr("Set password."));
    m_algorithm_caption->setText(tr("Protection algorithm:"));
    setHelp(*m_algorithm, tr("Choose protection algorithm"));
    m_password->retranslate();
}

void ProtectPage::fillAlgorithms()
{
    m_algorithm->clear();
    m_algorithm->addItem(QStringLiteral("Blowfish"), Blowfish);
    m_algorithm->addItem(QStringLiteral("AES_256"), Aes);
    if (get_product_info().edition == edition_with_gost)
        m_algorithm->addItem(tr("GOST 28147-89"), Gost);
}

void ProtectPage::reset()
{
    m_password->clear();
}

QString ProtectPage::collect(NewObjectInfo& info) const
{
    wipeString(info.password);
    if (m_password->getPassword(info.password) != 0) {
        m_password->correct();
        return tr("Passwords are not matched");
    }
    info.algorithm = m_algorithm->currentData().toInt();
    info.algorithmName = m_algorithm->currentText();
    return info.algorithm == 0 ? tr("Error get encrypt algorithm") : QString();
}

bool ProtectPage::isComplete() const
{
    return m_password->isGood();
}

void ProtectPage::showEvent(QShowEvent* event)
{
    m_password->refreshColours();
    KeyPage::showEvent(event);
}

}
