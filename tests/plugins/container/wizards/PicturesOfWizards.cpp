#include "plugins/container/wizards/AddContainerWizard.h"
#include "plugins/container/wizards/ContWizard.h"
#include "plugins/container/wizards/ContWizardParamsPage.h"
#include "plugins/container/wizards/InputPathDialog.h"
#include "plugins/container/wizards/RemoveContainerWizard.h"
#include "tests/plugins/container/wizards/ServiceOfContainers.h"
#include "tests/windows/Pictures.h"

#include <QLineEdit>

namespace {

ServiceOfContainers& service()
{
    static ServiceOfContainers service;
    return service;
}

ContWizard* new_wizard()
{
    auto* wizard = new ContWizard(nullptr);
    service().answer_letters({"E", "F"});
    service().answer_algorithms({{1, L"AES 256"}});
    wizard->start();
    wizard->findChild<ContWizardParamsPage*>()->findChild<QLineEdit*>()->setText(QStringLiteral("C:\\data\\letters.ovk"));
    return wizard;
}

}

TEST(Pictures, NewContainerFile)
{
    show_in_every_language([] { return new_wizard(); });
}

TEST(Pictures, NewContainerProtection)
{
    show_in_every_language([] {
        auto* wizard = new_wizard();
        wizard->show();
        wizard->next();
        return wizard;
    });
}

TEST(Pictures, AddContainer)
{
    show_in_every_language([] {
        auto* wizard = new AddContainerWizard(nullptr);
        service().answer_letters({"E", "F"});
        wizard->prepare();
        return wizard;
    });
}

TEST(Pictures, MovedContainer)
{
    show_in_every_language([] { return new InputPathDialog(QStringLiteral("C:\\data\\letters.ovk"), nullptr); });
}

TEST(Pictures, RemoveContainer)
{
    show_in_every_language([] {
        auto* wizard = new RemoveContainerWizard(nullptr);
        service().answer_algorithms({{1, L"DoD 5220.22-M"}});
        wizard->setObject(1, ObjectFullInfo::Closed, QStringLiteral("C:\\data\\letters.ovk"), 31);
        return wizard;
    });
}
