// CertsProtectDialog.h
// The certificates that protect one encrypted object. Read-only it shows with which of them the user has
// access; editable it lets the user take some out, and its owner reads back what is left.
#pragma once

#include "common/system/SharedClass.h"
#include "gui/items/CellButtons.h"

#include <QDialog>
#include <QList>

struct ObjectCertInfo;
class QPushButton;
class QSortFilterProxyModel;
class QStandardItemModel;
class QTableView;

class SHARED_CLASS CertsProtectDialog final : public QDialog {
    Q_OBJECT

public:
    explicit CertsProtectDialog(QWidget* parent = nullptr);

    void setEditable(bool editable);
    void addCert(const ObjectCertInfo& info);
    void setCertList(const QList<ObjectCertInfo>& list); // beside those that are there already
    QList<ObjectCertInfo> certList() const;              // the one that was added last comes first
    void clear();

    void retranslateUi();

protected:
    void showEvent(QShowEvent* event) override;
    void resizeEvent(QResizeEvent* event) override;

private:
    QModelIndex shown_index(int row, int column) const;

    QTableView* m_table;
    QStandardItemModel* m_model;
    QSortFilterProxyModel* m_proxy;
    QPushButton* m_ok_button;
    std::vector<CellButtons::Description> m_actions;
};
