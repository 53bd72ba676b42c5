#include "objshell/opening/AutoMountDialog.h"

#include "common/settings/ProductInfo.h"
#include "gui/items/CellButtons.h"
#include "gui/text/Help.h"
#include "gui/text/Texts.h"

#include <QCloseEvent>
#include <QFileInfo>
#include <QHeaderView>
#include <QKeyEvent>
#include <QMenu>
#include <QPushButton>
#include <QStandardItemModel>
#include <QTableView>
#include <QVBoxLayout>

#include <algorithm>

namespace {

enum Column { Location, Letter, State, Actions, ColumnCount };

constexpr struct {
    const char* text;
    const char* help;
    int width; // 0 for the rest of the table
} columns[ColumnCount] = {
    {QT_TRANSLATE_NOOP("AutoMountDialog", "Location"), QT_TRANSLATE_NOOP("AutoMountDialog", "Cryptoobject location"), 0},
    {QT_TRANSLATE_NOOP("AutoMountDialog", "Letter"), QT_TRANSLATE_NOOP("AutoMountDialog", "System disk letter"), 100},
    {QT_TRANSLATE_NOOP("AutoMountDialog", "State"), QT_TRANSLATE_NOOP("AutoMountDialog", "Operation open state"), 170},
    {QT_TRANSLATE_NOOP("AutoMountDialog", "Actions"), QT_TRANSLATE_NOOP("AutoMountDialog", "Cryptoobjects actions"), 64},
};

// In the order of AutoMountDialog::ObjectState.
constexpr struct {
    const char* text;
    const char* icon;
} states[] = {
    {QT_TRANSLATE_NOOP("AutoMountDialog", "Closed"), ":/images/object_closed.png"},
    {QT_TRANSLATE_NOOP("AutoMountDialog", "Opening..."), ":/images/object_opening.png"},
    {QT_TRANSLATE_NOOP("AutoMountDialog", "Opened"), ":/images/object_opened.png"},
    {QT_TRANSLATE_NOOP("AutoMountDialog", "Error"), ":/images/object_error.png"},
    {QT_TRANSLATE_NOOP("AutoMountDialog", "Canceled by user"), ":/images/object_cancel_by_user.png"},
};

constexpr int FrameCount = 8;
constexpr int FrameTime = 300; // ms
constexpr int MessageTime = 2000;
const QString help_topic = QStringLiteral("auto_mount");

QString letterText(char letter, const QString& label)
{
    if (letter == 0)
        return {};
    return QStringLiteral("%1 [%2]").arg(QLatin1Char(letter)).arg(label.isEmpty() ? QStringLiteral(" ") : label);
}

QPushButton* makeButton(const QString& icon, const QString& text, const QString& help)
{
    auto* button = new QPushButton(QIcon(icon), text);
    button->setAutoDefault(false);
    setHelp(*button, help);
    return button;
}

}

AutoMountDialog::AutoMountDialog(bool has_tray)
    : QDialog(nullptr, Qt::Window), m_model(new QStandardItemModel(0, ColumnCount, this)), m_table(makeTable()), m_has_tray(has_tray)
{
    setMinimumSize(500, 260);
    setWindowTitle(withProductName(tr("%1 %2 - Cryptoobjects auto open")));
    auto* layout = new QVBoxLayout(this);
    layout->addWidget(m_table);
    layout->addWidget(makeButtons());
    setUpTray();
}

AutoMountDialog::~AutoMountDialog() = default;

