// RandomWidget.h
// Gathers random bytes from mouse moves and key presses. Every byte also holds one from the system's own
// generator, so that a key held down yields nothing that somebody could guess.
#pragma once

#include "common/memory/SecretBytes.h"
#include "common/system/SharedClass.h"
#include "crypto/random/SystemRandomSource.h"

#include <QWidget>

class InputRandomDataWidget;
class QLabel;
class QProgressBar;

class SHARED_CLASS RandomWidget final : public QWidget {
    Q_OBJECT

public:
    explicit RandomWidget(QWidget* parent = nullptr);

    int setDataSize(int size); // starts anew; always 0
    void reset();              // the progress only: the bytes go on being mixed
    void retranslate();

    // Empty when the system's generator failed.
    const SecretBytes& data() const { return m_data; }

signals:
    void signalRandomDataRecieved();

protected:
    void keyPressEvent(QKeyEvent* event) override;
    void showEvent(QShowEvent* event) override;

private slots:
    void slotProgressChanged(int value);
    void slotProcessRandomData(uint32_t value);

private:
    void mixByte(uint8_t value);

    QLabel* m_instruction;
    InputRandomDataWidget* m_area;
    QProgressBar* m_progress;
    SystemRandomSource m_system_source;
    SecretBytes m_data;
    int m_events = 0;
    size_t m_cursor = 0;
};
