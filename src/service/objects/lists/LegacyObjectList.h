// LegacyObjectList.h
// The object lists that earlier releases kept in each user's own config.ini. They are read at the user's
// next logon and then removed. The file is the user's: nothing in it is believed, and no lock on it is waited
// for, since everybody's logon would wait too.
#pragma once

#include "service/objects/CryptoObjectTypes.h"

#include <QByteArray>
#include <list>
#include <string>

struct LegacyObjectList {
    std::wstring path;
    QByteArray content;
};

void legacy_list_open(LegacyObjectList& list, const std::wstring& path);

// Append to `objects`, each with the owner as its only user. Only the first few hundred entries are taken.
void legacy_list_for_each_disk(const LegacyObjectList& list, const UserIdentity& owner,
                               std::list<CryptoObjectSettings>& objects);
void legacy_list_for_each_container(const LegacyObjectList& list, const UserIdentity& owner,
                                    std::list<CryptoObjectSettings>& objects);

// While another program holds the file, the array stays until the next logon.
void legacy_list_remove_disks(LegacyObjectList& list);
void legacy_list_remove_containers(LegacyObjectList& list);
