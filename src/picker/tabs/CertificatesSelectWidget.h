// CertificatesSelectWidget.h
// A tab of the certificate picker: where certificates come from, and the table of what was found there.
// Reading happens on threads; the tab may be closed at any moment.
#pragma once

#include "common/system/SharedClass.h"
#include "picker/reading/CertThreadSet.h"
#include "picker/table/CertTable.h"

#include <QTimer>

class AddComponentDialog;
class QTabWidget;

class SHARED_CLASS CertificatesSelectWidget : public QWidget {
    Q_OBJECT

public:
    // Empties the table and reads again. `filter` has bits of CertThread::Filter. False when the source
    // cannot be read at all: the tab is of no use then.
    bool reload(int filter);

    virtual bool canBeRead() const { return true; } // what is known without reading
    virtual void setTabTexts(QTabWidget& tabs, int index) = 0;
    virtual void retranslateUi();

    void setDragAndDrop(bool on);
    void clearChoice() { m_table->clearChoice(); }
    std::vector<ListedCert> chosenCerts() const { return m_table->chosenCerts(); }

signals:
    void SignalEnabledButOk(bool enabled);
    void SignalCellDoubleClicked(ListedCert cert);
    void signalDropCertificates();

protected:
    CertificatesSelectWidget(CertTable::ChoiceMode mode, QWidget* parent);

    static void setTabText(QTabWidget& tabs, int index, const QString& text, const QString& help);
    static QString describe(const QString& text, const Cert& cert); // fills in owner, issuer and end of validity

    void hideEvent(QHideEvent* event) override;

    virtual bool startReading(int filter) = 0;
    virtual void addCert(const ListedCert& cert) { m_table->addCert(cert); }
    virtual void addCatalog(const ADNode&) {}
    virtual void readingEnded(bool /*cancelled*/) {} // before the user hears of the outcome
    virtual void tellOutcome(const QString& failures); // a line for each source that failed

    // What still runs is forgotten. After a while a box comes that lets the user cancel: a server may never answer.
    void read(std::vector<CertThread::Owner> threads);
    void read(const std::wstring& name, int kind, int filter); // as GetCertThread does
    void cancel();

    CertTable* const m_table; // each tab puts it into its layout: the Tab key comes to it in that order

private:
    void showWaitBox(bool visible);
    void slotReadingFinished();

    AddComponentDialog* const m_wait_box;
    QTimer m_patience; // until the wait box comes
    CertThreadSet m_reading{this};
};
