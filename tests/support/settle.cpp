#include "support/settle.h"

#include "core/storage/jobs/ask.h"

#include <QCoreApplication>
#include <QThread>

void settle() {
    QCoreApplication::processEvents();
    // Told to wait for events, Windows would hand over the last answer and then wait for ever.
    while (!DatabaseJobs::idle()) {
        QThread::usleep(100);
        QCoreApplication::processEvents();
    }
    // Outside an event loop nobody else does.
    QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
}
