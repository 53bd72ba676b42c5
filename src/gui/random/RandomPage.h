// RandomPage.h
// The page of a wizard on which users make the random bytes of a new object's key. The wizard goes on only
// when there are some.
#pragma once

#include "common/results/ErrorCode.h"
#include "common/system/SharedClass.h"
#include "gui/windows/StepPage.h"

class KeyMaterial;
class RandomWidget;

class SHARED_CLASS RandomPage final : public StepPage {
    Q_OBJECT

public:
    explicit RandomPage(int byte_count, QWidget* parent = nullptr);

    void reset(); // no progress shown; the bytes stay
    void renew(); // other bytes, so that a key made of these is not found in memory
    void retranslate();

    // NotConnected while there are none, which means that none may be used.
    ErrorCode getRandomData(KeyMaterial& data) const;

    bool isComplete() const override { return m_ready; } // the user has moved the mouse for long enough
    bool validatePage() override;

signals:
    void signalRandomDataRecieved();

protected:
    void showEvent(QShowEvent* event) override;

private:
    const int m_byte_count;
    RandomWidget* m_widget;
    bool m_ready = false;
};
