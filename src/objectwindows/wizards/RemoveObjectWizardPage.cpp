#include "objectwindows/wizards/RemoveObjectWizardPage.h"

#include "gui/text/Help.h"
#include "gui/text/PathText.h"

#include <QComboBox>
#include <QGridLayout>
#include <QLabel>
#include <QMouseEvent>
#include <QRadioButton>

RemoveObjectWizardPage::RemoveObjectWizardPage(QWidget* parent)
    : QWizardPage(parent),
      m_algorithm(new QComboBox),
      m_methods{new QRadioButton, new QRadioButton, new QRadioButton},
      m_algorithm_caption(new QLabel),
      m_descriptions{new QLabel, new QLabel, new QLabel},
      m_note(new QLabel),
      m_caption(new QLabel),
      m_location(new QLabel)
{
    setStyleSheet(QStringLiteral(
        "QRadioButton{ padding-top: 0px;} QRadioButton::indicator{ position: relative; left: 5px;}"));
    m_location->setTextFormat(Qt::PlainText);
    m_location->setSizePolicy(QSizePolicy::Ignored, QSizePolicy::Preferred); // the text follows the width

    auto* object = new QHBoxLayout;
    object->addWidget(m_caption);
    object->addWidget(m_location, 1);
    auto* grid = new QGridLayout(this);
    grid->setContentsMargins({});
    grid->setColumnStretch(1, 1);
    grid->addLayout(object, 0, 0, 1, 2);
    for (size_t method = 0; method < m_methods.size(); ++method) {
        const int row = int(method) + 1;
        m_descriptions[method]->setWordWrap(true);
        m_descriptions[method]->installEventFilter(this);
        grid->addWidget(m_methods[method], row, 0, Qt::AlignTop);
        grid->addWidget(m_descriptions[method], row, 1);
        connect(m_methods[method], &QRadioButton::toggled, this, &RemoveObjectWizardPage::SlotSelectAlgorithmDestroy);
    }
    auto* algorithm = new QHBoxLayout;
    algorithm->addWidget(m_algorithm_caption);
    algorithm->addWidget(m_algorithm, 1);
    grid->addLayout(algorithm, 4, 1);
    m_note->setWordWrap(true);
    grid->addWidget(m_note, 5, 0, 1, 2);
    m_methods[RemoveFromList]->setChecked(true);
}

RemoveObjectWizardPage::Method RemoveObjectWizardPage::method() const
{
    for (const Method method : {RemoveFromList, Remove})
        if (m_methods[method]->isChecked())
            return method;
    return RemoveAndDestroy;
}

uint16_t RemoveObjectWizardPage::algorithm() const
{
    return uint16_t(m_algorithm->currentData().toUInt());
}

void RemoveObjectWizardPage::clearAlgorithms()
{
    m_algorithm->clear();
}

void RemoveObjectWizardPage::addAlgorithm(const QString& name, uint16_t id)
{
    m_algorithm->addItem(name, uint(id));
}

void RemoveObjectWizardPage::setMethodTexts(const QString& remove_from_list, const QString& remove, const QString& destroy,
                                            const QString& note)
{
    const QString texts[] = {remove_from_list, remove, destroy};
    for (size_t method = 0; method < m_methods.size(); ++method) {
        m_descriptions[method]->setText(texts[method]);
        m_methods[method]->setWhatsThis(texts[method]);
    }
    m_note->setText(note);
    m_note->setHidden(note.isEmpty());
    m_algorithm_caption->setText(tr("Destroy algorithm:"));
    setHelp(*m_algorithm, tr("Destroy algorithm"));
}

void RemoveObjectWizardPage::setCaption(const QString& caption)
{
    m_caption->setText(caption + QStringLiteral("<b>:</b> "));
}

void RemoveObjectWizardPage::setLocation(const QString& location)
{
    m_path = location;
    setNameToolTip(*m_location, location);
}

void RemoveObjectWizardPage::setStorageAvailable(bool available)
{
    for (const Method method : {Remove, RemoveAndDestroy}) {
        m_methods[method]->setEnabled(available);
        m_descriptions[method]->setEnabled(available);
    }
}

// The text beside a radio button chooses it, as users expect of its own text.
bool RemoveObjectWizardPage::eventFilter(QObject* object, QEvent* event)
{
    if (event->type() == QEvent::MouseButtonRelease && static_cast<QMouseEvent*>(event)->button() == Qt::LeftButton)
        for (size_t method = 0; method < m_methods.size(); ++method)
            if (object == m_descriptions[method])
                m_methods[method]->click();
    return QWizardPage::eventFilter(object, event);
}

void RemoveObjectWizardPage::showEvent(QShowEvent* event)
{
    m_location->setText(elidePathForLabel(*m_location, m_path));
    QWizardPage::showEvent(event);
}

void RemoveObjectWizardPage::SlotSelectAlgorithmDestroy()
{
    const bool destroy = method() == RemoveAndDestroy;
    m_algorithm_caption->setEnabled(destroy);
    m_algorithm->setEnabled(destroy);
}
