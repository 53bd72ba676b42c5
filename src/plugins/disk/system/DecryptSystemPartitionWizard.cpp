#include "plugins/disk/system/DecryptSystemPartitionWizard.h"

#include "gui/progress/ProgressPage.h"
#include "gui/system/OwnRights.h"
#include "plugins/disk/requests/DiskPluginManager.h"
#include "plugins/disk/system/WarningPage.h"

namespace DecryptSystemPartitionWizard {

Wizard::Wizard(QWidget* parent)
    : TaskWizard(*DiskPluginManager::instance(), QStringLiteral("system_disk"), QStringLiteral(":/wizard_logo/disk_logo.png"), parent),
      m_first_page(new WarningPage)
{
    setPage(FirstPage, m_first_page);
    setPage(DecryptingPage, &progressPage());
    connect(m_first_page, &WarningPage::signalHelpRequested, this, &Wizard::showHelp);
    connect(this, &QWizard::currentIdChanged, m_first_page, [this](int id) {
        if (id == FirstPage)
            m_first_page->setFocus(); // otherwise "Next" has the keyboard
    });
    connect(this, &QDialog::accepted, this, &Wizard::signalComplete);
    retranslateUi();
}

void Wizard::retranslateUi()
{
    TaskWizard::retranslateUi();
    setWindowTitle(tr("System disk decryption wizard"));
    m_first_page->setTexts(tr("Information about about system partition decryption."),
                           tr("<b>Warning!</b><p>After decryption system partition cryptodisk will be deleted.</p>"),
                           tr("<br><b>To continue system decryption process press 'Next' button!</b>"));
    const QString title = tr("System disk decryption wizard. Step %1.");
    m_first_page->setTitle(title.arg(1));
    progressPage().setTitle(title.arg(2));
    progressPage().setSubTitle(tr("Decrypting system parititon."));
}

bool Wizard::start(uint32_t id)
{
    if (isAtWork())
        return false;
    if (!isAdministrator()) {
        showError(tr("Only administrators can decrypt the system partition. Log on to Windows as an administrator to do so."));
        return false;
    }
    m_id = id;
    endRun();
    restart();
    return true;
}

bool Wizard::validateCurrentPage()
{
    return QWizard::validateCurrentPage() && (currentId() != FirstPage || decrypt());
}

bool Wizard::decrypt()
{
    QString error;
    const ErrorCode result = startTask([this](QString& text) { return requests().removeObject(m_id, text); }, error);
    if (!isVisible()) // a lost connection closes the windows
        return false;
    if (result != Error::Success) {
        showError(error);
        if (result == Error::AccessDenied || result == Error::NotReady)
            reject();
        return false;
    }
    followTask({tr("Prepare to decrypt system disk."), tr("Completing.")});
    return true;
}

QString Wizard::successText() const
{
    return QStringLiteral("<span style='color: red'>%1</span>")
        .arg(tr("<b>Disk decryption procedure has been started.<br>"
                "Transformation state will be shown in the main interface.</b>"));
}

QString Wizard::stateAfter(const Failure&) const
{
    return tr("The disk is still encrypted, and its password is the same.");
}

void Wizard::correctAfter(const Failure& failure)
{
    switch (failure.code) {
    case Error::AccessDenied:
    case Error::OutOfMemory:
    case Error::DriveLetterInUse: return reject();
    default: restart();
    }
}

}
