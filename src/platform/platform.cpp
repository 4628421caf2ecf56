#include "platform/platform.h"

#include "platform/system_platform.h"

#include <QCoreApplication>

namespace {

Platform *standIn = nullptr;

} // namespace

Platform &Platform::instance() {
    if (standIn)
        return *standIn;
    // Belongs to the application, since it must not outlive it.
    static Platform *system = [] {
        auto *made = new SystemPlatform;
        made->setParent(qApp);
        return made;
    }();
    return *system;
}

void Platform::use(Platform *platform) {
    standIn = platform;
}
