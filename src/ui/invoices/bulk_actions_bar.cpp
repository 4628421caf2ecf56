/*
 * Shows a bar of actions that follows the ticks of a table: each change of the ticks updates the
 * count and fades the bar in or out. A click takes a snapshot of the ticked rows and passes it to
 * an export, to the trash or to payment. Trashing and paying ask first and then write all
 * documents in one job. Buttons that start such work are disabled while the list's guard is
 * active.
 */
#include "ui/invoices/bulk_actions_bar.h"

#include "core/records/document_type.h"
#include "core/sales/payments/paying.h"
#include "core/sales/trashing.h"
#include "ui/invoices/actions/trash.h"
#include "ui/invoices/exports/document_exports.h"
#include "ui/theme/draw.h"
#include "ui/theme/theme.h"
#include "ui/widgets/cards/flow_layout.h"
#include "ui/widgets/controls/button.h"

#include <QGraphicsOpacityEffect>

namespace {

constexpr int fadeMs = 200;

// Decides which ticked rows bulkMarkAsPaid pays. The balance is compared with zeroAmount and not
// with 0, so a remainder up to that size counts as paid.
bool canBePaid(const InvoiceRow &row) {
    return !row.isDeclined && !row.invoice.isDraft && row.outstanding > zeroAmount;
}

} // namespace

BulkActionsBar::BulkActionsBar(const DocumentWork &work, const QString &type, Table<InvoiceRow> *table)
    : m_work(work), m_table(table), m_count(new MarkView) {
    const AppLocalizations &texts = AppLocalizations::of();
    auto *layout = new FlowLayout(Gap::inner);
    setLayout(layout);
    // The bar has the same margins as the page.
    layout->setContentsMargins(Gap::cards + Gap::controls, Gap::controls, Gap::cards + Gap::controls,
                               Gap::cards + Gap::controls);
    layout->addWidget(m_count);
    // Only clears the ticks. Hiding the bar is left to showTicked, which follows the table's
    // signal.
    add("close", texts.invoiceMgmtDeselectLabel(), [this] { m_table->setTicked({}); });
    m_selectPage = add("select_all", texts.invoiceMgmtSelectPageLabel(), [this] { m_table->togglePage(); });
    // Collects the buttons that must wait for a running action. Deselecting and selecting the page
    // change only ticks, so they stay out of the list.
    QList<Button *> writing{add("payments", texts.invoiceMgmtMarkPaidLabel(), [this] { bulkMarkAsPaid(); })};
    // The ticked documents are gathered at the click, not when the button is made.
    writing.append(add("table_view", texts.invoiceMgmtCsvLabel(),
                       [this, type] { DocumentExports::tickedAsCsv(m_work, type, tickedDocuments()); }));
    writing.append(add("picture_as_pdf", texts.invoiceMgmtPdfsLabel(),
                       [this] { DocumentExports::tickedAsPdfs(m_work, tickedDocuments()); }));
    // The button is missing for other users and on the list of credit notes. bulkSoftDelete checks
    // the user once more.
    if (work.user.isAdmin() && type != DocumentType::creditNote) {
        writing.append(add("delete", texts.invoiceMgmtTrashLabel(), [this] { bulkSoftDelete(); }));
        writing.last()->setTone(Tone::Red);
    }
    connect(work.guard, &ActionGuard::activeChanged, this, [writing](bool active) {
        for (Button *button : writing)
            button->setEnabled(!active);
    });

    // The widget takes ownership of the effect. It starts at 0 to match the hidden bar, so the
    // first fade begins from nothing.
    auto *opacity = new QGraphicsOpacityEffect(this);
    opacity->setOpacity(0);
    setGraphicsEffect(opacity);
    m_fade.setTargetObject(opacity);
    m_fade.setPropertyName("opacity");
    m_fade.setDuration(QvMotion::duration(fadeMs));
    // Runs only when a fade reaches its end, not when showTicked stops it halfway. At 1 the effect
    // is switched off, and at 0 the bar is hidden and gives up its space.
    connect(&m_fade, &QPropertyAnimation::finished, this, [this, opacity] {
        // An enabled effect renders the bar into a pixmap at every repaint.
        opacity->setEnabled(opacity->opacity() < 1);
        setVisible(opacity->opacity() > 0);
    });
    hide();
    connect(table, &TableView::tickedChanged, this, &BulkActionsBar::showTicked);
}

// Adding the button to the layout makes it a child of the bar, which then deletes it. The pointer
// is returned for callers that change the button later.
Button *BulkActionsBar::add(const QString &icon, const QString &text, std::function<void()> action) {
    auto *button = new Button(Button::Kind::Outlined, text, icon);
    connect(button, &QPushButton::clicked, this, std::move(action));
    layout()->addWidget(button);
    return button;
}

// With no ticks left, the count isn't updated, so the old number stays readable while the bar
// fades out.
void BulkActionsBar::showTicked() {
    const auto count = m_table->ticked().size();
    const bool shown = count > 0;
    if (shown) {
        m_count->setMark(
            Marks::pill(AppLocalizations::of().invoiceMgmtSelectedCountLabel(count), Tone::Blue));
        m_selectPage->setEnabled(!m_table->isPageTicked());
        // Needed before the fade, because the end of the last fade-out hid the bar.
        show();
    }
    // The bar is already at this state or on its way there, so going from one ticked row to two
    // changes the count without a new fade. Before the first fade the end value is unset and
    // equals neither.
    if (m_fade.endValue() == QVariant(shown ? 1.0 : 0.0))
        return;
    // No start value is ever set, so a fade begins at the current opacity. Reversed at 0.4, it
    // goes on from 0.4 without a jump.
    m_fade.stop();
    m_fade.setEndValue(shown ? 1.0 : 0.0);
    // A finished fade-in switched the effect off, and without it the fade-out couldn't be seen.
    graphicsEffect()->setEnabled(true);
    m_fade.start();
}

