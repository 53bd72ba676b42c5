#include "standins/settings_page/SettingsPageStandIn.h"

#include "common/settings/ProductInfo.h"

#include <QApplication>
#include <QVBoxLayout>
#include <windows.h>

namespace {

unsigned order_in_file_name()
{
    HMODULE library = nullptr;
    GetModuleHandleExW(GET_MODULE_HANDLE_EX_FLAG_FROM_ADDRESS | GET_MODULE_HANDLE_EX_FLAG_UNCHANGED_REFCOUNT,
                       reinterpret_cast<const wchar_t*>(&order_in_file_name), &library);
    wchar_t path[MAX_PATH] = L"";
    GetModuleFileNameW(library, path, MAX_PATH);
    const unsigned order = QString::fromWCharArray(path).section(QLatin1Char('_'), -1).section(QLatin1Char('.'), 0, 0).toUInt();
    return order ? order : 400;
}

}

SettingsPageStandIn::SettingsPageStandIn() : SettingsPluginInterface("settings_page", order_in_file_name(), "wiper") {}

void SettingsPageStandIn::record(const char* call)
{
    const QStringList calls = qApp->property("SettingsPageCalls").toStringList();
    qApp->setProperty("SettingsPageCalls", calls + QStringList(QStringLiteral("%1 %2").arg(order).arg(QLatin1String(call))));
}

void SettingsPageStandIn::createPage(QVBoxLayout* layout)
{
    m_text = new QLineEdit;
    layout->addWidget(m_text);
}

void SettingsPageStandIn::showTexts()
{
    setTexts(QStringLiteral("Page %1").arg(order),
             QString::fromStdWString(get_product_info().legal_name) + QStringLiteral(": ") + QObject::tr("Password incorrect"), {});
}

int SettingsPageStandIn::loadSettings()
{
    record("loads");
    m_text->setText(m_stored);
    return 0;
}

int SettingsPageStandIn::applySettings()
{
    if (m_text->text() == QStringLiteral("refused")) {
        record("refuses");
        return 5;
    }
    record("applies");
    m_stored = m_text->text();
    return 0;
}
