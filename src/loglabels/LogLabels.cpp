#include "loglabels/LogLabels.h"

#include <QObject>
#include <iterator>

namespace {

const char* const levels[] = {
    QT_TRANSLATE_NOOP("QObject", "%1 - Fatal"),       QT_TRANSLATE_NOOP("QObject", "%1 - Alert"),
    QT_TRANSLATE_NOOP("QObject", "%1 - Critical"),    QT_TRANSLATE_NOOP("QObject", "%1 - Error"),
    QT_TRANSLATE_NOOP("QObject", "%1 - Warning"),     QT_TRANSLATE_NOOP("QObject", "%1 - Notice"),
    QT_TRANSLATE_NOOP("QObject", "%1 - Information"), QT_TRANSLATE_NOOP("QObject", "%1 - Debug"),
};
const char* const categories[] = {
    QT_TRANSLATE_NOOP("QObject", "System"),
    QT_TRANSLATE_NOOP("QObject", "Administrator"),
    QT_TRANSLATE_NOOP("QObject", "User"),
};
const char* const modules[] = {
    QT_TRANSLATE_NOOP("QObject", "Logging system"), QT_TRANSLATE_NOOP("QObject", "Cryptoobject manager"),
    QT_TRANSLATE_NOOP("QObject", "Control center"), QT_TRANSLATE_NOOP("QObject", "Network system"),
    QT_TRANSLATE_NOOP("QObject", "Crypto Server"),
};
static_assert(std::size(levels) == LogLabels::level_count && std::size(categories) == LogLabels::category_count
              && std::size(modules) == LogLabels::module_count);

template <size_t Count> QString name_of(const char* const (&names)[Count], uint32_t number)
{
    return number < Count ? QObject::tr(names[number]) : QString();
}

constexpr QRgb error_color = qRgb(253, 196, 202);
constexpr QRgb warning_color = qRgb(249, 255, 214);
constexpr QRgb notice_color = qRgb(213, 240, 243);

}

LogLabels& LogLabels::instance()
{
    static LogLabels labels;
    return labels;
}

QString LogLabels::levelName(uint32_t level)
{
    return level < level_count ? name_of(levels, level).arg(level) : QString();
}

QString LogLabels::categoryName(uint32_t category)
{
    return name_of(categories, category);
}

QString LogLabels::moduleName(uint32_t module)
{
    return name_of(modules, module);
}

QColor LogLabels::levelColor(uint32_t level) const
{
    return level < level_count ? m_colors[level] : QColor();
}

void LogLabels::setLevelColor(uint32_t level, const QColor& color)
{
    if (level < level_count)
        m_colors[level] = color;
}

void LogLabels::setDefaultColors()
{
    constexpr uint32_t warning = 4; // everything below it is an error
    for (uint32_t level = 0; level < level_count; ++level)
        m_colors[level] = QColor(level < warning ? error_color : level == warning ? warning_color : notice_color);
}
