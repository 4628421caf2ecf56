#include "support/run_tests.h"
#include "ui/shell/application.h"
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

/// Nobody waits for a search, whatever the test before has set.
class NoPauses : public testing::EmptyTestEventListener {
    void OnTestStart(const testing::TestInfo &) override { SearchField::setPauses(false); }
};

} // namespace

int main(int argc, char **argv) {
    usualHandler = qInstallMessageHandler(&failOnErrors);
    testing::UnitTest::GetInstance()->listeners().Append(new NoPauses);
    return runTests(argc, argv, [&] { return std::make_unique<Application>(argc, argv); });
}
