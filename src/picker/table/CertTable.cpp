#include "picker/table/CertTable.h"

#include "gui/items/SortFilterProxyModel.h"
#include "gui/system/SystemDialogs.h"
#include "gui/text/Help.h"

#include <QApplication>
#include <QCheckBox>
#include <QDrag>
#include <QHeaderView>
#include <QMimeData>
#include <QMouseEvent>
#include <QRadioButton>
#include <QStandardItemModel>

namespace {

enum Column { Choice, IssuedTo, IssuedBy, ValidTo, Actions, ColumnCount };

constexpr int choice_width = 17;
constexpr int date_width = 120;
constexpr int actions_width = 70;
constexpr int narrowest_column = 20;
constexpr int row_height = 22; // room for the buttons

constexpr struct {
    const char* text;
    const char* tool_tip;
} headers[ColumnCount] = {
    {"", QT_TRANSLATE_NOOP("CertTable", "Choose certificate")},
    {QT_TRANSLATE_NOOP("CertTable", "Issued To"), QT_TRANSLATE_NOOP("CertTable", "Name of certificate owner")},
    {QT_TRANSLATE_NOOP("CertTable", "Issued By"),
     QT_TRANSLATE_NOOP("CertTable", "Name certification center which has produced this certificate")},
    {QT_TRANSLATE_NOOP("CertTable", "Valid to"), QT_TRANSLATE_NOOP("CertTable", "Period of validity of this certificate")},
    {QT_TRANSLATE_NOOP("CertTable", "Actions"), QT_TRANSLATE_NOOP("CertTable", "Certificates actions")},
};

constexpr struct {
    CertTable::ActionButton action;
    const char* icon;
    const char* text;
} action_buttons[] = {
    {CertTable::ShowInfoButton, ":/images/item_info.png",
     QT_TRANSLATE_NOOP("CertTable", "Show additional information about this item")},
    {CertTable::RemoveFromStoreButton, ":/images/item_remove.png",
     QT_TRANSLATE_NOOP("CertTable", "Remove certificate from store")},
    {CertTable::MoveToAddressBookButton, ":/buttons/button_to_default.png",
     QT_TRANSLATE_NOOP("CertTable", "Move certificate to the store '%1'")},
};

// From the left of the cell, by the number of buttons.
constexpr int button_positions[][3] = {{}, {20}, {10, 30}, {3, 23, 46}};

QString drag_text()
{
    return QStringLiteral("DragAndDropCertificates");
}

// The same for certificates that are equal.
std::string key_of(const Cert& cert)
{
    const CERT_INFO& info = *cert.context()->pCertInfo;
    std::string key(reinterpret_cast<const char*>(info.Issuer.pbData), info.Issuer.cbData);
    return key.append(reinterpret_cast<const char*>(info.SerialNumber.pbData), info.SerialNumber.cbData);
}

StandardItem* text_item(int kind, const QString& text, const QString& tool_tip)
{
    auto* item = new StandardItem(kind, text);
    item->setToolTip(nameToolTip(tool_tip));
    return item;
}

}

CertTable::CertTable(ChoiceMode mode, QWidget* parent)
    : QTableView(parent), m_mode(mode), m_model(new QStandardItemModel(0, ColumnCount, this)), m_proxy(new SortFilterProxyModel(this))
{
    m_proxy->setSourceModel(m_model);
    m_proxy->setDynamicSortFilter(true);
    setModel(m_proxy);
    setSortingEnabled(true);
    sortByColumn(IssuedTo, Qt::AscendingOrder);
    setWordWrap(false);
    setEditTriggers(NoEditTriggers);
    setTabKeyNavigation(false); // the Tab key leaves the table
    verticalHeader()->hide();
    verticalHeader()->setDefaultSectionSize(row_height);
    horizontalHeader()->setSectionResizeMode(Actions, QHeaderView::Fixed);
    horizontalHeader()->setCascadingSectionResizes(true);
    if (m_mode == SelectRows) {
        setColumnHidden(Choice, true);
        setSelectionMode(ExtendedSelection);
        setSelectionBehavior(QAbstractItemView::SelectRows);
    } else {
        horizontalHeader()->setMinimumSectionSize(choice_width);
        horizontalHeader()->setSectionResizeMode(Choice, QHeaderView::Fixed);
        setSelectionMode(NoSelection);
        setFocusPolicy(Qt::NoFocus);
    }
    connect(this, &QTableView::clicked, this, &CertTable::slotCellClicked);
    connect(this, &QTableView::doubleClicked, this, [this](const QModelIndex& index) {
        emit SignalCellDoubleClicked(cert_of(m_proxy->mapToSource(index).row()));
    });
    m_button_maker.setSingleShot(true);
    connect(&m_button_maker, &QTimer::timeout, this, &CertTable::make_visible_buttons);
    connect(horizontalHeader(), &QHeaderView::sectionResized, this, &CertTable::SlotSectionResized);
    connect(horizontalHeader(), &QHeaderView::sectionClicked, this, &CertTable::SlotSectionClicked);
    retranslateUi();
}

