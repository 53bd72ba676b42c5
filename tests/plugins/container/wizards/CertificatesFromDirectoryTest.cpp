#include "picker/table/CertTable.h"
#include "plugins/container/wizards/ContWizard.h"
#include "tests/plugins/container/wizards/ServiceOfContainers.h"
#include "tests/support/DirectoryServer.h"
#include "tests/windows/WindowUser.h"

#include <QAbstractButton>
#include <QLineEdit>
#include <QTabWidget>
#include <QTest>
#include <QToolButton>

namespace {

constexpr int patience_ms = 60000;

// The user finds a person and takes his certificate.
void choose_petrov(QWidget& picker)
{
    auto* tabs = picker.findChild<QTabWidget*>();
    tabs->setCurrentIndex(tabs->count() - 1);
    WindowUser::click(*tabs->currentWidget()->findChild<QLineEdit*>());
    WindowUser::type(QStringLiteral("petrov@*"));
    WindowUser::click(picker, "Search");
    auto* found = tabs->currentWidget()->findChild<CertTable*>();
    EXPECT_TRUE(QTest::qWaitFor([&] { return found->certs().size() == 1; }, patience_ms));
    found->selectAll();
    for (QToolButton* button : picker.findChildren<QToolButton*>())
        if (button->toolTip() == QLatin1String("Add certificates to selection list"))
            WindowUser::click(*button);
    WindowUser::click(picker, "Ok");
}

}

TEST_F(DirectoryServer, GivesCertificatesThatProtectANewContainer)
{
    ServiceOfContainers service;
    WindowUser user;
    ContWizard wizard(QStringLiteral("ovk"), nullptr);
    wizard.setModal(false); // WindowUser takes modal windows for questions
    service.answer_letters({"E"});
    service.answer_algorithms({{1, L"AES"}});
    ASSERT_TRUE(wizard.start());
    WindowUser::open(wizard);
    WindowUser::type(QStringLiteral("C:\\data\\letters"));
    WindowUser::press(Qt::Key_Return);
    WindowUser::click(wizard, "Certificates protection");
    user.next_window(choose_petrov);
    WindowUser::click(wizard, "Certificates list");

    signal("SIGSTOP"); // nobody asks it again
    service.service.answer(CPMContainerIdReply(77));
    WindowUser::click(wizard, "Create");
    signal("SIGCONT");
    const CertList certificates = service.last<CPMContainerCreateReq>().certificates;
    ASSERT_EQ(certificates.size(), 1u);
    EXPECT_EQ(certificates.front().get_subject_name(), L"Letters");
}
