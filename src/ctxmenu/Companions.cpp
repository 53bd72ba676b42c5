#include "ctxmenu/Companions.h"

#include "common/paths/Paths.h"
#include "ctxmenu/OwnModule.h"

Companions::Companions()
{
    const std::wstring folder = path_folder_w(own_path());
    if (folder.empty())
        return;
    skiff = folder + L"skiff.exe";
    objshell = folder + L"objshell.exe";
    docsigner = folder + L"docsigner.exe";
    container_plugin = folder + L"plugins\\vsk_container_plugin.dll";
}
