#include "objectwindows/tiles/ObjectWidget.h"

#include "gui/system/ApplicationProperties.h"
#include "gui/system/WindowsProgram.h"
#include "gui/text/Texts.h"
#include "objectwindows/tiles/ObjectStateTable.h"

#include <QApplication>
#include <QKeyEvent>
#include <QLabel>
#include <QListWidget>
#include <QPainter>
#include <QProcess>
#include <QScopedValueRollback>
#include <QTimer>
#include <QVBoxLayout>

namespace {

constexpr int longest_label = 7; // characters that have room beside the letter

// One key press at a time, over all tiles: what it sets off may show message boxes.
bool handles_key = false;

// Ends in dots where it is too long. The tool tip has the whole text.
class ElidedLabel final : public QLabel {
public:
    ElidedLabel() { setTextFormat(Qt::PlainText); }

    QSize minimumSizeHint() const override { return {0, QLabel::minimumSizeHint().height()}; }

private:
    void paintEvent(QPaintEvent*) override
    {
        QPainter painter(this);
        style()->drawItemText(&painter, contentsRect(), alignment() | Qt::TextSingleLine, palette(), isEnabled(),
                              fontMetrics().elidedText(text(), Qt::ElideRight, contentsRect().width()), foregroundRole());
    }
};

QString in_brackets(const QString& label)
{
    return label.isEmpty() ? QStringLiteral("[ ]") : QStringLiteral("[%1]").arg(label);
}

// Nobody has read it yet when a disk or file is away since the service started.
QString known_size(const ObjectFullInfo& info)
{
    return info.size == 0 && info.state == ObjectFullInfo::Unavailable ? QString() : sizeToText(info.size);
}

uint64_t transformed_percent(const ObjectFullInfo& info)
{
    if (info.size == 0)
        return 0;
    const uint64_t hundredth = std::max<uint64_t>(info.size / 100, 1);
    return std::min<uint64_t>(info.transformed / hundredth, 100);
}

}

struct ObjectWidget::Look {
    const char* ground;
    const char* upper_colour; // of letter, label and size
    const char* lower_colour; // of type and progress
};

const ObjectWidget::Look ObjectWidget::normal_look{":/images/bgr_object.png", "white", "white"};
const ObjectWidget::Look ObjectWidget::hover_look{":/images/bgr_object_hover.png", "white", "black"};
const ObjectWidget::Look ObjectWidget::selected_look{":/images/bgr_object_selected.png", "black", "black"};

ObjectWidget::ObjectWidget(QListWidgetItem* item, QWidget* parent)
    : QFrame(parent),
      m_item(item),
      m_icon(new QLabel),
      m_letter(new QLabel),
      m_label(new ElidedLabel),
      m_size(new QLabel),
      m_type(new ElidedLabel),
      m_progress(new QLabel),
      m_state_icon(new QLabel),
      m_explorer_timer(new QTimer(this))
{
    setAcceptDrops(true);
    setAutoFillBackground(true);
    setFixedSize(173, 104);
    m_icon->setFixedSize(34, 34);
    m_state_icon->setFixedSize(28, 34);
    m_state_icon->setAlignment(Qt::AlignRight | Qt::AlignVCenter);
    for (QLabel* caption : {m_letter, m_progress})
        caption->setSizePolicy(QSizePolicy::Minimum, QSizePolicy::Minimum);
    for (QLabel* caption : {m_label, m_type})
        caption->setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Minimum);
    for (QLabel* caption : {m_type, m_progress})
        caption->setProperty("class", QStringLiteral("obj-type QLabel"));

    auto* name = new QHBoxLayout;
    name->setContentsMargins(0, 0, 0, 0);
    name->setSpacing(4);
    name->addWidget(m_letter);
    name->addWidget(m_label);
    auto* texts = new QVBoxLayout;
    texts->setSpacing(1);
    texts->addLayout(name);
    texts->addWidget(m_size);
    auto* upper = new QHBoxLayout;
    upper->addWidget(m_icon);
    upper->addLayout(texts);
    auto* lower = new QHBoxLayout;
    lower->setContentsMargins(0, 0, 0, 0);
    lower->setSpacing(2);
    lower->addWidget(m_type);
    lower->addWidget(m_progress);
    lower->addWidget(m_state_icon);
    auto* rows = new QVBoxLayout(this);
    rows->addLayout(upper);
    rows->addLayout(lower);
    m_progress->hide();

    m_explorer_timer->setSingleShot(true);
    connect(m_explorer_timer, &QTimer::timeout, this, &ObjectWidget::slotShowExplorer);
    setContextMenuPolicy(Qt::CustomContextMenu);
    connect(this, &QWidget::customContextMenuRequested, this, &ObjectWidget::slotShowContextMenu);
    setState(ObjectFullInfo::Unavailable);
    setLook(normal_look);
}

