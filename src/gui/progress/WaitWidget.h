// WaitWidget.h
// An animation that says: please wait.
#pragma once

#include "common/system/SharedClass.h"

#include <QLabel>
#include <vector>

class SHARED_CLASS WaitWidget final : public QLabel {
    Q_OBJECT

public:
    explicit WaitWidget(QWidget* parent = nullptr);

    void start();
    void stop();

protected:
    void timerEvent(QTimerEvent* event) override;

private:
    std::vector<QPixmap> m_frames;
    size_t m_next = 0;
    int m_timer = -1;
};
