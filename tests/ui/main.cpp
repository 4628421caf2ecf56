#include "support/run_tests.h"
#include "ui/session/language.h"
#include "ui/session/session.h"
#include "ui/session/state/company_state.h"
#include "ui/shell/application.h"
#include "ui/theme/theme.h"
#include "ui/widgets/fields/search_field.h"

#include <gtest/gtest.h>

namespace {

QtMessageHandler usualHandler;

/// The application goes on after an exception in an event handler; a test has found a fault.
void failOnErrors(QtMsgType type, const QMessageLogContext &context, const QString &text) {
    if (type == QtCriticalMsg)
        ADD_FAILURE() << qPrintable(text);
    usualHandler(type, context, text);
}

/// What the window shares holds nothing of the test before: nobody is signed in, and no company's settings
/// apply. Nobody waits for a search.
class NewWindow : public testing::EmptyTestEventListener {
    void OnTestStart(const testing::TestInfo &) override {
        QWidget window;
        Session::instance().setUser({});
        CompanyState().apply(&window);
        Theme::setDark(false);
        QvMotion::setReduced(false);
        useLanguage("en");
        SearchField::setPauses(false);
    }
};

} // namespace

int main(int argc, char **argv) {
    usualHandler = qInstallMessageHandler(&failOnErrors);
    testing::UnitTest::GetInstance()->listeners().Append(new NewWindow);
    return runTests(argc, argv, [&] { return std::make_unique<Application>(argc, argv); });
}