// Goes through the table by index, so the result is in row order and not in the order of ticking.
QList<InvoiceRow> BulkActionsBar::ticked() const {
    QList<InvoiceRow> rows;
    for (int i = 0; i < m_table->rowCount(); ++i)
        if (m_table->isTicked(i))
            rows.append(m_table->rows()[i]);
    return rows;
}

QList<Invoice> BulkActionsBar::tickedDocuments() const {
    QList<Invoice> documents;
    for (const InvoiceRow &row : ticked())
        documents.append(row.invoice);
    return documents;
}

void BulkActionsBar::bulkSoftDelete() {
    if (!m_work.user.isAdmin())
        return;
    // Taken once, so the check, the question and the write all concern the same documents even if
    // the ticks change meanwhile.
    const QList<Invoice> documents = tickedDocuments();

    // The default value means that nothing was refused.
    struct Refused {
        DocumentRefusal refusal = DocumentRefusal::none;
        Invoice document;
    };
    // Stops at the first refusal, as one is enough to turn down the whole action. It serves both
    // the read before the question and the write itself.
    const auto firstRefused = [documents](Database &db) {
        for (const Invoice &document : documents)
            if (const DocumentRefusal refusal =
                    InvoiceService::refusalFor(db, DocumentAction::trash, document.id);
                refusal != DocumentRefusal::none)
                return Refused{refusal, document};
        return Refused();
    };
    // Checks all documents before moving the first. If the third of five is refused, none of the
    // five goes to the trash.
    const auto trashAll = [=, actor = m_work.user.id](Database &db) {
        const Refused refused = firstRefused(db);
        if (refused.refusal == DocumentRefusal::none)
            for (const Invoice &document : documents)
                Trashing::moveToTrash(db, actor, document);
        return refused;
    };
    // Capturing this reference by value copies the work, so the functions below hold no pointer to
    // the bar.
    const DocumentWork &work = m_work;
    const auto trash = [=] {
        work.write(
            trashAll,
            [=](const Refused &refused) {
                if (!work.refused(refused.refusal, DocumentAction::trash, refused.document))
                    AppError::showSuccess(
                        work.page,
                        AppLocalizations::of().invoiceMgmtBulkMovedToTrashMessage(documents.size()));
            },
            [](const QString &reason) {
                return AppLocalizations::of().invoiceMgmtBulkDeleteFailedMessage(reason);
            });
    };
    work.read(firstRefused, [=](const Refused &refused) {
        if (work.refused(refused.refusal, DocumentAction::trash, refused.document))
            return;
        const QString question = AppLocalizations::of().invoiceMgmtBulkMoveToTrashBody(documents.size());
        AppError::confirm(work.page, trashQuestion(question, documents), trash);
    });
}

// Pays what can be paid and leaves out the rest, unlike the trash, which takes all or none.
void BulkActionsBar::bulkMarkAsPaid() {
    const AppLocalizations &texts = AppLocalizations::of();
    const QList<InvoiceRow> rows = ticked();
    QList<Invoice> targets;
    for (const InvoiceRow &row : rows)
        if (canBePaid(row))
            targets.append(row.invoice);
    if (targets.isEmpty())
        return AppError::show(m_work.page, texts.invoiceMgmtAllAlreadyPaidMessage());
    QString question = texts.invoiceMgmtMarkAsPaidBody(targets.size());
    // Of 5 ticked rows with 3 to pay, the question names 3 and the note adds the 2 left out. With
    // 0 skipped the note is omitted.
    if (const auto skipped = rows.size() - targets.size())
        question += texts.invoiceMgmtAlreadyPaidNoteMessage(skipped);
    AppError::confirm(m_work.page,
                      {.title = texts.invoiceMgmtMarkAsPaidTitle(),
                       .message = question,
                       .confirmLabel = texts.invoiceMgmtMarkAsPaidTitle(),
                       .tone = Tone::Green},
                      [work = m_work, targets, &texts] {
                          // The date is taken when the user confirms, so a question left open past
                          // midnight pays with the new day.
                          work.write(
                              [targets, today = AppDate::now().date()](Database &db) {
                                  return Paying::markAsPaid(db, targets, today);
                              },
                              [page = work.page, &texts](int paid) {
                                  // The message uses the number the job reports, not the number of
                                  // targets.
                                  AppError::showSuccess(page, texts.invoiceMgmtMarkedAsPaidMessage(paid));
                              },
                              [](const QString &reason) {
                                  return AppLocalizations::of().invoiceMgmtMarkAsPaidFailedMessage(reason);
                              });
                      });
}

// The box keeps Gap::cards free at the sides and below. The layout's margins are larger than that
// by Gap::controls, which leaves equal padding inside the box on all four sides.
void BulkActionsBar::paintEvent(QPaintEvent *) {
    QPainter painter(this);
    const QvPalette &colors = BrenkTokens::of();
    Draw::box(painter, rect().adjusted(Gap::cards, 0, -Gap::cards, -Gap::cards), Corner::card, colors.tint,
              colors.tintLine);
}
