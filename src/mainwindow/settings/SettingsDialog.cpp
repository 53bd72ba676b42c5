#include "mainwindow/settings/SettingsDialog.h"

#include "gui/plugins/PluginFiles.h"
#include "gui/plugins/SettingsPluginInterface.h"
#include "gui/windows/FocusedButton.h"
#include "gui/windows/SeparatorLine.h"
#include "mainwindow/settings/LanguagePage.h"
#include "mainwindow/settings/SettingsListWidget.h"

#include <QGridLayout>
#include <QKeyEvent>
#include <QPushButton>

namespace {

constexpr int list_width = 142;
constexpr int entry_width = 112; // leaves room for a scroll bar
constexpr int picture_size = 64;

void sort(auto& pages)
{
    std::stable_sort(pages.begin(), pages.end(), [](auto* left, auto* right) { return left->order < right->order; });
}

}

SettingsDialog::SettingsDialog(const QString& translation_name, ConnectionInterface* connection, QWidget* parent)
    : QDialog(parent, Qt::Dialog | Qt::WindowCloseButtonHint),
      m_connection(connection),
      m_language_page(std::make_unique<LanguagePage>(translation_name)),
      m_pages{m_language_page.get()}
{
    createWidgets();
    createLayout();
    retranslate();
    setMinimumSize(740, 480);
}

SettingsDialog::~SettingsDialog()
{
    m_list->disconnect(this); // it outlives the pages
}

void SettingsDialog::createWidgets()
{
    m_list = new SettingsListWidget(this);
    m_list->setViewMode(QListView::IconMode);
    m_list->setMovement(QListView::Static);
    m_list->setFlow(QListView::TopToBottom);
    m_list->setWrapping(false);
    m_list->setWordWrap(true);
    m_list->setSpacing(4);
    m_list->setTextElideMode(Qt::ElideNone);
    m_list->setIconSize({picture_size, picture_size});
    m_list->setFixedWidth(list_width);
    m_list->setHorizontalScrollBarPolicy(Qt::ScrollBarAlwaysOff);
    m_list->setSelectionMode(QAbstractItemView::NoSelection); // the pictures show it
    m_list->setMouseTracking(true);
    connect(m_list, &QListWidget::itemClicked, this, &SettingsDialog::slotItemActivated);
    connect(m_list, &SettingsListWidget::signalEnterPressed, this, &SettingsDialog::slotItemActivated);
    connect(m_list, &QListWidget::currentItemChanged, this, &SettingsDialog::updateIcons);
    connect(m_list, &QListWidget::itemEntered, this, &SettingsDialog::slotItemEntered);
    connect(m_list, &SettingsListWidget::signalWidgetOut, this, &SettingsDialog::slotPluginWidgetOut);

    m_page_area = new QWidget(this);
    m_page_area->setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Minimum);

    const auto make_button = [this](const char* picture, auto slot) {
        auto* button = new QPushButton(QIcon(QStringLiteral(":/buttons/%1.png").arg(QLatin1String(picture))), {}, this);
        button->setAutoDefault(false);
        connect(button, &QPushButton::clicked, this, slot);
        return button;
    };
    m_help = make_button("button_help", &SettingsDialog::slotShowHelp);
    m_apply = make_button("button_ok", &SettingsDialog::slotApplySettings);
    m_cancel = make_button("button_cancel", &SettingsDialog::reject);
}

void SettingsDialog::createLayout()
{
    auto* buttons = new QHBoxLayout;
    buttons->setContentsMargins(0, 5, 0, 5);
    buttons->setSpacing(10);
    buttons->addWidget(m_help);
    buttons->addStretch();
    buttons->addWidget(m_apply);
    buttons->addWidget(m_cancel);

    auto* grid = new QGridLayout(this);
    grid->addWidget(m_list, 0, 0);
    grid->addWidget(m_page_area, 0, 1);
    grid->setColumnStretch(0, 1);
    grid->setColumnStretch(1, 20);
    grid->addWidget(separatorLine(), 1, 0, 1, 2);
    grid->addLayout(buttons, 2, 0, 1, 2);
}

void SettingsDialog::retranslate()
{
    m_help->setText(tr("Help"));
    m_apply->setText(tr("Apply"));
    m_cancel->setText(tr("Cancel"));
    for (SettingsPage* page : m_pages)
        page->retranslate();
}

