#include "mainwindow/pages/StatusLabel.h"

#include "gui/windows/SharpScreens.h"

#include <QHBoxLayout>
#include <QLabel>
#include <iterator>

namespace {

constexpr int longest_name = 15; // characters

struct StateView {
    const char* tool_tip;
    const char* picture;
};

const StateView views[] = {
    {QT_TRANSLATE_NOOP("StatusLabel", "<p>Disconnected from: <b>%2</b></p>"), ":/images/disconnected.png"},
    {QT_TRANSLATE_NOOP("StatusLabel", "<p>Connecting to: <b>%2</b></p>"), ":/images/connecting.png"},
    {QT_TRANSLATE_NOOP("StatusLabel", "<p>Connected to: <b>%2</b></p>"), ":/images/connected.png"},
};

}

StatusLabel::StatusLabel(QWidget* parent) : QFrame(parent), m_icon(new QLabel), m_text(new QLabel)
{
    m_text->setAlignment(Qt::AlignRight | Qt::AlignVCenter);
    auto* row = new QHBoxLayout(this);
    row->setContentsMargins(0, 0, 0, 2);
    row->addWidget(m_icon);
    row->addWidget(m_text);
    retranslateUi();
}

void StatusLabel::setStatus(const QString& server_name, int server_kind, const int& state)
{
    if (state == m_state && server_name == m_server_name && server_kind == m_server_kind)
        return;
    m_state = state;
    m_server_name = server_name;
    m_server_kind = server_kind;
    retranslateUi();
}

void StatusLabel::retranslateUi()
{
    if (m_state < Disconnected || m_state > Connected) {
        m_icon->clear();
        m_text->clear();
        m_text->setToolTip(QString());
        return;
    }
    const bool is_long = m_server_name.size() > longest_name;
    const QString name = is_long ? m_server_name.left(longest_name - 3) + QStringLiteral("...") : m_server_name;
    const QString kind = m_server_kind == ControlCenter ? tr("Control Center") : tr("Darudorizavu");
    m_text->setText(tr("<p>%1: <b>%2</b></p>").arg(kind, name.toHtmlEscaped()));
    const StateView& view = views[m_state];
    m_text->setToolTip(tr(view.tool_tip).arg(m_server_name.toHtmlEscaped()));
    m_icon->setPixmap(sharpPicture(QLatin1String(view.picture)));
}
