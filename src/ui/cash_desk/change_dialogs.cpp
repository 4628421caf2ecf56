/*
 * Shows earlier versions of ledger entries in dialogs: the history of one entry, or a paged log of
 * all changes that can be filtered by action. Both read through the loader of VersionsDialog, turn
 * the stored changes into Version rows and pass them to showVersions(). A row for an edit in the
 * log opens the history of its entry in a further dialog. Each read asks the database for the
 * admin role first.
 */
#include "ui/cash_desk/change_dialogs.h"

#include "core/accounts/user_administration.h"
#include "core/cash_desk/cash_ledger_service.h"
#include "core/storage/paging.h"
#include "ui/widgets/cards/scroll_area.h"
#include "ui/widgets/controls/label.h"
#include "ui/widgets/controls/segments.h"
#include "ui/widgets/lists/pager.h"
#include "ui/widgets/overlays/dialog_frame.h"
#include "ui/widgets/pages/loaded_view.h"

namespace {

using Texts = AppLocalizations;

constexpr int dialogWidth = 560 + 2 * Gap::sections;

// One row of a dialog: a bold title and the state of the entry that belongs to it.
struct Version {
    QString title;
    CashLedgerEntry entry;
    /// A click on it opens the history of its entry.
    bool opens = false;
};

// The stored entry is the state before the change, so the title names who ended that state and
// when, not who created it. A change without a name gets a dash.
Version versionBefore(const CashLedgerChange &change) {
    const QString name = change.changedByName.value_or("—");
    const QString time = momentText(change.changedAt);
    return {change.action == CashLedgerChange::deletion ? Texts::of().cashExchangeHistoryDeleted(name, time)
                                                        : Texts::of().cashExchangeHistoryEdited(name, time),
            change.entry};
}

/// Loads versions of entries and lists them.
class VersionsDialog : public DialogFrame {
public:
    VersionsDialog(QWidget *asker, const QString &title, const QString &userId, const CashMoney &money)
        : DialogFrame(asker, title, dialogWidth), m_userId(userId), m_money(money), m_rows(new QVBoxLayout) {
        auto *list = new QWidget;
        list->setLayout(m_rows);
        m_rows->setContentsMargins(0, 0, 0, 0);
        m_rows->setSpacing(Gap::cards);
        // The view shares the loader of this dialog. The list is handed over now and filled later
        // by showVersions().
        m_view = new LoadedView(&loader, list, Texts::of().authSomethingWentWrong());
        m_view->setLeastHeight(0);
        content()->addWidget(m_view);
        setIcon("history", Tone::Blue);
        setClosesOnPressBeside(true);
        addButton(Button::Kind::Outlined, Texts::of().actionClose());
    }

    // Replaces all rows, so it can be called again for each page. Without versions, a notice takes
    // the place of the list.
    void showVersions(const QList<Version> &versions) {
        // takeAt() gives the item to the caller and returns null once the layout is empty, which
        // ends the loop. The item does not own its widget, so the widget is deleted separately.
        while (const std::unique_ptr<QLayoutItem> item{m_rows->takeAt(0)})
            delete item->widget();
        for (const Version &version : versions)
            m_rows->addWidget(rowOf(version));
        m_view->setEmpty(versions.isEmpty()
                             ? std::optional(NoticeText{"history", Texts::of().cashExchangeNoChanges()})
                             : std::nullopt);
    }

    // Public so that showEntryHistory() can start the read from outside the class.
    Loader loader;

protected:
    const QString m_userId;

private:
    QWidget *rowOf(const Version &version) {
        auto *row = new QWidget;
        auto *cells = new QGridLayout(row);
        cells->setContentsMargins(0, 0, 0, 0);
        cells->setVerticalSpacing(0);
        cells->setColumnStretch(0, 1);
        cells->addWidget((new Label(version.title, Text::Body, Weight::Bold))->wrapped(), 0, 0);
        cells->addWidget(Label::muted(summaryOf(version.entry, m_money), Text::Small)->wrapped(), 1, 0);
        if (version.opens) {
            auto *open =
                new Button(Button::Kind::Icon, Texts::of().cashExchangeHistoryTitle(), "chevron_right");
            // The handler keeps a copy of the id, because the version is gone by the time of the
            // click.
            connect(open, &QPushButton::clicked, this,
                    [this, id = version.entry.id] { showEntryHistory(this, id, m_userId, m_money); });
            // The button spans both lines of the row.
            cells->addWidget(open, 0, 1, 2, 1);
        }
        return row;
    }

