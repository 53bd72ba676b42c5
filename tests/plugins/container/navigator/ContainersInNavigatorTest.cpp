#include "protocol/messages/ContainerMessages.h"
#include "protocol/messages/ObjectInfoMessages.h"
#include "tests/plugins/ObjectsInNavigator.h"
#include "tests/support/MadeCertificates.h"

#include <QComboBox>
#include <fstream>

namespace {

class ContainersInNavigator : public ObjectsInNavigator {
protected:
    ContainersInNavigator() : ObjectsInNavigator("Cryptocontainer") {}

    const std::filesystem::path m_file = m_folder / L"letters.ovk";
};

// The suite whose pictures are collected.
class Pictures : public ContainersInNavigator {
protected:
    void make();
    void set_script(const std::wstring& script);
    void add();
};

void Pictures::make()
{
    m_user.next_window([&](QWidget& wizard) {
        type(m_file.wstring());
        WindowUser::press(Qt::Key_Return);
        WindowUser::click(wizard, "Password protection");
        type_twice(m_password);
        WindowUser::click(wizard, "Certificates protection"); // the user has only one, which is chosen already
        picture(wizard, "Protection");
        WindowUser::click(wizard, "Create");
        finish(wizard);
    });
    order("Create");
    expect_open();
    picture(m_window, "Open");
}

// What runs after the opening. The window leaves that to other clients of the service.
void Pictures::set_script(const std::wstring& script)
{
    ServiceClient client;
    const auto list = client.ask<CPMCryptoObjectListReply>(CPMContainerListReq());
    client.ask(CPMContainerSetScriptsReq(list.items.at(0).object_id, script, L""));
}

void Pictures::add()
{
    m_user.next_window([&](QWidget& wizard) {
        type(m_file.wstring());
        WindowUser::press(Qt::Key_Tab);
        picture(wizard, "Added");
        WindowUser::click(wizard, "Add");
    });
    type_when_asked(m_new_password);
    order("Add");
    expect_open();
}

}

TEST_F(Pictures, ContainerFromItsMakingToItsRemoval)
{
    const std::wstring opened = m_folder / L"opened.txt";
    PersonalStore store;
    store.add(imported_cert(L"alpha"));
    make();
    std::ofstream(std::filesystem::path(on_drive(L"diary.txt"))) << "nobody else reads this";
    close();
    order("Open"); // with the certificate, which asks nothing
    expect_open();
    EXPECT_TRUE(std::filesystem::exists(on_drive(L"diary.txt")));
    close();

    change_properties("Extra", [&](QWidget& properties) { picture(properties, "PropertiesExtra"); });
    change_password();
    set_script(L"echo $L: is open> " + opened);
    type_when_asked(m_password);
    m_user.answer("Ok");
    order("Open");
    EXPECT_TRUE(m_user.last_message().startsWith(QLatin1String("Open error: wrong password.")));
    type_when_asked(m_new_password);
    order("Open");
    expect_open();
    EXPECT_TRUE(comes_true([&] { return std::filesystem::exists(opened); }));
    close();

    remove_from_list();
    EXPECT_TRUE(std::filesystem::exists(m_file));
    add(); // as if a colleague had sent it
    close();
    destroy();
    EXPECT_FALSE(std::filesystem::exists(m_file));
}

TEST_F(ContainersInNavigator, AreMadeAndOpenedInTheEndWhateverWasWrongAtFirst)
{
    std::ofstream(m_folder.path() / L"taken.ovk") << "somebody's";
    m_user.next_window([&](QWidget& wizard) {
        const auto boxes = wizard.findChildren<QComboBox*>();
        QComboBox& size = **std::ranges::find_if(boxes, &QComboBox::isEditable);
        const auto create_in_vain = [&] {
            m_user.answer("Ok");
            WindowUser::click(wizard, "Create");
            EXPECT_TRUE(comes_true([&] { return WindowUser::find_button(wizard, "Next") != nullptr; }));
            return m_user.last_message().trimmed().toStdString();
        };
        type(m_folder / L"taken.ovk");
        WindowUser::press(Qt::Key_Return);
        WindowUser::click(wizard, "Password protection");
        type_twice(m_password);
        EXPECT_EQ(create_in_vain(), "Create cryptocontainer file error: file with same name already exists.");

        wizard.findChildren<QLineEdit*>().first()->selectAll();
        type(m_file.wstring());
        WindowUser::click(wizard, "Gb");
        size.setEditText(QStringLiteral("999999"));
        WindowUser::click(wizard, "Next");
        EXPECT_EQ(create_in_vain(), "Create cryptocontainer error: not enough space on disk.");

        WindowUser::click(wizard, "Mb");
        size.setEditText(QStringLiteral("2"));
        WindowUser::click(wizard, "Next");
        WindowUser::click(wizard, "Create"); // the protection has stayed
        finish(wizard);
    });
    order("Create");
    expect_open();
    const std::wstring drive = on_drive(L"").substr(0, 2);
    close();
    ASSERT_TRUE(DefineDosDeviceW(0, drive.c_str(), m_folder.path().c_str())); // somebody else takes the letter
    type_when_asked(m_password);
    order("Open");
    expect_open();
    EXPECT_NE(on_drive(L"").substr(0, 2), drive);
    close();
    DefineDosDeviceW(DDD_REMOVE_DEFINITION, drive.c_str(), nullptr);
}

TEST_F(ContainersInNavigator, WaitForAServiceThatStops)
{
    for (const bool while_creating : {false, true}) {
        SCOPED_TRACE(while_creating);
        m_user.next_window([&](QWidget& wizard) {
            type(m_file.wstring());
            WindowUser::press(Qt::Key_Return);
            WindowUser::click(wizard, "Password protection");
            type_twice(m_password);
            if (while_creating)
                WindowUser::click(wizard, "Create");
            m_user.answer("Ok");
            EXPECT_TRUE(m_service.stop());
            EXPECT_TRUE(comes_true([&] { return !wizard.isVisible(); }));
        });
        order("Create");
        EXPECT_TRUE(m_user.last_message().startsWith(QLatin1String("Disconnect from service.")));
        EXPECT_TRUE(m_service.start());
        ASSERT_TRUE(comes_true([&] { return can("Create"); }));
    }
    EXPECT_FALSE(std::filesystem::exists(m_file)) << "half a container";
}
