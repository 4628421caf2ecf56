#pragma once

#include <QApplication>

#include <functional>
#include <memory>

/// Runs the tests under this application. Each test gets a new installation.
int runTests(int &argc, char **argv, const std::function<std::unique_ptr<QApplication>()> &makeApplication);
