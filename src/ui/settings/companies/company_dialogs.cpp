/*
 * Builds the dialogs that make, rename and delete a company, and starts the database work when
 * they are confirmed. Making and deleting run through changeCompanyFrom(), which needs a token
 * from the dialog's guard and works on the DatabaseHelper. Renaming works inside the open
 * database, so it uses change() and reports back through a callback.
 */
#include "ui/settings/companies/company_dialogs.h"

#include "core/accounts/company_administration.h"
#include "core/storage/jobs/action_guard.h"
#include "ui/session/company_change.h"
#include "ui/session/session.h"
#include "ui/settings/users/account_fields.h"
#include "ui/widgets/controls/label.h"
#include "ui/widgets/overlays/app_error.h"
#include "ui/widgets/overlays/dialog_frame.h"

using CompanyAdministration::NewCompany;

namespace {

constexpr int dialogWidth = 400;

// Does nothing if the guard gives no token. The failure callback holds a copy of the token for as
// long as it exists, and shows the error over the dialog, where the input is still at hand for
// another try.
void changeCompanyFrom(DialogFrame *dialog, ActionGuard *guard, std::function<void(DatabaseHelper &)> work) {
    if (const ActionGuard::Token token = guard->start())
        changeCompany(dialog, std::move(work),
                      [dialog, token](const Failure &failure) { AppError::show(dialog, failure.text); });
}

} // namespace

void showNewCompanyDialog(QWidget *asker, const QList<CompanyProfile> &companies) {
    const AppLocalizations &texts = AppLocalizations::of();
    // The list is copied, so a name is compared with the companies known when the dialog was
    // opened. An empty text means that there is no issue.
    const auto nameIssue = [companies](const QString &name) {
        return CompanyAdministration::isNameTaken(companies, name)
                   ? AppLocalizations::of().companyMgmtNameTakenMessage()
                   : QString();
    };
    auto *form = new Form<NewCompany>(
        {{&NewCompany::name,
          {.label = texts.onboardingCompanyNameLabel(),
           .icon = "business",
           .required = true,
           .check = nameIssue}},
         {&NewCompany::username, usernameLook(1)},
         {&NewCompany::password,
          passwordLook(texts.userMgmtPasswordRequiredLabel(), texts.userMgmtPasswordRequiredMessage())}});
    // Position 1 is right after the company's name, so the heading stands above the
    // administrator's username and password.
    form->rows()->insertWidget(1, Label::groupHeading(texts.companyMgmtAdminAccountSectionLabel()));

    auto *dialog = new DialogFrame(asker, texts.companyMgmtNewCompanyTitle(), dialogWidth);
    dialog->setIcon("add_business", Tone::Blue);
    dialog->content()->addWidget(form);
    auto *guard = new ActionGuard(dialog);
    dialog->addSaveButtons(*guard, texts.companyMgmtCreateButton(), [=] {
        // Wrong input ends here, before the guard is asked for a token. The values are copied into
        // the work, which no longer needs the form.
        if (form->validate())
            changeCompanyFrom(dialog, guard, [company = form->values()](DatabaseHelper &helper) {
                CompanyAdministration::createCompany(helper, company);
            });
    });
    dialog->open();
}

void showRenameCompanyDialog(QWidget *asker, const QString &name, std::function<void()> renamed) {
    const AppLocalizations &texts = AppLocalizations::of();
    auto *field = new TextField(texts.onboardingCompanyNameLabel(), name);
    auto *dialog = new DialogFrame(asker, texts.companyMgmtRenameTitle(), dialogWidth);
    dialog->content()->addWidget(field);
    dialog->addButton(Button::Kind::Outlined, texts.actionCancel());
    dialog->addButton(Button::Kind::Filled, texts.actionSave(), [=] {
        change(
            asker,
            [actor = Session::instance().user().id, typed = field->text().trimmed()](Database &db) {
                CompanyAdministration::renameOpenCompany(db, actor, typed);
            },
            [renamed, open = QPointer(dialog)] {
                // The dialog may have been closed and deleted while the work ran, hence the
                // QPointer. The name has changed all the same, so renamed() is called in either
                // case and must not be empty.
                if (open)
                    open->close();
                renamed();
            });
    });
    dialog->open();
}

void showDeleteCompanyDialog(QWidget *asker, const QString &name) {
    const AppLocalizations &texts = AppLocalizations::of();
    auto *field = new TextField;
    field->setHint(name);
    auto *dialog = new DialogFrame(asker, texts.companyMgmtDeleteConfirmTitle(name));
    dialog->setIcon("warning_amber", Tone::Red);
    dialog->content()->addWidget((new Label(texts.companyMgmtDeleteConfirmBody(), Text::Control))->wrapped());
    dialog->content()->addWidget(field);
    auto *guard = new ActionGuard(dialog);
    Button *remove = dialog->addSaveButtons(*guard, texts.actionDelete(), [=] {
        changeCompanyFrom(
            dialog, guard,
            [check = adminOfOpenCompany(), actor = Session::instance().user().id](DatabaseHelper &helper) {
                // The check is made when the button is pressed but runs here, as part of the same
                // work and ahead of the deletion.
                check(helper);
                CompanyAdministration::deleteOpenCompany(helper, actor);
            });
    });
    remove->setTone(Tone::Red);
    remove->setEnabled(false);
    QObject::connect(field, &TextField::textChanged, remove, [remove, name](const QString &typed) {
        // Spaces at the ends don't count, but case does: for "Acme", typing "Acme " enables the
        // button and "acme" doesn't.
        remove->setEnabled(typed.trimmed() == name.trimmed());
    });
    dialog->open();
    field->setFocus();
}
