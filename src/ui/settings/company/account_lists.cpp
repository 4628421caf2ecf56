/*
 * Edits bank accounts, UPI entries and the company's own numbers in place: what is typed goes
 * through a Place straight into the caller's record. AccountList keeps one line for each entry and
 * finds the entry by index, so removing one or saving the larger view builds the lines again.
 * Wrong numbers are written too while typing, so areAccountsRight() has to pass before the caller
 * stores anything. The larger view edits a copy, which replaces the entry only after the same
 * check.
 */
#include "ui/settings/company/account_lists.h"

#include "core/text/app_localizations.h"
#include "ui/settings/settings_parts.h"
#include "ui/widgets/cards/layouts.h"
#include "ui/widgets/fields/text_field.h"
#include "ui/widgets/overlays/dialog_frame.h"
#include "ui/widgets/overlays/menu.h"

#include <QKeyEvent>

namespace {

constexpr int leastFieldWidth = 168;
// The chosen text itself is kept in the account's codeLabel and compared with these. If one is
// reworded here, accounts that hold the former text have no kind marked in the menu.
constexpr const char *codeLabels[] = {"IFSC Code", "Sort Code", "Routing Number", "BSB", "SWIFT/BIC"};

/// Returns the account that the fields edit: an entry of the list, or a dialog's copy.
template <class Account>
using Place = std::function<Account &()>;

// Says which text of an account a field edits and how the field looks. The pointer to a member
// lets the same code serve any type of record. AccountNumberField uses `limit` only in problem(),
// not while typing.
template <class Account>
struct AccountField {
    QString Account::*text;
    QString label;
    QString hint;
    int limit;
};

template <class Account>
TextField *fill(TextField *field, const Place<Account> &account, const AccountField<Account> &row) {
    field->setLabel(row.label);
    field->setText(account().*row.text);
    field->setHint(row.hint);
    field->setLimit(row.limit);
    // The place is asked again at each edit. A reference kept from the start would dangle as soon
    // as the list grows and moves its entries. Connecting after setText() keeps the first text
    // from being written back.
    QObject::connect(field, &TextField::edited, field,
                     [account, text = row.text](const QString &typed) { account().*text = typed; });
    return field;
}

/// An account number, UPI ID or number of the company. Its length isn't limited while typing, since one that
/// was cut would be somebody else's.
class AccountNumberField : public TextField {
public:
    /// `missing` gives the error text for an empty field, if it may not be empty.
    template <class Account>
    AccountNumberField(const Place<Account> &account, const AccountField<Account> &row,
                       std::function<QString()> missing = {})
        : m_limit(row.limit), m_missing(std::move(missing)), m_given(account().*row.text) {
        fill(this, account, row);
        // fill() has just set the row's limit, so this must come after it to lift the limit again.
        setLimit(0);
    }

    /// The error text, or empty if the number can be stored.
    QString problem() const {
        // An empty number is fine unless `missing` exists and returns a text.
        if (text().trimmed().isEmpty())
            return m_missing ? m_missing() : QString();
        // A number that was already too long may stay as long as it isn't touched, so old data
        // doesn't block saving. With a limit of 20, a given number of 24 characters passes, but
        // changing one of them gives an error. Spaces at the ends don't count towards the length.
        const bool isTooLong = text() != m_given && text().trimmed().size() > m_limit;
        return isTooLong ? AppLocalizations::of().fieldTooLongMessage(m_limit) : QString();
    }

private:
    const int m_limit;
    const std::function<QString()> m_missing;
    const QString m_given;
};

/// The field for a bank code. Its label names the kind of code; the arrow or the Down key offers the others.
class CodeField : public AccountNumberField {
public:
    CodeField(const Place<BankAccount> &account, const AccountField<BankAccount> &row)
        : AccountNumberField(account, row), m_account(account) {
        addButton("arrow_drop_down", AppLocalizations::of().a11yKindOfCode(), [this] { offerKinds(); });
    }

protected:
    void keyPressEvent(QKeyEvent *event) override {
        if (event->key() == Qt::Key_Down)
            offerKinds();
        else
            AccountNumberField::keyPressEvent(event);
    }

private:
    // The menu is made anew each time, so the mark follows the account's present codeLabel.
    // Choosing an entry writes the kind to the account and to the field's label in one step; the
    // code that was typed stays.
    void offerKinds() {
        QList<ListEntry> entries;
        for (const QString kind : codeLabels)
            entries.append(
                {.text = kind,
                 .icon = kind == m_account().codeLabel ? "radio_button_checked" : "radio_button_unchecked",
                 .run = [this, kind] { setLabel(m_account().codeLabel = kind); }});
        (new Menu(this, entries, frame()))->open();
    }

