#include "plugins/container/wizards/ContWizardParamsPage.h"

#include "gui/files/ChooseFile.h"
#include "gui/messages/MessageBox.h"
#include "gui/system/ApplicationProperties.h"
#include "gui/text/Help.h"
#include "gui/text/PathText.h"
#include "objectwindows/wizards/VolumeFields.h"
#include "plugins/container/requests/ContainerPluginManager.h"
#include "plugins/container/wizards/ContainerFileDialogs.h"

#include <QCheckBox>
#include <QComboBox>
#include <QDir>
#include <QFileInfo>
#include <QGridLayout>
#include <QLabel>
#include <QLineEdit>
#include <QRadioButton>
#include <QRegularExpressionValidator>
#include <QTextEdit>
#include <QToolButton>

namespace {

constexpr int max_path_length = 260;

}

ContWizardParamsPage::ContWizardParamsPage(QWidget* parent)
    : QWizardPage(parent),
      m_file_caption(new QLabel),
      m_file(new QLineEdit),
      m_browse(new QToolButton),
      m_description_caption(new QLabel),
      m_description(new QTextEdit),
      m_label_caption(new QLabel),
      m_label(new QLineEdit),
      m_size_caption(new QLabel),
      m_size(new QComboBox),
      m_megabytes(new QRadioButton),
      m_gigabytes(new QRadioButton),
      m_letter_caption(new QLabel),
      m_letter(new QComboBox),
      m_letter_hint(new QLabel),
      m_auto_open(new QCheckBox)
{
    m_file->setMaxLength(max_path_length);
    m_browse->setText(QStringLiteral("..."));
    m_browse->setProperty("class", QStringLiteral("flat QToolButton")); // for the style sheet
    m_description->setMaximumHeight(40);
    m_description->setTabChangesFocus(true);
    m_label->setMaxLength(max_label_length);
    m_size->setEditable(true);
    m_size->setFixedWidth(62);
    m_size->addItems({QStringLiteral("2"), QStringLiteral("3"), QStringLiteral("5"), QStringLiteral("10"), QStringLiteral("25"),
                      QStringLiteral("50"), QStringLiteral("100")});
    m_size->lineEdit()->setMaxLength(6);
    m_size->setValidator(new QRegularExpressionValidator(QRegularExpression(QStringLiteral("[0-9]*")), m_size));
    m_letter->setProperty("class", QStringLiteral("letter-list QComboBox"));
    m_auto_open->setChecked(true);

    auto* file = new QHBoxLayout;
    file->addWidget(m_file);
    file->addWidget(m_browse);
    auto* size = new QHBoxLayout;
    size->addWidget(m_size);
    size->addWidget(m_megabytes);
    size->addWidget(m_gigabytes);
    size->addStretch();
    auto* grid = new QGridLayout(this);
    grid->setContentsMargins(4, 2, 4, 2);
    grid->setSpacing(2);
    grid->addWidget(m_file_caption, 0, 0);
    grid->addLayout(file, 0, 1);
    grid->addWidget(m_description_caption, 1, 0, Qt::AlignTop);
    grid->addWidget(m_description, 1, 1);
    grid->addWidget(m_label_caption, 2, 0);
    grid->addWidget(m_label, 2, 1);
    grid->addWidget(m_size_caption, 3, 0);
    grid->addLayout(size, 3, 1);
    grid->addWidget(m_letter_caption, 4, 0);
    grid->addWidget(m_letter, 4, 1);
    grid->addWidget(m_letter_hint, 5, 0, 1, 2);
    grid->addWidget(m_auto_open, 6, 0, 1, 2);
    m_auto_open->setVisible(applicationSpec() == OwnComputer);
    grid->setRowStretch(7, 1);

    connect(m_browse, &QToolButton::clicked, this, &ContWizardParamsPage::setContName);
    connect(m_file, &QLineEdit::textChanged, m_file, &QWidget::setToolTip);
    connect(m_file, &QLineEdit::textChanged, this, &QWizardPage::completeChanged);
    connect(m_size, &QComboBox::editTextChanged, this, &QWizardPage::completeChanged);
    connect(m_description, &QTextEdit::textChanged, this, &ContWizardParamsPage::SlotCheckMaxLenght);
    resetPage();
    retranslateUi();
}

