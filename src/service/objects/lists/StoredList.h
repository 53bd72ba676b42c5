// StoredList.h
// The encrypted objects in the service's options file: an array of entries for each manager.
#pragma once

#include "service/objects/CryptoObjectTypes.h"

#include <string>
#include <vector>

class QSettings;

// InputOutput when the file cannot be read: what stands in it must not be replaced then.
ErrorCode load_object_list(const std::wstring& path, const std::wstring& group, std::vector<CryptoObjectSettings>& objects);
// Writes only the entries that are others than in `stored`, what the file has already. Its other groups stay as they are.
ErrorCode save_object_list(const std::wstring& path, const std::wstring& group,
                           const std::vector<CryptoObjectSettings>& objects,
                           const std::vector<CryptoObjectSettings>& stored = {});

// One entry; the caller has chosen its index in the array.
void write_stored_object(const CryptoObjectSettings& object, QSettings& file);
void read_stored_object(CryptoObjectSettings& object, QSettings& file);
