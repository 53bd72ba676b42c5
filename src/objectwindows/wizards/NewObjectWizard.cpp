#include "objectwindows/wizards/NewObjectWizard.h"

#include "common/settings/ProductInfo.h"
#include "gui/progress/ProgressPage.h"
#include "gui/random/RandomPage.h"
#include "objectwindows/wizards/KeyPage.h"
#include "objectwindows/wizards/NewObjectInfo.h"

#include <QAbstractButton>
#include <QKeyEvent>

namespace {

constexpr uint32_t edition_with_random_data = 10;

}

NewObjectWizard::NewObjectWizard(ObjectManager& manager, const QString& help_topic, const QString& picture, QWidget* parent)
    : TaskWizard(manager, help_topic, picture, parent)
{
}

void NewObjectWizard::setProtectionPages(int protection_id, KeyPage* page, int random_id)
{
    m_protection_page = page;
    setPage(protection_id, page);
    connect(page, &KeyPage::signalHelpRequested, this, &NewObjectWizard::showHelp);
    if (get_product_info().edition != edition_with_random_data)
        return;
    m_random_page = new RandomPage(KeyMaterial::MaxLength);
    setPage(random_id, m_random_page);
    connect(m_random_page, &RandomPage::signalHelpRequested, this, &NewObjectWizard::showHelp);
}

void NewObjectWizard::setProgressPage(int id)
{
    page(pageIds().last())->setCommitPage(true);
    setPage(id, &progressPage());
}

void NewObjectWizard::retranslateSteps(const QString& title)
{
    TaskWizard::retranslateUi();
    int step = 0;
    for (const int id : pageIds())
        page(id)->setTitle(title.arg(++step));
    if (m_random_page)
        m_random_page->retranslate();
}

void NewObjectWizard::setRandomPageText(const QString& sub_title)
{
    if (m_random_page)
        m_random_page->setSubTitle(sub_title);
}

bool NewObjectWizard::collectProtection(NewObjectInfo& info)
{
    const QString fault = m_protection_page->collect(info);
    if (!fault.isEmpty()) {
        showError(fault);
        backToProtection();
        return false;
    }
    if (m_random_page)
        m_random_page->getRandomData(info.random);
    return true;
}

bool NewObjectWizard::create(const Order& order, const QStringList& steps, const QString& notice)
{
    if (!isVisible()) // since the last question: a lost connection closes the windows
        return false;
    QString error;
    const ErrorCode result = startTask(order, error);
    if (result == Error::Success) {
        followTask(steps, notice);
        return true;
    }
    if (!isVisible())
        return false;
    showError(error);
    if (result == Error::AccessDenied) {
        reject();
        emit signalNotPermitted();
    } else if (result != Error::NotFound) {
        restart();
    } else if (!start()) { // with what is there now
        reject();
    }
    return false;
}

bool NewObjectWizard::isCreating() const
{
    return currentPage() == &progressPage() && !button(FinishButton)->isEnabled();
}

void NewObjectWizard::correctAfter(const Failure& failure)
{
    if (!backToCause(failure.code) || (failure.has_begun && !lookAgain()))
        reject();
}

bool NewObjectWizard::backToCause(ErrorCode code)
{
    switch (code) {
    case Error::AccessDenied:
    case Error::OutOfMemory: restart(); break;
    case Error::NothingAvailable: // of the certificates
        m_protection_page->reset();
        backToProtection();
        break;
    default: back();
    }
    return true;
}

void NewObjectWizard::backToProtection()
{
    while (currentPage() != m_protection_page && currentId() > startId()) // -1 after a lost connection
        back();
}

void NewObjectWizard::endRun()
{
    TaskWizard::endRun();
    m_protection_page->reset();
    if (m_random_page)
        m_random_page->renew();
}

void NewObjectWizard::goOn()
{
    button(currentPage()->isCommitPage() ? CommitButton : NextButton)->click();
}

// Other keys end here.
void NewObjectWizard::keyPressEvent(QKeyEvent* event)
{
    if (event->key() == Qt::Key_F1)
        showHelp();
    else if (event->key() == Qt::Key_Return || event->key() == Qt::Key_Enter)
        goOn();
    else if (event->key() == Qt::Key_Escape && closesWithEscape())
        close();
}
