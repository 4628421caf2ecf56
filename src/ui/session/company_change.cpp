/*
 * Moves the program to another company's file and brings the open pages in line with it.
 * changeCompany() does the main part: one job runs the work and reads the state of the new
 * company, which is then applied to the page stack. askCompanyChange() leads to changeToCompany()
 * after a confirmation, and that calls changeCompany() with the switch as its work. The job
 * belongs to the page stack and not to the asking page, which may be closed before the job ends.
 */
#include "ui/session/company_change.h"

#include "core/accounts/user_administration.h"
#include "core/company/company_registry_service.h"
#include "core/text/app_localizations.h"
#include "ui/session/failed_start.h"
#include "ui/session/session.h"
#include "ui/session/state/company_state.h"
#include "ui/widgets/overlays/app_error.h"
#include "ui/widgets/pages/page_stack.h"

namespace {

struct Changed {
    CompanyState company;
    std::optional<Failure> afterwards;
};

} // namespace

void changeCompany(QWidget *asker, std::function<void(DatabaseHelper &)> work, FailureHandler failed) {
    PageStack *pages = &PageStack::of(asker);
    changeFile(
        pages,
        [work = std::move(work)](DatabaseHelper &helper) {
            // The generation shows whether the work got as far as opening another file. If it is 3
            // before and after an exception, the exception goes on to `failed`. If it has become
            // 4, the change has to be completed, and the failure is kept to be shown afterwards.
            const int before = helper.generation();
            std::optional<Failure> afterwards;
            try {
                work(helper);
            } catch (...) {
                if (helper.generation() == before)
                    throw;
                afterwards.emplace(std::current_exception());
            }
            return Changed{readCompanyState(helper), afterwards};
        },
        [pages](const Changed &changed) {
            // Asked before the session is changed, because the answer is needed again after the
            // new state is applied.
            const bool signedIn = !Session::instance().user().id.isEmpty();
            // First the sign-in page, so that nothing of the old company is built again.
            if (signedIn)
                Session::instance().returnToLoginAfterCompanyChange();
            changed.company.apply(pages);
            if (!signedIn)
                pages->rebuild();
            if (changed.afterwards)
                AppError::show(pages, changed.afterwards->text);
        },
        [asker = QPointer(asker), failed = std::move(failed)](const Failure &failure) {
            if (asker)
                failed(failure);
        });
}

std::function<void(DatabaseHelper &)> adminOfOpenCompany() {
    // The user and the generation are taken when this function is called, and compared only when
    // the job runs.
    return [actor = Session::instance().user().id,
            opened = DatabaseJobs::knownGeneration()](DatabaseHelper &helper) {
        // This check comes first: in another company's file the id would be looked up among the
        // wrong users.
        if (helper.generation() != opened)
            throw Refusal(AppLocalizations::of().refusalCompanyChanged());
        UserAdministration::requireAdmin(helper.database(), actor);
    };
}

void changeToCompany(QWidget *asker, const QString &id) {
    PageStack *pages = &PageStack::of(asker);
    changeCompany(
        pages, [id](DatabaseHelper &helper) { CompanyRegistryService::switchToCompany(helper, id); },
        [pages, id](const Failure &failure) {
            // A lost or damaged file gets a dialog with ways to go on, and its retry calls this
            // function again. Other failures only get the message below. The current page is
            // looked up at this point, as it may have changed during the job.
            if (offerWaysToCompany(pages->currentWidget(), failure,
                                   [pages, id] { changeToCompany(pages, id); }))
                return;
            const AppLocalizations &texts = AppLocalizations::of();
            AppError::tell(pages->currentWidget(), texts.commonErrorTitle(),
                           texts.companyMgmtSwitchErrorMessage(failure.text));
        });
}

void askCompanyChange(QWidget *asker, const QString &id, const QString &name) {
    const AppLocalizations &texts = AppLocalizations::of();
    const AppError::Question question{.title = texts.companyMgmtSwitchConfirmTitle(),
                                      .message = texts.companyMgmtSwitchConfirmBody(name),
                                      .confirmLabel = texts.companyMgmtSwitchButton(),
                                      .tone = Tone::Blue};
    AppError::confirm(asker, question, [asker, id] { changeToCompany(asker, id); });
}
