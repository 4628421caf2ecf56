#include "support/run_tests.h"

/// For tests without a window.
int main(int argc, char **argv) {
    return runTests(argc, argv, [&] { return std::make_unique<QApplication>(argc, argv); });
}
