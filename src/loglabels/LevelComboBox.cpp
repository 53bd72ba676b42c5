#include "loglabels/LevelComboBox.h"

#include "loglabels/LogLabels.h"

#include <QStylePainter>

void LevelComboBox::fillLevels()
{
    clear();
    for (uint32_t level = 0; level < LogLabels::level_count; ++level) {
        addItem(LogLabels::levelName(level), level);
        setItemData(int(level), LogLabels::instance().levelColor(level), Qt::BackgroundRole);
    }
}

QColor LevelComboBox::colorOf(int level) const
{
    return itemData(level, Qt::BackgroundRole).value<QColor>();
}

void LevelComboBox::setCurrentColor(const QColor& color)
{
    setItemData(currentIndex(), color, Qt::BackgroundRole);
    update();
}

// A style sheet would give it the colour too, but take the look of the other boxes.
void LevelComboBox::paintEvent(QPaintEvent*)
{
    QStylePainter painter(this);
    QStyleOptionComboBox option;
    initStyleOption(&option);
    painter.drawComplexControl(QStyle::CC_ComboBox, option);
    const QRect field = style()->subControlRect(QStyle::CC_ComboBox, &option, QStyle::SC_ComboBoxEditField, this);
    painter.fillRect(field, colorOf(currentIndex()));
    painter.drawControl(QStyle::CE_ComboBoxLabel, option);
}
