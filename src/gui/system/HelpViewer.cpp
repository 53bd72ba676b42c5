#include "gui/system/HelpViewer.h"

#include "common/settings/ProductInfo.h"
#include "common/settings/TranslationFiles.h"
#include "gui/system/ApplicationProperties.h"
#include "gui/system/WindowsProgram.h"

void HelpViewer::show(const QString& topic)
{
    if (m_viewer.state() != QProcess::NotRunning)
        return;
    const uint32_t language = interfaceLanguage();
    const QString page = QStringLiteral("%1/doc/%2-User-Manual-%3.chm::/%4.html")
                             .arg(QCoreApplication::applicationDirPath(),
                                  QString::fromStdWString(get_product_info().short_name),
                                  QLatin1String(language_suffix(language)), topic);
    m_viewer.start(windowsProgram(QStringLiteral("hh.exe")), {page});
}
