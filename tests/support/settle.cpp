#include "support/settle.h"

#include "core/storage/ask.h"

#include <QCoreApplication>

void settle() {
    QCoreApplication::processEvents();
    while (!DatabaseJobs::idle())
        QCoreApplication::processEvents(QEventLoop::WaitForMoreEvents);
}