QTableView* AutoMountDialog::makeTable()
{
    auto* table = new QTableView;
    table->setModel(m_model);
    table->setAlternatingRowColors(true);
    table->setWordWrap(false);
    table->setEditTriggers(QTableView::NoEditTriggers);
    table->setSelectionBehavior(QTableView::SelectRows);
    table->setSelectionMode(QTableView::SingleSelection);
    table->setTabKeyNavigation(false);
    table->setWhatsThis(tr("List of cryptoobjects for autoopen"));
    table->verticalHeader()->hide();
    QHeaderView* header = table->horizontalHeader();
    header->setCascadingSectionResizes(true);
    for (int i = 0; i < ColumnCount; ++i) {
        m_model->setHeaderData(i, Qt::Horizontal, tr(columns[i].text));
        m_model->setHeaderData(i, Qt::Horizontal, tr(columns[i].help), Qt::ToolTipRole);
        m_model->setHeaderData(i, Qt::Horizontal, tr(columns[i].help), Qt::WhatsThisRole);
        header->setSectionResizeMode(i, columns[i].width ? QHeaderView::Fixed : QHeaderView::Stretch);
        if (columns[i].width)
            header->resizeSection(i, columns[i].width);
    }
    connect(table, &QTableView::doubleClicked, this, [this](const QModelIndex& index) { repeat(index.row()); });
    return table;
}

QWidget* AutoMountDialog::makeButtons()
{
    QPushButton* help = makeButton(QStringLiteral(":/wizard_buttons/button_help.png"), tr("Help"), tr("Show help"));
    m_stop = makeButton(QStringLiteral(":/wizard_buttons/button_ok.png"), tr("Stop"), tr("Stop autoopen process"));
    QPushButton* close = makeButton(QStringLiteral(":/wizard_buttons/button_cancel.png"), tr("Close"), tr("Minimize to system tray"));
    connect(help, &QPushButton::clicked, this, [this] { emit signalHelpRequested(help_topic); });
    connect(m_stop, &QPushButton::clicked, this, &AutoMountDialog::breakAutoMount);
    connect(close, &QPushButton::clicked, this, &AutoMountDialog::close);

    auto* row = new QWidget;
    auto* layout = new QHBoxLayout(row);
    layout->setContentsMargins(0, 0, 0, 0);
    layout->addWidget(help);
    layout->addStretch();
    layout->addWidget(m_stop);
    layout->addWidget(close);
    return row;
}

void AutoMountDialog::setUpTray()
{
    m_tray.setIcon(QIcon(QStringLiteral(":/images/tray_icon_frame1.png")));
    m_tray.setToolTip(windowTitle());
    auto* menu = new QMenu(this);
    menu->addAction(tr("&Restore"), this, &AutoMountDialog::slotShowNormal);
    menu->addSeparator();
    menu->addAction(tr("&Quit"), this, &AutoMountDialog::signalQuit);
    m_tray.setContextMenu(menu);
    connect(&m_tray, &QSystemTrayIcon::activated, this, [this](QSystemTrayIcon::ActivationReason reason) {
        if (reason == QSystemTrayIcon::Trigger)
            slotShowNormal();
    });
    connect(&m_tray, &QSystemTrayIcon::messageClicked, this, &AutoMountDialog::signalQuit);
    m_animation.setInterval(FrameTime);
    connect(&m_animation, &QTimer::timeout, this, &AutoMountDialog::animate);
}

void AutoMountDialog::addObject(uint32_t id, ObjectType type, const QString& location, char letter, const QString& label)
{
    if (std::any_of(m_rows.begin(), m_rows.end(), [&](const Row& row) { return row.id == id && row.type == type; }))
        return;
    const bool is_disk = type == Disk;
    const QIcon icon(is_disk ? QStringLiteral(":/images/disk.png") : QStringLiteral(":/images/container.png"));
    auto* name = new QStandardItem(icon, is_disk ? location : QFileInfo(location).fileName());
    name->setToolTip(location);
    auto* actions = new StandardItem(StandardItem::Text, {});
    m_model->appendRow({name, new QStandardItem, new QStandardItem, actions});

    const QString help = tr("Repeat cryptoobject open operation");
    auto* repeat_button = new CellButtons(actions, {{18, QIcon(QStringLiteral(":/images/reload.png")), help, help, 0}});
    connect(repeat_button, &CellButtons::SignalActionButton, this, [this](QStandardItem* item) { repeat(item->row()); });
    m_table->setIndexWidget(actions->index(), repeat_button);
    m_rows.push_back({id, type, label, Closed, repeat_button});
    const int row = int(m_rows.size()) - 1;
    showState(row, Closed);
    showLetter(row, letter);
    m_table->resizeRowToContents(row);
}

