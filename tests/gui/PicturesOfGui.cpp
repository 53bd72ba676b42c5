#include "gui/files/FileDialog.h"
#include "gui/files/FileEnumInterface.h"
#include "gui/messages/MessageBox.h"
#include "gui/passwords/GetPasswordDlg.h"
#include "gui/passwords/PwdWidget.h"
#include "gui/progress/AddComponentDialog.h"
#include "gui/progress/ProgressPage.h"
#include "gui/random/RandomPage.h"
#include "tests/windows/Pictures.h"

#include <QLineEdit>
#include <QWizard>
#include <gtest/gtest.h>

namespace {

QWidget* in_wizard(QWizardPage* page)
{
    auto* wizard = new QWizard;
    wizard->setWizardStyle(QWizard::ModernStyle);
    wizard->setPixmap(QWizard::WatermarkPixmap, QPixmap(QStringLiteral(":/wizard_logo/disk_logo.png")));
    wizard->setPixmap(QWizard::LogoPixmap, QPixmap(QStringLiteral(":/wizard_logo/logo.png")));
    wizard->addPage(page);
    return wizard;
}

struct Computer final : FileEnumInterface {
    ErrorCode getDiskLetters(std::list<DriveInfo>& drives, std::wstring&) override
    {
        drives = {{L"C:", 0, L"C:\\"}, {L"E:", 1, L"E:\\"}};
        return Error::Success;
    }
    ErrorCode getEntryList(const std::wstring&, std::list<FileSystemEntry>& entries, std::wstring&) override
    {
        entries = {{L"Program Files", false}, {L"Windows", false}, {L"start.bat", true}, {L"stop.vbs", true}, {L"tool.exe", true}};
        return Error::Success;
    }
};

}

TEST(Pictures, PasswordPrompt) { show_in_every_language([] { return new GetPasswordDlg(nullptr); }); }
TEST(Pictures, RandomPage) { show_in_every_language([] { return in_wizard(new RandomPage(256)); }); }

TEST(Pictures, NewPassword)
{
    show_in_every_language([] {
        auto* widget = new PwdWidget;
        widget->setInputEnabled(true);
        for (QLineEdit* field : widget->findChildren<QLineEdit*>())
            field->setText(QStringLiteral("Abcdefgh1"));
        return widget;
    });
}

TEST(Pictures, ProgressPage)
{
    show_in_every_language([] {
        auto* page = new ProgressPage;
        page->setSteps({QStringLiteral("One"), QStringLiteral("Two")});
        page->setProgress(2, 1, 100, 60);
        return in_wizard(page);
    });
}

TEST(Pictures, WaitDialog)
{
    show_in_every_language([] {
        auto* dialog = new AddComponentDialog;
        dialog->setText(QStringLiteral("Opening the container"));
        dialog->setElidedText(QStringLiteral("C:/Users/Somebody/Documents/A folder with a long name/Container.ovk"));
        dialog->setCancelVisible(true);
        return dialog;
    });
}

TEST(Pictures, MessageBox)
{
    show_in_every_language([] {
        showCriticalBox(nullptr, messageBoxTitle(QStringLiteral("Error")),
                        QStringLiteral("The container C:\\Users\\Somebody\\Documents\\A folder with a long name\\"
                                       "Another folder\\Container.ovk cannot be opened.\nError code: 23."),
                        QMessageBox::Yes | QMessageBox::YesToAll | QMessageBox::No | QMessageBox::Cancel);
    });
}

TEST(Pictures, OpenFile)
{
    show_in_every_language([] {
        Computer computer;
        FileDialog::getOpenFileName(&computer, nullptr, QStringLiteral("Executable files (*.exe *.bat *.vbs)"));
    });
}

TEST(Pictures, ChooseFiles)
{
    show_in_every_language([] {
        Computer computer;
        QStringList paths;
        FileDialog::getFilesAndFolders(&computer, nullptr, &paths);
    });
}
