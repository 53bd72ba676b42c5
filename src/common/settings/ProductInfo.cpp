#include "common/settings/ProductInfo.h"

namespace {

struct LanguageTexts {
    const wchar_t* legal_name;
    const wchar_t* maker_site;
    const wchar_t* display_name;
    const wchar_t* product_page;
    const wchar_t* support_address;
    const wchar_t* online_page;
};

constexpr LanguageTexts texts_with(const wchar_t* legal_name)
{
    return {legal_name, L"www.morvelin.example", L"Veltrona Pro", L"www.morvelin.example/veltrona-pro",
            L"support@morvelin.example", L"https://online.morvelin.example/"};
}

constexpr LanguageTexts EnglishTexts = texts_with(L"Morvelin Ltd.");
constexpr LanguageTexts GermanTexts = texts_with(L"Morvelin GmbH");
constexpr LanguageTexts RussianTexts = texts_with(L"ООО «Морвелин»");

const LanguageTexts& texts_of(uint32_t language)
{
    switch (language) {
    case German: return GermanTexts;
    case Russian: return RussianTexts;
    default: return EnglishTexts;
    }
}

}

void ProductInfo::set_language(uint32_t new_language)
{
    if (new_language == language)
        return;
    const LanguageTexts& texts = texts_of(new_language);
    legal_name = texts.legal_name;
    maker_site = texts.maker_site;
    display_name = texts.display_name;
    product_page = texts.product_page;
    support_address = texts.support_address;
    online_page = texts.online_page;
    language = new_language;
}

ProductInfo& get_product_info()
{
    static ProductInfo info = [] {
        ProductInfo created;
        created.version = PRODUCT_VERSION;
        created.set_language(English);
        return created;
    }();
    return info;
}

std::optional<int> edition_class(uint32_t edition)
{
    static constexpr int classes[] = {1, 1, 1, 2, 3, 1, 3, 1, 3, 3, 1, 0, 1};
    if (edition < 1 || edition > std::size(classes))
        return std::nullopt;
    return classes[edition - 1];
}
