#include "service/users/UserSettingsMigration.h"

#include "common/files/SystemFile.h"
#include "common/paths/Folders.h"
#include "common/paths/Paths.h"
#include "common/settings/ProductInfo.h"
#include "common/users/UserToken.h"

namespace {

constexpr const wchar_t* settings_files[] = {L"navigator.ini", L"config.ini", L"certs_settings.dat",
                                             L"skiff.ini",     L"policy.pol", L"global.ini"};

}

void migrate_user_settings(const UserToken& user)
{
    std::wstring folder;
    if (user_app_data_folder(user.handle(), folder) != 0)
        return;
    std::wstring old_maker = folder;
    append_component(old_maker, L"Korrin");
    const std::wstring old_folder = old_maker + L"\\Quellmark\\";
    if (!path_exists(old_folder))
        return;

    const ProductInfo& product = get_product_info();
    append_component(folder, product.maker_name);
    append_component(folder, product.short_name);
    if (create_directories(folder) != Error::Success)
        return;
    for (const std::wstring name : settings_files) {
        if (CopyFileW((old_folder + name).c_str(), (folder + L'\\' + name).c_str(), FALSE))
            delete_file(old_folder + name);
    }
    if (RemoveDirectoryW(old_folder.c_str()))
        RemoveDirectoryW(old_maker.c_str());
}
