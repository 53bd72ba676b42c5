#include "gui/messages/MessageBox.h"

#include "common/settings/ProductInfo.h"
#include "gui/windows/Placement.h"

#include <QApplication>
#include <QClipboard>
#include <QKeyEvent>
#include <QPointer>
#include <QRegularExpression>

namespace {

struct Caption {
    QMessageBox::StandardButton button;
    const char* text;
    bool may_escape;
};

const Caption captions[] = {
    {QMessageBox::Ok, QT_TRANSLATE_NOOP("QObject", "Ok"), false},
    {QMessageBox::Save, QT_TRANSLATE_NOOP("QObject", "Save"), false},
    {QMessageBox::SaveAll, QT_TRANSLATE_NOOP("QObject", "Save all"), false},
    {QMessageBox::Open, QT_TRANSLATE_NOOP("QObject", "Open"), false},
    {QMessageBox::Yes, QT_TRANSLATE_NOOP("QObject", "Yes"), false},
    {QMessageBox::YesToAll, QT_TRANSLATE_NOOP("QObject", "Yes to all"), false},
    {QMessageBox::No, QT_TRANSLATE_NOOP("QObject", "No"), true},
    {QMessageBox::NoToAll, QT_TRANSLATE_NOOP("QObject", "No to all"), true},
    {QMessageBox::Abort, QT_TRANSLATE_NOOP("QObject", "Abort"), true},
    {QMessageBox::Retry, QT_TRANSLATE_NOOP("QObject", "Retry"), false},
    {QMessageBox::Ignore, QT_TRANSLATE_NOOP("QObject", "Ignore"), false},
    {QMessageBox::Close, QT_TRANSLATE_NOOP("QObject", "Close"), true},
    {QMessageBox::Cancel, QT_TRANSLATE_NOOP("QObject", "Cancel"), true},
    {QMessageBox::Discard, QT_TRANSLATE_NOOP("QObject", "Discard"), false},
    {QMessageBox::Help, QT_TRANSLATE_NOOP("QObject", "Help"), false},
    {QMessageBox::Apply, QT_TRANSLATE_NOOP("QObject", "Apply"), false},
    {QMessageBox::Reset, QT_TRANSLATE_NOOP("QObject", "Reset"), false},
    {QMessageBox::RestoreDefaults, QT_TRANSLATE_NOOP("QObject", "Restore defaults"), false},
};

// A long path has no blanks, and a box shows no line's end that is wider than itself. Invisible spaces let the path go
// on in the next line, behind a folder if there is one. Tags and entities stay whole.
QString wrappable(QString text)
{
    static const QRegularExpression part(
        QStringLiteral("<[^<>]*>(*SKIP)(*FAIL)|(?=[^\\s<>&;]{41})([^\\s<>&;]{10,39}\\\\|[^\\s<>&;]{40})"));
    return text.replace(part, QStringLiteral("\\1\u200B"));
}

// Ctrl+C copies the whole message. A path in it must work elsewhere.
class Box final : public QMessageBox {
public:
    using QMessageBox::QMessageBox;

protected:
    void keyPressEvent(QKeyEvent* event) override
    {
        QMessageBox::keyPressEvent(event);
        if (event->matches(QKeySequence::Copy))
            QApplication::clipboard()->setText(QApplication::clipboard()->text().remove(QChar(0x200B)));
    }
};

void addTranslatedButtons(QMessageBox::StandardButtons buttons, int default_button, QMessageBox& box)
{
    for (const Caption& caption : captions) {
        if (!buttons.testFlag(caption.button))
            continue;
        auto* button = new PushButtonType(QObject::tr(caption.text), caption.button);
        // One role for all: the box sorts its buttons by their roles.
        box.addButton(button, QMessageBox::NoRole);
        if (caption.button == default_button)
            box.setDefaultButton(button);
        if (caption.button == QMessageBox::Cancel || (caption.may_escape && !box.escapeButton()))
            box.setEscapeButton(button);
    }
}

}

int showMessageBox(QWidget* parent, QMessageBox::Icon icon, const QString& title, const QString& text,
                   const QString& detailed_text, QMessageBox::StandardButtons buttons, int default_button)
{
    if (!parent || !parent->isVisible())
        parent = windowInFront();
    // The parent may be deleted while the box waits, and takes it along.
    const QPointer box = new Box(icon, title, wrappable(text), QMessageBox::NoButton, parent,
                                 Qt::Dialog | Qt::MSWindowsFixedSizeDialogHint);
    box->setDetailedText(detailed_text);
    box->setWindowFlags(Qt::Dialog | Qt::WindowSystemMenuHint); // no context-help button
    box->setMaximumWidth(500);
    addTranslatedButtons(buttons, default_button, *box);
    box->exec();
    if (!box)
        return QMessageBox::Cancel;
    const auto* pressed = dynamic_cast<PushButtonType*>(box->clickedButton());
    const int answer = pressed ? pressed->identifier : QMessageBox::Cancel;
    delete box;
    return answer;
}

int showInformationBox(QWidget* parent, const QString& title, const QString& text, QMessageBox::StandardButtons buttons,
                       QMessageBox::StandardButton default_button)
{
    return showMessageBox(parent, QMessageBox::Information, title, text, {}, buttons, default_button);
}

int showQuestionBox(QWidget* parent, const QString& title, const QString& text, QMessageBox::StandardButtons buttons,
                    QMessageBox::StandardButton default_button)
{
    return showMessageBox(parent, QMessageBox::Question, title, text, {}, buttons, default_button);
}

int showWarningBox(QWidget* parent, const QString& title, const QString& text, QMessageBox::StandardButtons buttons,
                   QMessageBox::StandardButton default_button)
{
    return showMessageBox(parent, QMessageBox::Warning, title, text, {}, buttons, default_button);
}

int showCriticalBox(QWidget* parent, const QString& title, const QString& text, QMessageBox::StandardButtons buttons,
                    QMessageBox::StandardButton default_button)
{
    return showMessageBox(parent, QMessageBox::Critical, title, text, {}, buttons, default_button);
}

int showCriticalBoxWithDetails(QWidget* parent, const QString& title, const QString& text, const QString& detailed_text,
                               QMessageBox::StandardButtons buttons, QMessageBox::StandardButton default_button)
{
    return showMessageBox(parent, QMessageBox::Critical, title, text, detailed_text, buttons, default_button);
}

QString messageBoxTitle(const QString& kind)
{
    const ProductInfo& product = get_product_info();
    if (product.maker_name.empty() || product.product_name.empty())
        return kind;
    return QString::fromStdWString(product.maker_name + L' ' + product.product_name + L" - ") + kind;
}
