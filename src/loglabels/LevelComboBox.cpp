#include "loglabels/LevelComboBox.h"

#include "gui/windows/GroundColour.h"
#include "loglabels/LogLabels.h"

#include <QStylePainter>

void LevelComboBox::fillLevels()
{
    clear();
    for (uint32_t level = 0; level < LogLabels::level_count; ++level) {
        addItem(LogLabels::levelName(level), level);
        set_colour(int(level), LogLabels::instance().levelColor(level));
    }
}

QColor LevelComboBox::colorOf(int level) const
{
    return itemData(level, Qt::BackgroundRole).value<QColor>();
}

void LevelComboBox::setCurrentColor(const QColor& color)
{
    set_colour(currentIndex(), color);
    update();
}

void LevelComboBox::set_colour(int level, const QColor& ground)
{
    setItemData(level, ground, Qt::BackgroundRole);
    setItemData(level, textColourOn(ground), Qt::ForegroundRole);
}

// A style sheet would give it the colour too, but take the look of the other boxes.
void LevelComboBox::paintEvent(QPaintEvent*)
{
    QStylePainter painter(this);
    QStyleOptionComboBox option;
    initStyleOption(&option);
    painter.drawComplexControl(QStyle::CC_ComboBox, option);
    const QRect field = style()->subControlRect(QStyle::CC_ComboBox, &option, QStyle::SC_ComboBoxEditField, this);
    const QColor ground = colorOf(currentIndex());
    painter.fillRect(field, ground);
    for (const auto role : {QPalette::Text, QPalette::ButtonText, QPalette::WindowText})
        option.palette.setColor(QPalette::Active, role, textColourOn(ground));
    painter.drawControl(QStyle::CE_ComboBoxLabel, option);
}
