#include "objectwindows/tiles/ObjectWidget.h"
#include "picker/table/CertTable.h"
#include "tests/plugins/container/plugin/ContainersInWindow.h"
#include "tests/support/DirectoryServer.h"
#include "tests/support/MadeCertificates.h"

#include <QAbstractButton>
#include <QAction>
#include <QLineEdit>
#include <QTabWidget>
#include <QTest>
#include <QToolButton>

namespace {

// The user finds a person and takes his certificate.
void choose_petrov(QWidget& picker)
{
    auto* tabs = picker.findChild<QTabWidget*>();
    tabs->setCurrentIndex(tabs->count() - 1);
    WindowUser::click(*tabs->currentWidget()->findChild<QLineEdit*>());
    WindowUser::type(QStringLiteral("petrov@*"));
    WindowUser::click(picker, "Search");
    auto* found = tabs->currentWidget()->findChild<CertTable*>();
    EXPECT_TRUE(QTest::qWaitFor([&] { return found->certs().size() == 1; }, 60000));
    found->selectAll();
    for (QToolButton* button : picker.findChildren<QToolButton*>())
        if (button->toolTip() == QLatin1String("Add certificates to selection list"))
            WindowUser::click(*button);
    WindowUser::click(picker, "Ok");
}

struct Directory final : DirectoryServer {
    using DirectoryServer::SetUp;
    using DirectoryServer::signal;
    void TestBody() override {}
};

class DirectoryServerAndContainers : public ContainersInWindow {
protected:
    Directory directory;
    PersonalStore petrov;
};

}

TEST_F(DirectoryServerAndContainers, MakeContainersForPeopleWhoWereFoundThere)
{
    directory.SetUp();
    if (IsSkipped())
        return;
    user.next_window([&](QWidget& wizard) {
        WindowUser::type(path_of(QStringLiteral("letters")));
        WindowUser::press(Qt::Key_Return);
        WindowUser::click(wizard, "Certificates protection");
        user.next_window(choose_petrov);
        WindowUser::click(wizard, "Certificates list");
        directory.signal("SIGSTOP"); // nobody asks it again
        WindowUser::click(wizard, "Create");
        const auto is_done = [&] {
            const QAbstractButton* done = WindowUser::find_button(wizard, "Done");
            return done && done->isEnabled();
        };
        EXPECT_TRUE(QTest::qWaitFor(is_done, patience));
        directory.signal("SIGCONT");
        petrov.add(imported_cert(L"alpha")); // his private key, on his computer
        WindowUser::click(wizard, "Done");
    });
    plugin.actionCreate()->trigger();
    ASSERT_EQ(window.tiles->count(), 1);
    const uint32_t id = static_cast<ObjectWidget*>(window.tiles->itemWidget(window.tiles->item(0)))->objectInfo().id;
    EXPECT_TRUE(becomes(id, ObjectFullInfo::Open));
}