void AutoMountDialog::showLetter(int row, char letter)
{
    const QString text = letterText(letter, m_rows[row].label);
    m_model->item(row, Letter)->setText(text);
    m_model->item(row, Letter)->setToolTip(text);
}

void AutoMountDialog::showState(int row, ObjectState state)
{
    m_rows[row].state = state;
    m_rows[row].repeat->setButtonsEnabled(state != Opening && state != Opened);
    m_model->item(row, State)->setText(tr(states[state].text));
    m_model->item(row, State)->setIcon(QIcon(QLatin1String(states[state].icon)));
}

void AutoMountDialog::setObjectState(uint32_t id, ObjectType type, ObjectState state, char letter)
{
    const auto found =
        std::find_if(m_rows.begin(), m_rows.end(), [&](const Row& row) { return row.id == id && row.type == type; });
    if (found == m_rows.end())
        return;
    const int row = int(found - m_rows.begin());
    showState(row, state);
    if (state == Opened)
        showLetter(row, letter);
    if (state == Failed)
        slotShowNormal();
}

bool AutoMountDialog::isNeeded() const
{
    return isAllOpened() || std::any_of(m_rows.begin(), m_rows.end(), [](const Row& row) { return row.state == Failed; });
}

bool AutoMountDialog::isAllOpened() const
{
    const auto is_settled = [](const Row& row) { return row.state == Opened || row.state == Cancelled; };
    return !m_rows.empty() && std::all_of(m_rows.begin(), m_rows.end(), is_settled);
}

void AutoMountDialog::minimizeToTray()
{
    hide();
    m_tray.show();
    m_animation.start();
}

void AutoMountDialog::slotShowNormal()
{
    m_tray.hide();
    showNormal();
    activateWindow();
}

// The mark turns backwards.
void AutoMountDialog::animate()
{
    m_tray.setIcon(QIcon(QStringLiteral(":/images/tray_icon_frame%1.png").arg(FrameCount - m_frame)));
    m_frame = (m_frame + 1) % FrameCount;
}

void AutoMountDialog::finish()
{
    m_animation.stop();
    m_tray.setIcon(QIcon(QStringLiteral(":/images/tray_icon.png")));
    m_stop->setEnabled(false);
    finishIfAllOpened();
}

void AutoMountDialog::finishIfAllOpened()
{
    if (!isAllOpened())
        return;
    hide();
    m_tray.show();
    m_tray.disconnect(this);
    m_tray.setContextMenu(nullptr);
    const ProductInfo& product = get_product_info();
    m_tray.showMessage(tr("%1 %2 autoopen dialog")
                           .arg(QString::fromStdWString(product.maker_name), QString::fromStdWString(product.product_name)),
                       tr("All cryptoobjects opened"), QSystemTrayIcon::Information, MessageTime);
    QTimer::singleShot(MessageTime, this, &AutoMountDialog::signalQuit);
}

void AutoMountDialog::repeat(int row)
{
    const Row& object = m_rows[row];
    if (object.state == Opening || object.state == Opened)
        return;
    showState(row, Opening);
    emit signalRepeatMount(object.id, object.type);
}

void AutoMountDialog::breakAutoMount()
{
    m_stop->setEnabled(false);
    emit signalBreakAutoMount();
}

// Escape does not close the window.
void AutoMountDialog::keyPressEvent(QKeyEvent* event)
{
    if (event->key() == Qt::Key_F1)
        emit signalHelpRequested(help_topic);
}

void AutoMountDialog::closeEvent(QCloseEvent* event)
{
    if (!m_has_tray) {
        emit signalQuit();
        return;
    }
    event->ignore();
    m_tray.show();
    hide();
    finishIfAllOpened();
}