    const CashMoney m_money;
    QVBoxLayout *m_rows;
    LoadedView *m_view;
};

// Lists changes page by page and uses the rows of VersionsDialog. Page numbers start at 0.
class ChangeLogDialog : public VersionsDialog {
public:
    ChangeLogDialog(QWidget *asker, const QString &userId, const CashMoney &money)
        : VersionsDialog(asker, Texts::of().cashExchangeChangeLog(), userId, money),
          m_pager(new Pager(Pager::Form::Buttons)) {
        const Texts &texts = Texts::of();
        m_action = new Segments(texts.invoiceMgmtFilterLabel(),
                                {{texts.invoiceMgmtStatusAllLabel(), ""},
                                 {texts.cashExchangeEdited(), CashLedgerChange::edit},
                                 {texts.cashExchangeDeleted(), CashLedgerChange::deletion}});
        m_action->setCurrentIndex(0);
        content()->insertWidget(0, m_action);
        m_pager->hideSizes();
        addAboveButtons(m_pager);
        // Another action has another number of changes, so the load starts at page 0 and counts
        // again.
        connect(m_action, &Segments::chosen, this, [this] { load(0); });
        // Turning a page keeps the filter, so the total that the pager already has is passed on
        // and no new count is needed.
        connect(m_pager, &Pager::chosen, this, [this](int page) { load(page, m_pager->position().total); });
        load(0);
    }

private:
    // Without a count, the changes are counted along with the read.
    void load(int page, std::optional<int> count = {}) {
        using namespace CashLedgerService;
        loader.load(
            [page, count, userId = m_userId, action = m_action->valueAs<QString>()](Database &db) {
                // The check is part of the read, so it holds for each page and not only when the
                // dialog opens.
                UserAdministration::requireAdmin(db, userId);
                // The last argument is the number of changes to skip: page 2, the third one,
                // starts after 2 * changesOnPage.
                return PageOfRows<CashLedgerChange>{getChanges(db, action, page * changesOnPage),
                                                    count ? *count : countChanges(db, action)};
            },
            [this, page](const PageOfRows<CashLedgerChange> &changes) {
                QList<Version> versions;
                // Only edits get a button for the history; a row for a deletion has none.
                for (const CashLedgerChange &change : changes.rows)
                    versions.emplaceBack(versionBefore(change)).opens =
                        change.action == CashLedgerChange::edit;
                showVersions(versions);
                m_pager->setPosition({page, changesOnPage, changes.total});
                // A new page may be taller than the dialog, so the view returns to the filter at
                // the top.
                ScrollArea::reveal(m_action);
            });
    }

    Segments *m_action;
    Pager *m_pager;
};

} // namespace

// An entry that was edited twice gives three rows: its present state and the states before each of
// the two edits. The dialog opens at once and gets its rows when the read is done.
void showEntryHistory(QWidget *asker, const QString &entryId, const QString &userId, const CashMoney &money) {
    auto *dialog = new VersionsDialog(asker, Texts::of().cashExchangeHistoryTitle(), userId, money);
    dialog->loader.load(
        [entryId, userId](Database &db) {
            UserAdministration::requireAdmin(db, userId);
            return std::pair(CashLedgerService::getEntry(db, entryId),
                             CashLedgerService::getHistory(db, entryId));
        },
        [dialog](const auto &stored) {
            const auto &[current, changes] = stored;
            QList<Version> versions;
            // A deleted entry has no present state, so its list holds only the earlier ones.
            if (current)
                versions.append({Texts::of().cashExchangeHistoryCurrent(), *current});
            for (const CashLedgerChange &change : changes)
                versions.append(versionBefore(change));
            dialog->showVersions(versions);
        });
    dialog->open();
}

void showChangeLog(QWidget *asker, const QString &userId, const CashMoney &money) {
    (new ChangeLogDialog(asker, userId, money))->open();
}
