/*
 * Writes receipts straight to the device files of USB printers. The device is opened without
 * blocking, and send() alternates between waiting for room and writing what fits. All failures
 * leave as exceptions through fail().
 */
#include "platform/receipt_port.h"

#include <QDeadlineTimer>
#include <QDir>
#include <QThread>

#include <fcntl.h>
#include <poll.h>
#include <stdexcept>
#include <unistd.h>

namespace {

/// Long enough to put in a new roll.
constexpr int patienceMilliseconds = 120'000;

// The default reason is worked out at the call, so nothing may touch errno between the failed call
// and this one.
[[noreturn]] void fail(const QString &reason = qt_error_string(errno)) {
    throw std::runtime_error(reason.toStdString());
}

void waitUntilReady(int file) {
    pollfd wish{.fd = file, .events = POLLOUT, .revents = 0};
    int ready = 0;
    const QDeadlineTimer patience(patienceMilliseconds);
    // Waits in slices of 200 ms, so that a request to interrupt the thread is soon noticed. It
    // ends in the same error as running out of patience.
    while (ready == 0 && !patience.hasExpired() && !QThread::currentThread()->isInterruptionRequested()) {
        ready = poll(&wish, 1, 200);
        if (ready < 0 && errno == EINTR)
            ready = 0;
    }
    if (ready < 0)
        fail();
    if (ready == 0)
        fail("The printer doesn't answer.");
    if (wish.revents & (POLLERR | POLLHUP))
        fail("The printer was disconnected.");
}

} // namespace

QList<ReceiptPrinter> ReceiptPort::list() {
    QList<ReceiptPrinter> printers;
    // Device files aren't regular files, so QDir leaves them out without QDir::System.
    for (const QFileInfo &device :
         QDir("/dev/usb").entryInfoList({"lp*"}, QDir::System | QDir::Files, QDir::Name))
        printers.append({device.filePath(), device.filePath()});
    return printers;
}

ReceiptPort::ReceiptPort(const QString &address)
    : m_handle(open(QFile::encodeName(address).constData(), O_WRONLY | O_NONBLOCK | O_CLOEXEC)) {
    if (m_handle < 0)
        fail();
}

ReceiptPort::~ReceiptPort() {
    close(int(m_handle));
}

void ReceiptPort::send(const QByteArray &bytes) {
    const int file = int(m_handle);
    for (qsizetype sent = 0; sent < bytes.size();) {
        waitUntilReady(file);
        const ssize_t written = write(file, bytes.constData() + sent, size_t(bytes.size() - sent));
        if (written < 0 && errno != EAGAIN && errno != EINTR)
            fail();
        // Counts a failed attempt as 0 bytes and tries again. If 8192 of 10000 bytes were taken,
        // the next write starts at 8192 with 1808 left.
        sent += std::max<ssize_t>(written, 0);
    }
    // Closing the device drops what is still on its way.
    waitUntilReady(file);
}
