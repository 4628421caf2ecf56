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

/// The button is busy until the company has changed, which ends the page, or `work` has failed.
void changeCompanyFrom(Button *button, std::function<void(DatabaseHelper &)> work) {
    button->setBusy(true);
    changeCompany(button, std::move(work), [button](const Failure &failure) {
        button->setBusy(false);
        AppError::show(button, failure.text);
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
    dialog->addButton(Button::Kind::Outlined, texts.actionCancel());
    Button *create = dialog->addButton(Button::Kind::Filled, texts.companyMgmtCreateButton(), [] {});
    QObject::connect(create, &Button::clicked, dialog, [create, form] {
        if (form->validate())
            changeCompanyFrom(create, [company = form->values()](DatabaseHelper &helper) {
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
    dialog->addButton(Button::Kind::Outlined, texts.actionCancel());
    Button *remove = dialog->addButton(Button::Kind::Filled, texts.actionDelete(), [] {});
    remove->setTone(Tone::Red);
    remove->setEnabled(false);
    QObject::connect(field, &TextField::textChanged, remove, [remove, name](const QString &typed) {
        remove->setEnabled(typed.trimmed() == name.trimmed());
    });
    // A second press must not delete the company that the first one has switched to.
    QObject::connect(remove, &Button::clicked, dialog, [remove] {
        changeCompanyFrom(remove, [actor = Session::instance().user().id,
                                   opened = DatabaseJobs::helper().generation()](DatabaseHelper &helper) {
            if (helper.generation() == opened)
                CompanyAdministration::deleteOpenCompany(helper, actor);
        });
    });
    dialog->open();
    field->setFocus();
}
