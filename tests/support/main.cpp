#include "core/storage/disk/folders.h"

#include <QApplication>
#include <QTemporaryDir>

#include <gtest/gtest.h>

/// Every test program has an application and folders of its own.
int main(int argc, char **argv) {
#ifndef Q_OS_WIN // There it would draw letters in another way than the program does.
    qputenv("QT_QPA_PLATFORM", "offscreen");
#endif
    testing::InitGoogleTest(&argc, argv);
    const QTemporaryDir folder;
    Folders::setRoot(folder.path());
    const QApplication app(argc, argv);
    return RUN_ALL_TESTS();
}
