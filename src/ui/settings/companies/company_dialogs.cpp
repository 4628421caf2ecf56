#include "ui/settings/companies/company_dialogs.h"

#include "core/accounts/company_administration.h"
#include "ui/session/company_change.h"
#include "ui/session/session.h"
#include "ui/settings/users/account_fields.h"
#include "ui/widgets/controls/label.h"
#include "ui/widgets/overlays/app_error.h"
#include "ui/widgets/overlays/dialog_frame.h"

using CompanyAdministration::NewCompany;

namespace {

constexpr int dialogWidth = 400;

/// It can't be taken back, so the dialog takes nothing more until the company has changed, which ends the
/// page, or `work` has failed.
void changeCompanyFrom(DialogFrame *dialog, Button *cancel, Button *confirm,
                       std::function<void(DatabaseHelper &)> work) {
    const auto setBusy = [=](bool busy) {
        dialog->setClosesOnEscape(!busy);
        cancel->setDisabled(busy);
        confirm->setBusy(busy);
    };
    if (!cancel->isEnabled())
        return;
    setBusy(true);
    changeCompany(dialog, std::move(work), [dialog, setBusy](const Failure &failure) {
        setBusy(false);
        AppError::show(dialog, failure.text);
    });
}

} // namespace

void showNewCompanyDialog(QWidget *asker, const QList<CompanyProfile> &companies) {
    const AppLocalizations &texts = AppLocalizations::of();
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
    form->rows()->insertWidget(1, Label::groupHeading(texts.companyMgmtAdminAccountSectionLabel()));

    auto *dialog = new DialogFrame(asker, texts.companyMgmtNewCompanyTitle(), dialogWidth);
    dialog->setIcon("add_business", Tone::Blue);
    dialog->content()->addWidget(form);
    Button *cancel = dialog->addButton(Button::Kind::Outlined, texts.actionCancel());
    Button *create = dialog->addButton(Button::Kind::Filled, texts.companyMgmtCreateButton(), [] {});
    QObject::connect(create, &Button::clicked, dialog, [=] {
        if (form->validate())
            changeCompanyFrom(dialog, cancel, create, [company = form->values()](DatabaseHelper &helper) {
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
                if (open)
                    open->close();
                renamed();
            });
    });
    dialog->open();
    field->selectAll();
}

void showDeleteCompanyDialog(QWidget *asker, const QString &name) {
    const AppLocalizations &texts = AppLocalizations::of();
    auto *field = new TextField;
    field->setHint(name);
    auto *dialog = new DialogFrame(asker, texts.companyMgmtDeleteConfirmTitle(name));
    dialog->setIcon("warning_amber", Tone::Red);
    dialog->content()->addWidget((new Label(texts.companyMgmtDeleteConfirmBody(), Text::Control))->wrapped());
    dialog->content()->addWidget(field);
    Button *cancel = dialog->addButton(Button::Kind::Outlined, texts.actionCancel());
    Button *remove = dialog->addButton(Button::Kind::Filled, texts.actionDelete(), [] {});
    remove->setTone(Tone::Red);
    remove->setEnabled(false);
    QObject::connect(field, &TextField::textChanged, remove, [remove, name](const QString &typed) {
        remove->setEnabled(typed.trimmed() == name.trimmed());
    });
    QObject::connect(remove, &Button::clicked, dialog, [=] {
        changeCompanyFrom(
            dialog, cancel, remove,
            [check = adminOfOpenCompany(), actor = Session::instance().user().id](DatabaseHelper &helper) {
                check(helper);
                CompanyAdministration::deleteOpenCompany(helper, actor);
            });
    });
    dialog->open();
    field->setFocus();
}