    const Place<BankAccount> m_account;
};

QList<QWidget *> upiFields(const Place<UpiEntry> &entry) {
    const AppLocalizations &texts = AppLocalizations::of();
    // An ID is demanded only once the entry has a label, so a line left wholly empty passes. The
    // entry is read at the time of the check and not when the field is made.
    const auto missing = [entry] {
        return entry().label.trimmed().isEmpty() ? QString() : AppLocalizations::of().upiIdMissingMessage();
    };
    return {fill(new TextField, entry,
                 {&UpiEntry::label, texts.fieldLabelLabel(), texts.companyInfoHintExampleBankName(), 40}),
            new AccountNumberField(
                entry, {&UpiEntry::id, texts.companyInfoUpiIdLabel(), "yourname@bankname", 100}, missing)};
}

QList<QWidget *> bankFields(const Place<BankAccount> &account, bool withIban) {
    using Bank = BankAccount;
    const AppLocalizations &texts = AppLocalizations::of();
    // Taking `account` by reference is fine here, since this helper is used only within this
    // function and fill() copies the place into its handler. `missing` below outlives the call and
    // therefore has its own copy.
    const auto text = [&account](const AccountField<Bank> &row) { return fill(new TextField, account, row); };
    const auto missing = [account] {
        const Bank &bank = account();
        // Joined so that one test covers all four: a bank name without a number is an error, an
        // empty account isn't. The kind of code isn't included because it alone says nothing about
        // an account.
        const QString others = bank.label + bank.bankName + bank.ifscCode + bank.iban;
        return others.trimmed().isEmpty() ? QString()
                                          : AppLocalizations::of().bankAccountNumberMissingMessage();
    };
    auto *number = new AccountNumberField(
        account, {&Bank::accountNumber, texts.fieldAccountNumberLabel(), "123456789012", 20}, missing);
    // A hidden IBAN belongs to the former number and would still be printed.
    if (!withIban)
        QObject::connect(number, &TextField::edited, number,
                         [account, given = account()](const QString &typed) {
                             // Compared with the account as it was when the field was made, so a
                             // slip can be undone: if "111" had an IBAN, typing "1112" clears it
                             // and going back to "111" restores it.
                             account().iban = typed == given.accountNumber ? given.iban : QString();
                         });
    QList<QWidget *> fields{
        text({&Bank::label, texts.fieldBankAccountNameLabel(), texts.companyInfoHintExampleAccountLabel(),
              40}),
        text({&Bank::bankName, texts.fieldBankNameLabel(), texts.companyInfoHintExampleBankName(), 60}),
        number, new CodeField(account, {&Bank::ifscCode, account().codeLabel, {}, 11})};
    // No `missing` is passed, so the IBAN may stay empty; only its length is checked.
    if (withIban)
        fields.append(new AccountNumberField(
            account, {&Bank::iban, texts.fieldIbanLabel(), "DE89370400440532013000", 34}));
    return fields;
}

// Line number i shows entry number i of m_accounts; the buttons and places rely on this. Code that
// changes the number of entries must add the matching line or call rebuild(). `Fields` makes the
// fields for any place, so a line and the larger view share it.
template <class Account>
class AccountList : public QWidget {
public:
    using Fields = std::function<QList<QWidget *>(const Place<Account> &)>;