void CertTable::setActionButtons(int buttons)
{
    m_action_buttons = buttons;
    retranslateUi();
}

void CertTable::retranslateUi()
{
    for (int column = 0; column < ColumnCount; ++column) {
        m_model->setHeaderData(column, Qt::Horizontal, *headers[column].text ? tr(headers[column].text) : QString());
        m_model->setHeaderData(column, Qt::Horizontal, tr(headers[column].tool_tip), Qt::ToolTipRole);
    }
    setWhatsThis(tr("List of certificates"));

    m_actions.clear();
    for (const auto& button : action_buttons) {
        if (!(m_action_buttons & button.action))
            continue;
        QString text = tr(button.text);
        if (button.action == MoveToAddressBookButton)
            text = text.arg(QString::fromStdWString(CertStoreID(CurrentUserStore, L"AddressBook").localized_name()));
        m_actions.push_back({0, QIcon(QLatin1String(button.icon)), text, text, button.action});
    }
    for (size_t i = 0; i < m_actions.size(); ++i)
        m_actions[i].position = button_positions[m_actions.size()][i];
    for (CellButtons* buttons : viewport()->findChildren<CellButtons*>())
        buttons->setButtonTips(m_actions);
}

void CertTable::addCert(const ListedCert& added)
{
    const Cert& cert = added.cert;
    if (!m_listed.insert(key_of(cert)).second)
        return;
    const QString subject = QString::fromStdWString(cert.get_subject_name());
    const QString valid_to = QString::fromStdString(cert.get_valid_to_text());
    auto* owner = new StandardItem(StandardItem::Text, QIcon(QStringLiteral(":/images/cert.png")), subject);
    owner->setToolTip(nameToolTip(subject));
    StandardItem* date = text_item(StandardItem::Value, valid_to, valid_to);
    date->setSortValue(cert.get_valid_to());
    auto* actions = new StandardItem(StandardItem::Text, {});
    actions->setData(QVariant::fromValue(added));
    m_model->insertRow(0, {new StandardItem(StandardItem::Text, {}), owner,
                           text_item(StandardItem::Text, QString::fromStdWString(cert.get_issuer_name()),
                                     QString::fromStdWString(cert.get_issuer_text())),
                           date, actions});

    if (m_mode == SelectRows)
        return;
    QAbstractButton* choice = m_mode == SingleChoice ? static_cast<QAbstractButton*>(new QRadioButton) : new QCheckBox;
    connect(choice, &QAbstractButton::toggled, this, [this] { emit SignalEnabledButOk(hasChosen()); });
    setIndexWidget(shown_index(0, Choice), choice);
}

// A table of thousands stays quick because only the rows in sight have their buttons.
void CertTable::make_visible_buttons()
{
    const int last = rowAt(viewport()->height() - 1);
    for (int row = std::max(rowAt(0), 0); row <= (last >= 0 ? last : m_proxy->rowCount() - 1); ++row) {
        const QModelIndex index = m_proxy->index(row, Actions);
        if (indexWidget(index))
            continue;
        const int source_row = m_proxy->mapToSource(index).row();
        auto* buttons = new CellButtons(static_cast<StandardItem*>(m_model->item(source_row, Actions)), m_actions);
        connect(buttons, &CellButtons::SignalActionButton, this,
                [this, cert = cert_of(source_row).cert](QStandardItem*, int action) { SlotActionButton(cert, action); });
        setIndexWidget(index, buttons);
    }
}

bool CertTable::containsCert(const Cert& cert) const
{
    return !cert.is_empty() && m_listed.contains(key_of(cert));
}

void CertTable::removeCert(const Cert& cert)
{
    if (!containsCert(cert))
        return;
    int row = 0;
    while (!(cert_of(row).cert == cert))
        ++row;
    m_listed.erase(key_of(cert));
    m_model->removeRow(row);
}

void CertTable::clearCertificates()
{
    emit SignalEnabledButOk(false);
    m_listed.clear();
    m_model->removeRows(0, m_model->rowCount());
}

ListedCert CertTable::cert_of(int row) const
{
    return m_model->item(row, Actions)->data().value<ListedCert>();
}

QModelIndex CertTable::shown_index(int row, int column) const
{
    return m_proxy->mapFromSource(m_model->index(row, column));
}

QAbstractButton* CertTable::choice_of(int row) const
{
    return static_cast<QAbstractButton*>(indexWidget(shown_index(row, Choice)));
}