ObjectWidget::~ObjectWidget()
{
    if (m_context_menu) // it may have been opened here
        m_context_menu->close();
}

void ObjectWidget::setTypeInfo(const QString& type_name, const QPixmap& type_icon, QMenu* context_menu)
{
    m_type_name = type_name;
    m_type_icon = type_icon;
    m_context_menu = context_menu;
    m_type->setText(type_name);
    m_icon->setPixmap(type_icon);
}

void ObjectWidget::setObjectInfo(const ObjectFullInfo& info)
{
    if (info == m_info)
        return;
    const int old_state = m_info.state;
    m_info = info;
    if (m_info.state == ObjectFullInfo::Updating)
        m_info.state = old_state;
    setLetter(info.letter);
    const bool is_long = info.label.size() > longest_label;
    m_label->setText(in_brackets(is_long ? info.label.left(longest_label) + QStringLiteral("...") : info.label));
    updateState();
    setTypeName(m_type_name);
}

void ObjectWidget::setTypeName(const QString& type_name)
{
    m_type_name = type_name;
    m_type->setText(type_name);
    m_size->setText(known_size(m_info));
    updateToolTip();
}

void ObjectWidget::setState(int state)
{
    if (state == ObjectFullInfo::Updating)
        return;
    m_info.state = state;
    m_state_icon->setPixmap(ObjectStateTable::getIcon(state));
    m_progress->setVisible(is_transforming());
    updateToolTip();
}

void ObjectWidget::setLetter(char letter)
{
    m_info.letter = letter;
    m_letter->setText(letter ? QChar::fromLatin1(letter).toUpper() + QLatin1Char(':') : QString());
    m_letter->setVisible(letter != 0);
    updateToolTip();
}

bool ObjectWidget::is_transforming() const
{
    return m_info.state == ObjectFullInfo::Open
        && (m_info.transformType == ObjectFullInfo::Encrypting || m_info.transformType == ObjectFullInfo::Decrypting);
}

void ObjectWidget::updateState()
{
    setState(m_info.state);
    m_progress->setText(QStringLiteral("[%1%]").arg(transformed_percent(m_info)));
}

void ObjectWidget::updateToolTip()
{
    const QString letter = m_info.letter ? QString(QChar::fromLatin1(m_info.letter)) : QString();
    // Labels and paths come from outside: whatever looks like a tag in them is text.
    QString text = tr("<b>Type:</b> %1<br><b>Location:</b> %2<br><b>Letter:</b> %3 %4<br><b>Size:</b> %5<br>"
                      "<b>State:</b> %6<br><b>GUID:</b> %7")
                       .arg(m_type_name.toHtmlEscaped(), m_info.location.toHtmlEscaped(), letter,
                            in_brackets(m_info.label).toHtmlEscaped(), known_size(m_info),
                            ObjectStateTable::getText(m_info.state), QString::fromStdString(m_info.guid.to_string()));
    if (is_transforming())
        text += tr("<br><b>Data encrypted:</b> %1 complete").arg(QStringLiteral("%1%").arg(transformed_percent(m_info)));
    setToolTip(text);

    QStringList name{m_type_name, letter, m_info.label, ObjectStateTable::getText(m_info.state)};
    name.removeAll(QString());
    setAccessibleName(name.join(QStringLiteral(", ")));
}

