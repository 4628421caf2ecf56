#pragma once

#include <QList>
#include <QString>

struct ReceiptPrinter {
    /// As the user reads it.
    QString name;
    /// As the system knows it.
    QString address;
};

/// The open way to a USB receipt printer: the print spooler on Windows, a device file elsewhere. Every call
/// may wait for the printer, and throws with the system's reason.
class ReceiptPort {
public:
    static QList<ReceiptPrinter> list();

    explicit ReceiptPort(const QString &address);
    ~ReceiptPort();
    ReceiptPort(const ReceiptPort &) = delete;
    ReceiptPort &operator=(const ReceiptPort &) = delete;

    /// The bytes reach the printer as they are.
    void send(const QByteArray &bytes);

private:
    qintptr m_handle;
};