bool CertTable::is_chosen(int row) const
{
    if (m_mode == SelectRows)
        return selectionModel()->isRowSelected(shown_index(row, IssuedTo).row(), {});
    return choice_of(row)->isChecked();
}

std::vector<ListedCert> CertTable::certs() const
{
    std::vector<ListedCert> result;
    for (int row = 0; row < m_model->rowCount(); ++row)
        result.push_back(cert_of(row));
    return result;
}

std::vector<ListedCert> CertTable::chosenCerts() const
{
    std::vector<ListedCert> result;
    for (int row = 0; row < m_model->rowCount(); ++row) {
        if (is_chosen(row))
            result.push_back(cert_of(row));
    }
    return result;
}

bool CertTable::hasChosen() const
{
    int row = 0;
    while (row < m_model->rowCount() && !is_chosen(row))
        ++row;
    return row < m_model->rowCount();
}

void CertTable::clearChoice()
{
    clearSelection();
    for (int row = 0; m_mode != SelectRows && row < m_model->rowCount(); ++row) {
        QAbstractButton* choice = choice_of(row);
        choice->setAutoExclusive(false); // or the last radio button would stay
        choice->setChecked(false);
        choice->setAutoExclusive(m_mode == SingleChoice);
    }
}

void CertTable::slotCellClicked(const QModelIndex& index)
{
    if (m_mode != SelectRows)
        choice_of(m_proxy->mapToSource(index).row())->setChecked(true);
}

void CertTable::SlotActionButton(const Cert& cert, int action)
{
    switch (action) {
    case ShowInfoButton: viewCertificate(cert.context()); break;
    case RemoveFromStoreButton: emit signalRemoveCertification(cert); break;
    case MoveToAddressBookButton: emit signalMoveCertification(cert); break;
    }
}

// --- widths

void CertTable::updateGeometries()
{
    QTableView::updateGeometries(); // after every change of the rows, of their order and of the size
    m_button_maker.start(0);
}

void CertTable::scrollContentsBy(int dx, int dy)
{
    QTableView::scrollContentsBy(dx, dy);
    m_button_maker.start(0);
}

void CertTable::showEvent(QShowEvent* event)
{
    QTableView::showEvent(event);
    QTimer::singleShot(0, this, &CertTable::share_out_width); // the layout may still change the size
}

void CertTable::share_out_width()
{
    int width = horizontalHeader()->width() - date_width - actions_width - 1;
    if (m_mode != SelectRows) {
        setColumnWidth(Choice, choice_width);
        width -= choice_width;
    }
    setColumnWidth(IssuedTo, width / 2);
    setColumnWidth(IssuedBy, width / 2);
    setColumnWidth(ValidTo, date_width);
    setColumnWidth(Actions, actions_width);
}

void CertTable::resizeEvent(QResizeEvent* event)
{
    if (event->oldSize().isValid())
        setColumnWidth(IssuedTo, columnWidth(IssuedTo) + event->size().width() - event->oldSize().width());
    QTableView::resizeEvent(event);
}

void CertTable::SlotSectionResized(int column, int old_size, int new_size)
{
    const bool too_narrow = column != Choice && new_size < narrowest_column;
    const bool leaves_gap = column == ValidTo && new_size <= old_size
                            && columnViewportPosition(Actions) + actions_width < horizontalHeader()->width();
    if ((too_narrow || leaves_gap) && new_size != old_size)
        setColumnWidth(column, old_size);
}

void CertTable::SlotSectionClicked(int column)
{
    if (column == Choice || column == Actions) {
        setSortingEnabled(false);
    } else if (!isSortingEnabled()) {
        sortByColumn(column, Qt::AscendingOrder);
        setSortingEnabled(true);
    }
}

// --- dragging

void CertTable::mousePressEvent(QMouseEvent* event)
{
    if (event->button() == Qt::LeftButton)
        m_press_position = event->pos();
    QTableView::mousePressEvent(event);
}

void CertTable::mouseMoveEvent(QMouseEvent* event)
{
    if (!dragEnabled() || !(event->buttons() & Qt::LeftButton)
        || (event->pos() - m_press_position).manhattanLength() < QApplication::startDragDistance() || !hasChosen())
        return;
    auto* data = new QMimeData;
    data->setText(drag_text());
    auto* drag = new QDrag(this);
    drag->setMimeData(data);
    drag->exec(Qt::MoveAction);
}

void CertTable::dragEnterEvent(QDragEnterEvent* event)
{
    dragMoveEvent(event);
}

void CertTable::dragMoveEvent(QDragMoveEvent* event)
{
    event->setDropAction(Qt::MoveAction);
    event->setAccepted(event->mimeData()->hasText());
}

void CertTable::dropEvent(QDropEvent* event)
{
    if (event->source() == this)
        return;
    event->acceptProposedAction();
    if (event->mimeData()->text() == drag_text())
        emit signalDropCertificates();
}