void ObjectWidget::setSelected(bool selected)
{
    m_selected = selected;
    setLook(selected ? selected_look : normal_look);
}

void ObjectWidget::selectObject()
{
    const QPointer alive = this; // whoever hears of the click may remove the tile
    emit signalClicked(m_info.id);
    if (alive)
        setLook(selected_look);
}

void ObjectWidget::setLook(const Look& look)
{
    if (std::exchange(m_look, &look) == &look)
        return;
    setStyleSheet(QStringLiteral("ObjectWidget { background-image: url(%1); } QLabel { background: none; color: %2; }"
                                 "QLabel.obj-type { color: %3; }")
                      .arg(QLatin1String(look.ground), QLatin1String(look.upper_colour), QLatin1String(look.lower_colour)));
}

void ObjectWidget::showExplorerAfter(int milliseconds)
{
    m_explorer_timer->start(milliseconds);
}

void ObjectWidget::slotShowExplorer()
{
    if (m_info.state == ObjectFullInfo::Open && m_info.letter)
        QProcess::startDetached(windowsProgram(QStringLiteral("explorer.exe")), {QChar::fromLatin1(m_info.letter) + QLatin1Char(':')});
}

void ObjectWidget::slotShowContextMenu(QPoint position)
{
    if (m_context_menu)
        m_context_menu->exec(mapToGlobal(position));
}

void ObjectWidget::enterEvent(QEvent* event)
{
    if (m_selected)
        return;
    setLook(hover_look);
    event->accept();
}

void ObjectWidget::leaveEvent(QEvent* event)
{
    setLook(m_selected ? selected_look : normal_look);
    event->accept();
}

// On a page without anything else for the keyboard, Return and Delete would still reach it.
void ObjectWidget::hideEvent(QHideEvent* event)
{
    QFrame::hideEvent(event);
    if (window()->isVisible() && !event->spontaneous()) // else the window was minimized
        clearFocus();
}

void ObjectWidget::mousePressEvent(QMouseEvent* event)
{
    if (!m_item)
        return;
    const bool is_right = event->button() == Qt::RightButton;
    if (is_right && m_context_menu && m_context_menu->isEnabled())
        m_context_menu->popup(event->globalPos());
    if (QListWidget* view = m_item->listWidget(); view && view->currentItem() != m_item) {
        view->setCurrentItem(m_item); // which clicks the tile in its turn
        return;
    }
    const QPointer alive = this;
    if (!is_right)
        emit signalClicked(m_info.id);
    if (alive)
        setFocus(Qt::OtherFocusReason);
}

void ObjectWidget::mouseDoubleClickEvent(QMouseEvent* event)
{
    if (event->button() == Qt::LeftButton)
        emit signalDoubleClicked(m_info.id);
}

void ObjectWidget::keyPressEvent(QKeyEvent* event)
{
    if (handles_key)
        return QFrame::keyPressEvent(event);
    const QScopedValueRollback handling(handles_key, true);
    switch (event->key()) {
    case Qt::Key_Return:
    case Qt::Key_Enter:
        emit signalDoubleClicked(m_info.id);
        break;
    case Qt::Key_Delete:
        if (m_info.state != ObjectFullInfo::Open)
            emit signalKeyDelete(m_info.id);
        break;
    case Qt::Key_F1: {
        emit signalHelpRequested(applicationSpec() == RemoteService ? QStringLiteral("navigator_serv") : QStringLiteral("navigator"));
        break;
    }
    default:
        QFrame::keyPressEvent(event);
    }
}
