/*
 * Sends receipts through the Windows print spooler as raw documents of one page. The constructor
 * opens the printer and refuses one that is offline, and send() then wraps the bytes in a document
 * and a page. Helpers return false and leave the reason in GetLastError(), which fail() turns into
 * an exception.
 */
#include "platform/receipt_port.h"

#include <stdexcept>
#include <vector>
#include <windows.h>
#include <winspool.h>

namespace {

[[noreturn]] void fail(const QString &reason = qt_error_string(int(GetLastError()))) {
    throw std::runtime_error(reason.toStdString());
}

/// The spooler would keep a job for such a printer without a word, and print it hours later.
bool isOffline(HANDLE printer) {
    DWORD size = 0;
    // Asks for the size alone; the second call fills the buffer.
    GetPrinterW(printer, 2, nullptr, 0, &size);
    std::vector<BYTE> buffer(size);
    // A printer that can't be asked counts as online, and sending to it then shows any error.
    if (size == 0 || !GetPrinterW(printer, 2, buffer.data(), size, &size))
        return false;
    const auto *info = reinterpret_cast<const PRINTER_INFO_2W *>(buffer.data());
    return (info->Attributes & PRINTER_ATTRIBUTE_WORK_OFFLINE) || (info->Status & PRINTER_STATUS_OFFLINE);
}

bool writePage(HANDLE printer, QByteArray bytes) {
    if (!StartPagePrinter(printer))
        return false;
    for (qsizetype sent = 0; sent < bytes.size();) {
        DWORD written = 0;
        // Success with nothing written is treated as failure too, or the loop would never end.
        if (!WritePrinter(printer, bytes.data() + sent, DWORD(bytes.size() - sent), &written) || written == 0)
            return false;
        sent += written;
    }
    return EndPagePrinter(printer);
}

} // namespace

QList<ReceiptPrinter> ReceiptPort::list() {
    std::vector<BYTE> buffer;
    DWORD size = 0;
    DWORD count = 0;
    // The first call has no room and tells the size needed. It is a loop because the list may grow
    // between two calls.
    while (
        !EnumPrintersW(PRINTER_ENUM_LOCAL, nullptr, 2, buffer.data(), DWORD(buffer.size()), &size, &count)) {
        if (GetLastError() != ERROR_INSUFFICIENT_BUFFER)
            fail();
        buffer.resize(size);
    }
    QList<ReceiptPrinter> printers;
    const auto *infos = reinterpret_cast<const PRINTER_INFO_2W *>(buffer.data());
    for (DWORD i = 0; i < count; ++i) {
        const PRINTER_INFO_2W &info = infos[i];
        // Goes by the port, such as "USB001", since the name can be anything the user likes.
        if (!info.pPortName || !QString::fromWCharArray(info.pPortName).contains("USB", Qt::CaseInsensitive))
            continue;
        const QString name = QString::fromWCharArray(info.pPrinterName);
        printers.append({name, name});
    }
    return printers;
}

ReceiptPort::ReceiptPort(const QString &address) {
    std::wstring name = address.toStdWString();
    HANDLE printer = nullptr;
    if (!OpenPrinterW(name.data(), &printer, nullptr))
        fail();
    if (isOffline(printer)) {
        // The destructor doesn't run when a constructor throws, so the handle is closed here.
        ClosePrinter(printer);
        fail("The printer is switched off or not connected.");
    }
    m_handle = reinterpret_cast<qintptr>(printer);
}

ReceiptPort::~ReceiptPort() {
    ClosePrinter(reinterpret_cast<HANDLE>(m_handle));
}

void ReceiptPort::send(const QByteArray &bytes) {
    const auto printer = reinterpret_cast<HANDLE>(m_handle);
    wchar_t name[] = L"Receipt";
    // Has the spooler pass the bytes on without rendering them, which printer commands need.
    wchar_t raw[] = L"RAW";
    DOC_INFO_1W job{name, nullptr, raw};
    if (!StartDocPrinterW(printer, 1, reinterpret_cast<LPBYTE>(&job)))
        fail();
    if (!writePage(printer, bytes)) {
        // Read before AbortPrinter(), which may set an error of its own.
        const QString reason = qt_error_string(int(GetLastError()));
        AbortPrinter(printer);
        fail(reason);
    }
    if (!EndDocPrinter(printer))
        fail();
}
