// LegacyObjectList.h
// The object lists that earlier releases kept in each user's own config.ini. They are read at the user's
// next logon and then removed.
#pragma once

#include "service/objects/CryptoObjectTypes.h"

#include <QSettings>
#include <list>
#include <memory>
#include <string>

struct LegacyObjectList {
    std::unique_ptr<QSettings> file; // written back when the list ends
};

void legacy_list_open(LegacyObjectList& list, const std::wstring& path);

// Append to `objects`, each with the owner as its only user.
void legacy_list_for_each_disk(LegacyObjectList& list, const UserIdentity& owner,
                               std::list<CryptoObjectSettings>& objects);
void legacy_list_for_each_container(LegacyObjectList& list, const UserIdentity& owner,
                                    std::list<CryptoObjectSettings>& objects);

void legacy_list_remove_disks(LegacyObjectList& list);
void legacy_list_remove_containers(LegacyObjectList& list);
