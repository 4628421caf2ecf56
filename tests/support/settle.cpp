#include "support/settle.h"

#include "core/storage/ask.h"

#include <QCoreApplication>

void settle() {
    QCoreApplication::processEvents();
    while (!DatabaseJobs::idle())
        QCoreApplication::processEvents(QEventLoop::WaitForMoreEvents);
    // Outside an event loop nobody else does.
    QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
}