void ContWizardParamsPage::retranslateUi()
{
    setTitle(tr("Cryptocontainer wizard. Step 1."));
    setSubTitle(tr("Enter cryptoconainer name, path, size and disk letter."));
    m_file_caption->setText(tr("File name:"));
    setHelp(*m_file, tr("Set cryptocontainer name and location"));
    setHelp(*m_browse, tr("Set cryptocontainer name and location"));
    m_description_caption->setText(tr("Description:"));
    setHelp(*m_description, tr("Cryptocontainer description (%1 characters maximum)").arg(max_description_length));
    m_label_caption->setText(tr("Disk label:"));
    setHelp(*m_label, tr("Disk label"));
    m_size_caption->setText(tr("Size:"));
    setHelp(*m_size, tr("Cryptocontainer size"));
    m_megabytes->setText(tr("Mb"));
    setHelp(*m_megabytes, tr("Set cryptocontainer size to megabytes"));
    m_gigabytes->setText(tr("Gb"));
    setHelp(*m_gigabytes, tr("Set cryptocontainer size to gigabytes"));
    m_letter_caption->setText(tr("Disk letter:"));
    setHelp(*m_letter, tr("Choose system disk letter"));
    m_letter_hint->setText(tr("Cryptocontainer will be shown under this letter in system"));
    m_auto_open->setText(tr("Autoopen cryptocontainer after reboot"));
}

void ContWizardParamsPage::resetPage()
{
    m_file->clear();
    m_description->clear();
    m_size->setEditText(QStringLiteral("10"));
    m_megabytes->setChecked(true);
    m_label->clear();
}

bool ContWizardParamsPage::fillLetters()
{
    return fillDriveLetters(*this, *ContainerPluginManager::instance(), *m_letter);
}

void ContWizardParamsPage::initializePage()
{
    m_file->setFocus(Qt::OtherFocusReason);
    m_file->selectAll(); // another name takes its place
}

void ContWizardParamsPage::focusSize()
{
    m_size->setFocus(Qt::OtherFocusReason);
    m_size->lineEdit()->selectAll();
}

QString ContWizardParamsPage::getLabel() const
{
    return m_label->text();
}

QString ContWizardParamsPage::getDescription() const
{
    return m_description->toPlainText();
}

uint64_t ContWizardParamsPage::getSize() const
{
    return uint64_t(m_size->currentText().toUInt()) << (m_gigabytes->isChecked() ? 30 : 20);
}

char ContWizardParamsPage::getLetter() const
{
    return selectedDriveLetter(*m_letter);
}

bool ContWizardParamsPage::isAutoOpen() const
{
    return m_auto_open->isChecked();
}

bool ContWizardParamsPage::isComplete() const
{
    return !m_file->text().isEmpty() && !m_size->currentText().isEmpty();
}

bool ContWizardParamsPage::validatePage()
{
    QString path = m_file->text();
    const QString fault = completePath(path);
    if (!fault.isEmpty()) {
        showCriticalBox(this, messageBoxTitle(tr("Error")), fault, QMessageBox::Ok);
        return false;
    }
    if (!checkDiskLabel(*this, *m_label))
        return false;
    m_file_path = path;
    return true;
}

QString ContWizardParamsPage::completePath(QString& path) const
{
    if (path.isEmpty())
        return tr("File path is empty.");
    if (QFileInfo(path).fileName().isEmpty())
        return tr("This is only a folder. Enter the name of the new file too.");
    if (QFileInfo(path).suffix() != containerExtension())
        path += QLatin1Char('.') + containerExtension();
    if (!isAbsolutePath(path)) {
        const QString documents = applicationSpec() == OwnComputer ? documentsFolder() : QString();
        if (documents.isEmpty())
            return tr("Path to cryptocontainer file is not absolute.");
        path = QDir::cleanPath(documents + QLatin1Char('/') + path);
    }
    toBackslashPath(path);
    return {};
}

void ContWizardParamsPage::setContName()
{
    const QString path = chooseNewContainerFile(this);
    if (path.isEmpty())
        return m_browse->setFocus(Qt::OtherFocusReason);
    m_file->setText(path);
    m_file->setCursorPosition(0);
    m_description->setFocus(Qt::OtherFocusReason);
    if (m_label->text().isEmpty())
        m_label->setText(toDiskLabel(QFileInfo(path).baseName()));
}

void ContWizardParamsPage::SlotCheckMaxLenght()
{
    if (getDescription().size() > max_description_length)
        cutDescription(*m_description);
}