    /// With a `dialogTitle`, each line can be opened in a larger view.
    AccountList(QList<Account> &accounts, Fields fields, const QString &addText,
                const QString &dialogTitle = {})
        : m_accounts(accounts),
          m_fields(std::move(fields)),
          m_dialogTitle(dialogTitle),
          m_add(new Button(Button::Kind::Text, addText, "add")) {
        auto *rows = new QVBoxLayout(this);
        rows->setContentsMargins(0, 0, 0, 0);
        rows->setSpacing(m_dialogTitle.isEmpty() ? Gap::controls : Gap::sections);
        rows->addWidget(m_add);
        connect(m_add, &Button::clicked, this, [this] {
            // The entry has to exist before addLine(), which takes the next index and reads the
            // entry there.
            m_accounts.append(Account());
            addLine();
            // The line passes the focus on to its first field.
            m_lines.last().widget->setFocus();
        });
        rebuild();
    }

    void rebuild() {
        // m_lines is emptied first, so the new lines are numbered from 0 again.
        for (const Line &line : std::exchange(m_lines, {})) {
            // Moves the focus to a button that stays before the line that holds it disappears.
            if (line.widget->isAncestorOf(QApplication::focusWidget()))
                m_add->setFocus();
            // The click that led here may come from a button in this very line, so the line can't
            // be deleted until that handler has returned. Hiding it removes it from view at once
            // and lets areAccountsRight() skip it.
            line.widget->hide();
            line.widget->deleteLater();
        }
        while (m_lines.size() < m_accounts.size())
            addLine();
    }

private:
    struct Line {
        QWidget *widget;
        Button *star;
    };

    void addLine() {
        const AppLocalizations &texts = AppLocalizations::of();
        // The handlers below keep this index. It stays right because a removal replaces all lines.
        const int index = int(m_lines.size());
        auto *widget = new QWidget;
        QHBoxLayout *row = columnsIn(widget, Gap::tight);
        // Adds each button to the row as it is made, so the order of the calls is the order on
        // screen.
        const auto button = [&](const QString &text, const QString &icon, std::function<void()> action) {
            auto *made = new Button(Button::Kind::Icon, text, icon);
            connect(made, &Button::clicked, this, std::move(action));
            row->addLayout(SettingsParts::besideField(made));
            return made;
        };
        // Made without text and icon; showStar() sets them at the end, once the line is in
        // m_lines.
        Button *star = button({}, {}, [this, index] { makeDefault(index); });
        const QList<QWidget *> fields = m_fields([this, index]() -> Account & { return m_accounts[index]; });
        row->addWidget(SettingsParts::columns(fields, leastFieldWidth, 2, Gap::inner), 1);
        widget->setFocusProxy(fields.first());
        if (!m_dialogTitle.isEmpty())
            button(texts.tooltipEditInLargerView(), "open_in_full", [this, index] { openDialog(index); });
        button(texts.tooltipRemove(), "delete", [this, index] {
            // Later entries move up by one: of A, B and C, removing B puts C at index 1 while its
            // line still says 2. Hence the rebuild.
            m_accounts.removeAt(index);
            rebuild();
        })->setTone(Tone::Red);
        // Puts the line just before the add button, which stays last: with two lines and the
        // button, the count is 3 and the new line goes to position 2.
        static_cast<QVBoxLayout *>(layout())->insertWidget(layout()->count() - 1, widget);
        // A child added to a visible parent isn't shown at once by itself, and the add button
        // moves the focus here right afterwards.
        widget->show();
        m_lines.append({widget, star});
        showStar(index);
    }

    // Goes through all entries so that the former default loses its mark and exactly one is left.
    // Pressing the star of the default again changes nothing.
    void makeDefault(int chosen) {
        for (int index = 0; index < m_accounts.size(); ++index) {
            m_accounts[index].isDefault = index == chosen;
            showStar(index);
        }
    }

