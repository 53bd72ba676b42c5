// LevelComboBox.h
// The levels of the log, each in its colour. The box itself has the colour of the chosen one.
#pragma once

#include "common/system/SharedClass.h"

#include <QComboBox>

class SHARED_CLASS LevelComboBox final : public QComboBox {
    Q_OBJECT

public:
    using QComboBox::QComboBox;

    void fillLevels(); // anew, with the colours that hold now

    QColor colorOf(int level) const;
    void setCurrentColor(const QColor& color);

protected:
    void paintEvent(QPaintEvent* event) override;

private:
    void set_colour(int level, const QColor& ground);
};
