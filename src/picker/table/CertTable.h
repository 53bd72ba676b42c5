// CertTable.h
// The table in which certificates are listed wherever users pick them. A row has its own copy of the
// certificate, so it stays valid whatever becomes of the place it came from. None is listed twice.
// Rows can be dragged to another table: that one only tells its owner, who moves the certificates.
#pragma once

#include "common/system/SharedClass.h"
#include "crypto/certificates/Cert.h"
#include "crypto/certificates/CertStoreID.h"
#include "gui/items/CellButtons.h"

#include <QTableView>
#include <QTimer>

#include <optional>
#include <set>

struct ListedCert {
    Cert cert;
    std::optional<CertStoreID> store; // none when the service has listed it
};
Q_DECLARE_METATYPE(ListedCert)

class QStandardItemModel;
class SortFilterProxyModel;

class SHARED_CLASS CertTable final : public QTableView {
    Q_OBJECT

public:
    enum ChoiceMode { SingleChoice = 0, MultiChoice = 1, SelectRows = 2 }; // radio buttons, check boxes, selection
    enum ActionButton { ShowInfoButton = 1, RemoveFromStoreButton = 2, MoveToAddressBookButton = 4 };

    explicit CertTable(ChoiceMode mode, QWidget* parent = nullptr);

    void setActionButtons(int buttons); // of rows that are added from now on

    void addCert(const ListedCert& cert);
    void removeCert(const Cert& cert);
    void clearCertificates();
    bool containsCert(const Cert& cert) const;

    // The one that was added last comes first.
    std::vector<ListedCert> certs() const;
    std::vector<ListedCert> chosenCerts() const;
    bool hasChosen() const;
    void clearChoice();

    void retranslateUi();

signals:
    void SignalEnabledButOk(bool enabled); // whether anything is chosen
    void SignalCellDoubleClicked(ListedCert cert);
    void signalMoveCertification(Cert cert);
    void signalRemoveCertification(Cert cert);
    void signalDropCertificates();

protected:
    void updateGeometries() override;
    void scrollContentsBy(int dx, int dy) override;
    void mousePressEvent(QMouseEvent* event) override;
    void mouseMoveEvent(QMouseEvent* event) override;
    void resizeEvent(QResizeEvent* event) override;
    void showEvent(QShowEvent* event) override;
    void dragEnterEvent(QDragEnterEvent* event) override;
    void dragMoveEvent(QDragMoveEvent* event) override;
    void dropEvent(QDropEvent* event) override;

private:
    ListedCert cert_of(int row) const;
    class QAbstractButton* choice_of(int row) const; // null when rows are chosen by selecting them
    bool is_chosen(int row) const;
    QModelIndex shown_index(int row, int column) const;

    void make_visible_buttons();
    void share_out_width();
    void slotCellClicked(const QModelIndex& index);
    void SlotActionButton(const Cert& cert, int action);
    void SlotSectionResized(int column, int old_size, int new_size);
    void SlotSectionClicked(int column);

    const ChoiceMode m_mode;
    QStandardItemModel* m_model;
    SortFilterProxyModel* m_proxy;
    std::vector<CellButtons::Description> m_actions;
    int m_action_buttons = ShowInfoButton;
    std::set<std::string> m_listed; // issuers and serial numbers
    QTimer m_button_maker;
    QPoint m_press_position;
};
