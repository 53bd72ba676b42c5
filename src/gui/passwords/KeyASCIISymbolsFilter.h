// KeyASCIISymbolsFilter.h
// Keeps all but printable ASCII out of a field, and explains that in a tool tip.
#pragma once

#include "common/system/SharedClass.h"

#include <QObject>

class SHARED_CLASS KeyASCIISymbolsFilter final : public QObject {
    Q_OBJECT

public:
    using QObject::QObject;

    void setText(const QString& text) { m_text = text; }
    bool eventFilter(QObject* object, QEvent* event) override;

private:
    QString m_text;
};
