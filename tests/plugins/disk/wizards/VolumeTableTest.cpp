#include "plugins/disk/wizards/CreateDiskWizardParams.h"
#include "tests/windows/WindowUser.h"

#include <QAbstractButton>
#include <QTest>
#include <QWizard>
#include <gtest/gtest.h>

namespace {

VolumeInfo volume(const wchar_t* root, const wchar_t* label, uint64_t size)
{
    VolumeInfo info;
    info.volume_name = std::wstring(L"\\Device\\") + label;
    info.mount_path = root;
    info.volume_label = label;
    info.volume_size = size;
    info.fs_type = 3;
    info.extents = {{0, 1}};
    return info;
}

bool any(const VolumeInfo&)
{
    return true;
}

class ChoiceOfVolumes : public testing::Test {
protected:
    ChoiceOfVolumes()
    {
        m_wizard.setPage(0, m_page);
        m_wizard.setPage(1, new QWizardPage);
        WindowUser::open(m_wizard);
    }
    bool may_go_on() { return m_wizard.button(QWizard::NextButton)->isEnabled(); }
    std::string texts_of(int row)
    {
        QStringList texts;
        for (int column = 0; column < table.model()->columnCount(); ++column)
            texts += table.model()->index(row, column).data().toString();
        return texts.join(QLatin1Char('|')).toStdString();
    }
    void click_row(int row)
    {
        const QPoint place = table.visualRect(table.model()->index(row, 1)).center();
        QTest::mouseClick(table.viewport(), Qt::LeftButton, {}, place);
    }

    WindowUser m_user;
    QWizard m_wizard;
    CreateDiskWizardParams* m_page = new CreateDiskWizardParams;
    VolumeTable& table = m_page->table();
};

}

TEST_F(ChoiceOfVolumes, ShowsWhereEachOneLies)
{
    VolumeInfo mirrored = volume(L"", L"MIRROR", 1536);
    mirrored.dynamic = 1;
    mirrored.fs_type = 0;
    mirrored.extents = {{1, 2}, {3, 4}};
    EXPECT_EQ(m_page->showVolumes({volume(L"D:\\", L"DATA", 3 << 20), mirrored}, any), Error::Success);
    EXPECT_EQ(texts_of(0), "D:\\|DATA|Basic|0|1|NTFS|3,00 Mbytes");
    EXPECT_EQ(texts_of(1), "|MIRROR|Dynamic|1\n3|2\n4|Unknown|1,50 Kbytes");

    const auto is_small = [](const VolumeInfo& info) { return info.volume_size < 4096; };
    EXPECT_EQ(m_page->showVolumes({volume(L"D:\\", L"DATA", 3 << 20), mirrored}, is_small), Error::Success);
    EXPECT_EQ(table.model()->rowCount(), 1);
    EXPECT_EQ(m_page->showVolumes({volume(L"D:\\", L"DATA", 3 << 20)}, is_small), Error::NotFound);
    EXPECT_EQ(m_page->showVolumes({}, any), Error::NotFound);
}

TEST_F(ChoiceOfVolumes, IsNeverMadeByReturnAlone)
{
    m_page->showVolumes({volume(L"D:\\", L"DATA", 1), volume(L"", L"BACKUP", 1)}, any);
    table.setFocus();
    WindowUser::press(Qt::Key_Return);
    EXPECT_EQ(m_wizard.currentId(), 0);
    EXPECT_FALSE(may_go_on());
    EXPECT_TRUE(table.selectedDeviceName().isEmpty());
    EXPECT_EQ(table.selectedLetter(), 0);

    click_row(0);
    EXPECT_TRUE(may_go_on());
    EXPECT_EQ(table.selectedDeviceName(), QStringLiteral("\\Device\\DATA"));
    EXPECT_EQ(table.selectedLetter(), 'D');
    EXPECT_EQ(table.selectedFileSystem(), 3u);
    WindowUser::press(Qt::Key_Down);
    EXPECT_EQ(table.selectedLabel(), QStringLiteral("BACKUP"));
    EXPECT_EQ(table.selectedLetter(), 0) << "it has none";
    WindowUser::press(Qt::Key_Down);
    EXPECT_EQ(table.selectedLabel(), QStringLiteral("BACKUP"));
    WindowUser::press(Qt::Key_Return);
    EXPECT_EQ(m_wizard.currentId(), 1);

    m_wizard.back();
    m_page->showVolumes({volume(L"D:\\", L"DATA", 1)}, any);
    EXPECT_FALSE(may_go_on()) << "the next run begins anew";
    table.setFocus();
    WindowUser::press(Qt::Key_Down);
    EXPECT_TRUE(may_go_on()) << "the only one can be picked without a mouse";
}
