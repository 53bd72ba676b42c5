#include "gui/messages/MessageBox.h"
#include "objectwindows/properties/ChangeProtectionDialog.h"
#include "plugins/disk/system/DecryptSystemPartitionWizard.h"
#include "plugins/disk/system/EncryptSystemPartitionWizard.h"
#include "tests/plugins/disk/wizards/ServiceOfDisks.h"
#include "tests/windows/Pictures.h"

#include <QAbstractButton>
#include <QLineEdit>
#include <QTest>

namespace {

ServiceOfDisks& service()
{
    static ServiceOfDisks service;
    return service;
}

void fill(const QWidget& window)
{
    for (QLineEdit* field : window.findChildren<QLineEdit*>())
        if (field->echoMode() == QLineEdit::Password)
            field->setText(QStringLiteral("Correct7Horse"));
}

// On the page that so many clicks on "Next" lead to.
EncryptSystemPartitionWizard::Wizard* started(int page)
{
    VolumeInfo volume = ServiceOfDisks::partition(L"WINDOWS");
    volume.mount_path = L"C:\\";
    volume.system_flags = VolumeInfo::HoldsWindows;
    auto* wizard = new EncryptSystemPartitionWizard::Wizard;
    wizard->setModal(false); // a question is what shall be shown then
    wizard->show();
    service().service.answer(CPMSuccessReply());
    service().answer_volumes({volume});
    const size_t asked = service().service.count(MessageType::TaskReq);
    EXPECT_TRUE(wizard->start());
    EXPECT_TRUE(QTest::qWaitFor([&] { return service().service.count(MessageType::TaskReq) > asked; }));
    QCoreApplication::processEvents();
    for (int i = 0; i < page; ++i) {
        wizard->next();
        fill(*wizard->currentPage());
    }
    return wizard;
}

}

TEST(Pictures, SystemEncryptionWarning) { show_in_every_language([] { return started(0); }); }
TEST(Pictures, SystemEncryptionLabel) { show_in_every_language([] { return started(1); }); }
TEST(Pictures, SystemEncryptionPassword) { show_in_every_language([] { return started(2); }); }
TEST(Pictures, SystemEncryptionSummary) { show_in_every_language([] { return started(3); }); }
TEST(Pictures, SystemEncryptionQuestion)
{
    show_in_every_language([] {
        const std::unique_ptr<QWidget> wizard(started(3));
        static_cast<QWizard&>(*wizard).button(QWizard::CommitButton)->click();
    });
}
TEST(Pictures, SystemRestart)
{
    show_in_every_language([] { EncryptSystemPartitionWizard::Wizard(nullptr, [] {}).accept(); });
}
TEST(Pictures, SystemDecryption) { show_in_every_language([] { return new DecryptSystemPartitionWizard::Wizard; }); }
TEST(Pictures, SystemPassword)
{
    show_in_every_language([] {
        auto* dialog = new ChangeProtectionDialog;
        dialog->showOldPasswordField();
        dialog->setAsciiOnly();
        fill(*dialog);
        return dialog;
    });
}
