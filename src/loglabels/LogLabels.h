// LogLabels.h
// What the numbers in log entries mean, in the language of the windows, and the colour of each level.
// For the GUI thread.
#pragma once

#include <QColor>
#include <QString>
#include <array>

class LogLabels {
public:
    static constexpr uint32_t level_count = 8;
    static constexpr uint32_t category_count = 3;
    static constexpr uint32_t module_count = 5;

    static LogLabels& instance();

    // Null texts and an invalid colour for numbers that mean nothing.
    static QString levelName(uint32_t level);
    static QString categoryName(uint32_t category);
    static QString moduleName(uint32_t module);
    QColor levelColor(uint32_t level) const;

    void setLevelColor(uint32_t level, const QColor& color);
    void setDefaultColors();

private:
    LogLabels() { setDefaultColors(); }

    std::array<QColor, level_count> m_colors;
};
