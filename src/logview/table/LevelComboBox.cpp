#include "logview/table/LevelComboBox.h"

#include "logview/LogLabels.h"

LevelComboBox::LevelComboBox(QWidget* parent) : QComboBox(parent)
{
    connect(this, qOverload<int>(&QComboBox::currentIndexChanged), this, &LevelComboBox::slotIndexChanged);
}

void LevelComboBox::fillLevels()
{
    clear();
    for (uint32_t level = 0; level < LogLabels::level_count; ++level) {
        addItem(LogLabels::levelName(level), level);
        setItemData(int(level), LogLabels::instance().levelColor(level), Qt::BackgroundRole);
    }
    slotIndexChanged(currentIndex()); // the first item came before its colour
}

QColor LevelComboBox::colorOf(int level) const
{
    return itemData(level, Qt::BackgroundRole).value<QColor>();
}

void LevelComboBox::setCurrentColor(const QColor& color)
{
    setItemData(currentIndex(), color, Qt::BackgroundRole);
    slotIndexChanged(currentIndex());
}

void LevelComboBox::slotIndexChanged(int index)
{
    if (const QColor color = colorOf(index); color.isValid())
        setStyleSheet(QStringLiteral("QComboBox {background-color: %1;}").arg(color.name()));
}