    void showStar(int index) {
        const AppLocalizations &texts = AppLocalizations::of();
        const bool on = m_accounts[index].isDefault;
        Button *star = m_lines[index].star;
        star->setIcon(on ? "star" : "star_border");
        star->setTone(on ? Tone::Amber : Tone::Grey);
        star->setText(on ? texts.dashboardLayoutDefaultTitle() : texts.companyInfoSetAsDefaultTooltip());
        star->setAccessibleName(texts.a11yFavourite());
    }

    void openDialog(int index) {
        const AppLocalizations &texts = AppLocalizations::of();
        // The fields' handlers and the save handler share the copy, so it lives as long as any of
        // them. Cancelling leaves the list as it was.
        const auto copy = std::make_shared<Account>(m_accounts[index]);
        auto *dialog = new DialogFrame(this, m_dialogTitle);
        for (QWidget *field : m_fields([copy]() -> Account & { return *copy; }))
            dialog->content()->addWidget(field);
        dialog->addButton(Button::Kind::Outlined, texts.actionCancel());
        dialog->addButton(Button::Kind::Filled, texts.actionSave(), [=, this] {
            // Checks the dialog's own fields only; the lines of the list aren't part of it.
            if (!areAccountsRight(dialog))
                return;
            dialog->close();
            m_accounts[index] = *copy;
            // The fields in the line still show the former texts, so they are made again from the
            // new entry.
            rebuild();
        });
        dialog->open();
    }

    QList<Account> &m_accounts;
    const Fields m_fields;
    const QString m_dialogTitle;
    Button *m_add;
    QList<Line> m_lines;
};

} // namespace

QWidget *upiIdList(QList<UpiEntry> &ids) {
    return new AccountList<UpiEntry>(ids, upiFields, AppLocalizations::of().companyInfoAddUpiAccountButton());
}

QWidget *bankAccountList(QList<BankAccount> &accounts, Cell<bool> &withIban) {
    const AppLocalizations &texts = AppLocalizations::of();
    // The lambda keeps a reference to withIban and reads it whenever fields are made, for a line
    // as well as for the larger view. The cell must outlive the list.
    auto *list = new AccountList<BankAccount>(
        accounts,
        [&withIban](const Place<BankAccount> &account) { return bankFields(account, withIban.value()); },
        texts.companyInfoAddBankAccountButton(), texts.companyInfoEditBankAccountTitle());
    // Whether a line has an IBAN field is settled when it is built, so a change of the cell needs
    // new lines.
    withIban.follow(list, [list](bool) { list->rebuild(); });
    return list;
}

TextField *companyNumberField(CompanyInfo &company, QString CompanyInfo::*number, const QString &label,
                              int limit) {
    // The place always returns the same record, which lets a single number use the code written
    // for lists. Without `missing`, the number may be left empty.
    return new AccountNumberField(Place<CompanyInfo>([&company]() -> CompanyInfo & { return company; }),
                                  {number, label, {}, limit});
}

bool areAccountsRight(QWidget *part) {
    TextField *firstWrong = nullptr;
    for (TextField *any : part->findChildren<TextField *>()) {
        // AccountNumberField has no Q_OBJECT, so findChildren() can't pick it out by type and a
        // cast has to.
        auto *field = dynamic_cast<AccountNumberField *>(any);
        // Fields of a removed line are hidden but not deleted yet.
        if (!field || !field->isVisibleTo(part))
            continue;
        const QString problem = field->problem();
        // Set even when empty, which clears the error of an earlier check. The loop doesn't stop
        // at the first wrong field, so all errors show together.
        field->setError(problem);
        if (!firstWrong && !problem.isEmpty())
            firstWrong = field;
    }
    if (firstWrong)
        firstWrong->setFocus();
    return !firstWrong;
}