void SettingsDialog::initPages()
{
    loadPlugins();
    fillPageList();
    placePageWidgets();
}

void SettingsDialog::loadPlugins()
{
    for (auto* page : loadPluginsOf<SettingsPluginInterface>()) {
        if (page->init(m_connection, this) != 0)
            continue;
        m_plugins.append(page);
        m_pages.append(page);
    }
    sort(m_plugins);
    sort(m_pages);
}

void SettingsDialog::fillPageList()
{
    const int two_lines = 2 * m_list->fontMetrics().lineSpacing();
    for (SettingsPage* page : m_pages) {
        if (QListWidgetItem* item = page->listItem()) {
            item->setSizeHint({entry_width, picture_size + two_lines + 10});
            m_list->addItem(item);
        }
    }
    m_list->setCurrentRow(0);
}

void SettingsDialog::placePageWidgets()
{
    auto* layout = new QVBoxLayout(m_page_area);
    for (SettingsPage* page : m_pages) {
        if (QWidget* widget = page->widget()) {
            layout->addWidget(widget);
            widget->hide();
        }
    }
    // The keyboard goes from the page to the buttons.
    QWidget* last = previousInFocusChain();
    for (QPushButton* button : {m_help, m_apply, m_cancel}) {
        setTabOrder(last, button);
        last = button;
    }
}

void SettingsDialog::showCurrentPage()
{
    for (SettingsPage* page : m_pages)
        page->loaded = false; // what was given up with Cancel stays given up
    if (QListWidgetItem* current = m_list->currentItem())
        slotItemActivated(current);
}

void SettingsDialog::unloadPageTranslations()
{
    for (SettingsPluginInterface* page : m_plugins)
        page->unloadTranslation();
}

void SettingsDialog::setConnection(ConnectionInterface* connection)
{
    m_connection = connection;
    for (SettingsPluginInterface* page : m_plugins)
        page->init(connection, this);
    const SettingsPage* shown = pageOf(m_active_item);
    if (isVisible() && shown && !shown->loaded)
        slotItemActivated(m_active_item);
}

void SettingsDialog::slotItemActivated(QListWidgetItem* item)
{
    SettingsPage* page = pageOf(item);
    if (!page)
        return;
    m_active_item = item;
    m_hovered_item = nullptr;
    updateIcons();
    QWidget* widget = page->widget();
    if (m_current_widget)
        m_current_widget->hide();
    m_current_widget = widget;
    widget->setEnabled(true); // the page may think otherwise
    page->loaded = page->loadSettings() == 0;
    if (!page->loaded)
        widget->setEnabled(false);
    widget->show();
    m_list->setFocus(); // a page's own fields may have taken it while they were filled
}

void SettingsDialog::slotItemEntered(QListWidgetItem* item)
{
    m_hovered_item = item;
    updateIcons();
}

void SettingsDialog::slotPluginWidgetOut()
{
    m_hovered_item = nullptr;
    updateIcons();
}

SettingsPage* SettingsDialog::pageOf(const QListWidgetItem* item) const
{
    const auto page = std::find_if(m_pages.begin(), m_pages.end(), [item](SettingsPage* page) { return page->listItem() == item; });
    return item && page != m_pages.end() ? *page : nullptr;
}

void SettingsDialog::updateIcons()
{
    for (SettingsPage* page : m_pages) {
        const QListWidgetItem* item = page->listItem();
        if (!item)
            continue;
        if (item == m_active_item)
            page->setSelectedIcon();
        else if (item == m_hovered_item || item == m_list->currentItem()) // the arrow keys only move the latter
            page->setHoveredIcon();
        else
            page->setIcon();
    }
}

void SettingsDialog::slotApplySettings()
{
    for (SettingsPage* page : m_pages) {
        if (page->loaded && page->applySettings() != 0)
            return; // the page has told why
    }
    emit signalChangeSettings();
    accept();
}

void SettingsDialog::slotShowHelp()
{
    emit signalHelpRequested(QStringLiteral("parameters"));
}

void SettingsDialog::keyPressEvent(QKeyEvent* event)
{
    if (event->key() == Qt::Key_F1)
        slotShowHelp();
    else if (!pressFocusedButton(*this, *event))
        QDialog::keyPressEvent(event);
}
