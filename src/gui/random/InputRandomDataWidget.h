// InputRandomDataWidget.h
// The area in which users move the mouse at random; it shows the trail.
#pragma once

#include "common/system/SharedClass.h"

#include <QLabel>
#include <QPainterPath>
#include <cstdint>

class SHARED_CLASS InputRandomDataWidget final : public QLabel {
    Q_OBJECT

public:
    explicit InputRandomDataWidget(QWidget* parent = nullptr);

    void markPoint(); // a dot where the trail ends
    void clear();

signals:
    void signalRandomValue(uint32_t value);

protected:
    void mouseMoveEvent(QMouseEvent* event) override;
    void paintEvent(QPaintEvent* event) override;

private:
    QPainterPath m_trail;
};
