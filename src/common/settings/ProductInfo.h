// ProductInfo.h
// The texts that name the product and its maker, its version and its edition.
// Folder names of stored data are made from them.
#pragma once

#include <cstdint>
#include <optional>
#include <string>

// Qt's language codes (QLocale::Language); any other value means English.
enum Language : uint32_t { English = 31, German = 42, Russian = 96 };

struct ProductInfo {
    uint32_t language = 0;
    std::wstring legal_name;
    std::wstring maker_name = L"Morvelin";
    std::wstring maker_site;
    std::wstring short_name = L"Veltrona";
    uint32_t edition = 6;
    std::wstring version;
    std::wstring display_name = L"Veltrona Pro";
    std::wstring product_name = L"Veltrona Pro";
    std::wstring product_page;
    std::wstring support_address;
    std::wstring online_page;
    std::wstring product_id = L"VeltronaPro";
    uint32_t product_number = 0;

    // Not synchronised: for a GUI program's main thread. The service stays English.
    void set_language(uint32_t new_language);
};

// The record of this process.
ProductInfo& get_product_info();

// Class 3 has device control and central management. No class outside the codes 1 to 13.
inline constexpr int DeviceControlClass = 3;
std::optional<int> edition_class(uint32_t edition);
