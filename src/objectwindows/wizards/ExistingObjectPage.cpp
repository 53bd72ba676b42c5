#include "objectwindows/wizards/ExistingObjectPage.h"

#include "client/objects/ObjectManager.h"
#include "gui/messages/RequestError.h"
#include "gui/text/Help.h"
#include "gui/text/Texts.h"
#include "objectwindows/wizards/VolumeFields.h"
#include "picker/dialogs/CertsProtectDialog.h"

#include <QComboBox>
#include <QGridLayout>
#include <QLabel>
#include <QLineEdit>
#include <QPushButton>
#include <QTextEdit>

namespace {

QLineEdit* shown_text()
{
    auto* field = new QLineEdit;
    field->setReadOnly(true);
    return field;
}

}

ExistingObjectPage::ExistingObjectPage(ObjectManager& requests, QWidget* parent)
    : QWizardPage(parent),
      m_requests(requests),
      m_grid(new QGridLayout(this)),
      m_description(new QTextEdit),
      m_size(shown_text()),
      m_algorithm(shown_text()),
      m_protection(shown_text()),
      m_certificates(new QPushButton(QIcon(QStringLiteral(":/images/certs_list.png")), {})),
      m_letter(new QComboBox),
      m_certificate_list(new CertsProtectDialog(this))
{
    m_description->setReadOnly(true);
    m_description->setMaximumHeight(30);
    m_description->setTabChangesFocus(true);
    m_description->setProperty("class", QStringLiteral("read-only QTextEdit")); // for the style sheet
    m_letter->setProperty("class", QStringLiteral("letter-list QComboBox"));
    m_certificates->setEnabled(false);

    connect(m_certificates, &QPushButton::clicked, this, &ExistingObjectPage::slotCertsList);
}

// Adding them from the top down lets the Tab key go the same way.
void ExistingObjectPage::arrange(const std::array<Row, RowCount>& order, const QList<QWidget*>& location)
{
    m_fields = {location, {m_description}, {m_size}, {m_algorithm}, {m_protection, m_certificates}, {m_letter}};
    for (int place = 0; place < RowCount; ++place) {
        const Row row = order[place];
        m_captions[row] = new QLabel;
        m_grid->addWidget(m_captions[row], place, 0, row == Description ? Qt::AlignTop : Qt::Alignment());
        auto* fields = new QHBoxLayout;
        m_grid->addLayout(fields, place, 1, row == Letter ? Qt::AlignLeft : Qt::Alignment());
        for (QWidget* field : qAsConst(m_fields[row]))
            fields->addWidget(field);
    }
}

void ExistingObjectPage::setTexts(const std::array<RowText, RowCount>& texts, const RowText& certificates)
{
    for (int row = 0; row < RowCount; ++row) {
        m_captions[row]->setText(texts[row].caption);
        setHelp(*m_fields[row].front(), texts[row].help);
    }
    m_certificates->setText(certificates.caption);
    setHelp(*m_certificates, certificates.help);
    m_certificate_list->retranslateUi();
}

bool ExistingObjectPage::fillLetters()
{
    return fillDriveLetters(*this, m_requests, *m_letter);
}

char ExistingObjectPage::selectedLetter() const
{
    return selectedDriveLetter(*m_letter);
}

void ExistingObjectPage::showObject(const ObjectFullInfo& info, const QString& protection)
{
    m_description->setPlainText(info.description);
    m_size->setText(sizeToText(info.size));
    m_algorithm->setText(info.algorithm);
    m_protection->setText(protection);
    m_protection->setCursorPosition(0);
    m_certificates->setEnabled(info.protection & ObjectFullInfo::ByCertificates);
}

void ExistingObjectPage::clear()
{
    m_description->clear();
    for (QLineEdit* field : {m_size, m_algorithm, m_protection})
        field->clear();
    m_certificates->setEnabled(false);
}

void ExistingObjectPage::slotCertsList()
{
    QList<ObjectCertInfo> list;
    QString error;
    if (getCertificates(list, error) != Error::Success)
        return showRequestError(this, m_requests.connection(), error);
    m_certificate_list->clear();
    m_certificate_list->setCertList(list);
    m_certificate_list->show();
}
