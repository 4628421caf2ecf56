/*
 * Carries out the requests of Platform with Qt and, where Qt has no means, with calls to Windows
 * or Linux. Dialogs and printing are queued on the parent, open without blocking and report
 * through their `finished` signal. Receipts and speech are handed to a ReceiptPort and a Voice
 * that this object owns. On Windows, native messages lead to followSystem(), which reports a
 * changed theme.
 */
#include "platform/system_platform.h"

#include <QApplication>
#include <QDesktopServices>
#include <QDir>
#include <QFileDialog>
#include <QFileInfo>
#include <QPointer>
#include <QPrintDialog>
#include <QPrinter>
#include <QProcess>
#include <QSettings>
#include <QStandardPaths>
#include <QUrl>

#ifdef Q_OS_WIN
#include <windows.h>
#endif

namespace {

// Opened from the event loop, so that a dialog never runs inside the click that asked for it.
void later(QWidget *parent, std::function<void()> open) {
    // The parent is also the context of the call: if it is destroyed first, `open` is dropped and
    // no answer comes.
    QMetaObject::invokeMethod(parent, std::move(open), Qt::QueuedConnection);
}

void openDialog(QFileDialog *dialog, std::function<void(const FileChoice &)> answer) {
    dialog->setAttribute(Qt::WA_DeleteOnClose);
    QObject::connect(dialog, &QDialog::finished, dialog, [dialog, answer = std::move(answer)](int result) {
        const QStringList files = dialog->selectedFiles();
        // The result decides, because a cancelled dialog may still have a file selected.
        if (result == QDialog::Accepted && !files.isEmpty())
            answer({FileChoice::Result::Chosen, files.first()});
        else
            answer({});
    });
    // Returns at once, unlike exec(); the dialog lives on until it closes and deletes itself.
    dialog->open();
}

// Turns "png" and "jpg" into "*.png *.jpg", the form that name filters expect.
QString patternOf(const QStringList &extensions) {
    QStringList patterns;
    for (const QString &extension : extensions)
        patterns.append("*." + extension);
    return patterns.isEmpty() ? "*" : patterns.join(' ');
}

QString startFolder(QStandardPaths::StandardLocation place) {
    return QStandardPaths::writableLocation(place);
}

// Dark means that the text is lighter than its background: a window of 40 with text of 230 is
// dark, equal values are not.
bool looksDark(const QPalette &palette) {
    return palette.color(QPalette::Window).lightness() < palette.color(QPalette::WindowText).lightness();
}

} // namespace

// The order of the fields matters: isDark() may read m_firstPaletteDark, so that one must be set
// before m_dark. The class name before isDark() spells out that no override is reached from a
// constructor.
SystemPlatform::SystemPlatform()
    : m_firstPaletteDark(looksDark(QGuiApplication::palette())), m_dark(SystemPlatform::isDark()) {
    qApp->installNativeEventFilter(this);
}

SystemPlatform::~SystemPlatform() = default;

void SystemPlatform::chooseSavePath(QWidget *parent, const QString &title, const QString &suggestedName,
                                    const QString &extension,
                                    std::function<void(const FileChoice &)> answer) {
    // Captures copies, since the caller's strings may be gone by the time this runs.
    later(parent, [=] {
        auto *dialog = new QFileDialog(parent, title, startFolder(QStandardPaths::DownloadLocation));
        dialog->setAcceptMode(QFileDialog::AcceptSave);
        dialog->setNameFilter(patternOf({extension}));
        dialog->setDefaultSuffix(extension);
        dialog->selectFile(suggestedName);
        openDialog(dialog, answer);
    });
}

void SystemPlatform::chooseFile(QWidget *parent, const QString &title, const QStringList &extensions,
                                std::function<void(const FileChoice &)> answer) {
    later(parent, [=] {
        auto *dialog = new QFileDialog(parent, title, startFolder(QStandardPaths::DocumentsLocation));
        dialog->setFileMode(QFileDialog::ExistingFile);
        dialog->setNameFilter(patternOf(extensions));
        openDialog(dialog, answer);
    });
}

void SystemPlatform::chooseFolder(QWidget *parent, const QString &title,
                                  std::function<void(const FileChoice &)> answer) {
    later(parent, [=] {
        auto *dialog = new QFileDialog(parent, title, startFolder(QStandardPaths::DocumentsLocation));
        dialog->setFileMode(QFileDialog::Directory);
        dialog->setOption(QFileDialog::ShowDirsOnly);
        openDialog(dialog, answer);
    });
}

bool SystemPlatform::openLink(const QString &link) {
    // Strict mode makes a malformed link invalid instead of mending it. A "file" link fails the
    // check of schemes, so local files have to go through openFile().
    const QUrl url(link, QUrl::StrictMode);
    const bool known = url.scheme() == "http" || url.scheme() == "https" || url.scheme() == "mailto";
    return url.isValid() && known && QDesktopServices::openUrl(url);
}

bool SystemPlatform::openFile(const QString &path) {
    return QFileInfo::exists(path) && QDesktopServices::openUrl(QUrl::fromLocalFile(path));
}

bool SystemPlatform::showInFolder(const QString &path) {
    if (!QFileInfo::exists(path))
        return false;
#ifdef Q_OS_WIN
    // Two arguments, so that quotes for a path with spaces enclose the path alone. True means that
    // Explorer was started, not that it found the file.
    return QProcess::startDetached("explorer.exe", {"/select,", QDir::toNativeSeparators(path)});
#else
    // Opens the folder alone: for "/tmp/a.pdf" that is "/tmp".
    return QDesktopServices::openUrl(QUrl::fromLocalFile(QFileInfo(path).absolutePath()));
#endif
}

void SystemPlatform::print(QWidget *parent, const PrintJob &job, std::function<void(PrintResult)> answer) {
    later(parent, [parent, job, answer = std::move(answer)] {
        // The dialog keeps a bare pointer to the printer. The copy in the `finished` handler keeps
        // the printer alive until the dialog is gone.
        auto printer = std::make_shared<QPrinter>(QPrinter::HighResolution);
        printer->setDocName(job.name);
#ifdef Q_OS_WIN
        // Without any printer the dialog would neither open nor answer.
        if (printer->outputFormat() != QPrinter::NativeFormat)
            return answer(PrintResult::Failed);
#endif
        // Size and orientation are what the dialog starts with. The margins of the job aren't
        // passed on, as it paints on the full page.
        printer->setPageSize(job.page.pageSize());
        printer->setPageOrientation(job.page.orientation());
        printer->setFullPage(true);
        auto *dialog = new QPrintDialog(printer.get(), parent);
        dialog->setMinMax(1, job.pageCount);
#ifdef Q_OS_WIN
        // Wine tells of chosen pages only where the dialog began with a range.
        if (job.pageCount > 1) {
            dialog->setFromTo(1, job.pageCount);
            dialog->setPrintRange(QPrintDialog::PageRange);
        }
#endif
        dialog->setAttribute(Qt::WA_DeleteOnClose);
        QObject::connect(dialog, &QDialog::finished, dialog, [printer, job, answer](int result) {
            if (result != QDialog::Accepted)
                return answer(PrintResult::Cancelled);
            // Set again, because the dialog may have changed the page setup in the meantime.
            printer->setFullPage(true);
            job.paint(*printer);
            // Read after painting, when errors can have shown up. Printed therefore means that Qt
            // reported no error, not that paper came out.
            const bool failed =
                printer->printerState() == QPrinter::Error || printer->printerState() == QPrinter::Aborted;
            answer(failed ? PrintResult::Failed : PrintResult::Printed);
        });
        dialog->open();
    });
}

QList<ReceiptPrinter> SystemPlatform::receiptPrinters() {
    return ReceiptPort::list();
}

void SystemPlatform::connectReceiptPrinter(const QString &address) {
    // The new port is opened before the old one is let go. If opening throws, the old one stays
    // connected.
    m_receiptPort = std::make_unique<ReceiptPort>(address);
}

void SystemPlatform::sendToReceiptPrinter(const QByteArray &bytes) {
    // Needs a successful connectReceiptPrinter() first, with no disconnect since.
    m_receiptPort->send(bytes);
}

void SystemPlatform::disconnectReceiptPrinter() {
    m_receiptPort.reset();
}

void SystemPlatform::speak(const QString &text, const QString &language) {
    // Made at the first use, so a program that never speaks doesn't load a voice. The signal
    // carries the state at the time of the change.
    if (!m_voice)
        m_voice = Voice::make([this] { Q_EMIT speakingChanged(isSpeaking()); });
    m_voice->say(text, language);
}

void SystemPlatform::stopSpeaking() {
    if (m_voice)
        m_voice->stop();
}

bool SystemPlatform::isSpeaking() const {
    return m_voice && m_voice->isSpeaking();
}

void SystemPlatform::playAlertSound() {
    QApplication::beep();
}

bool SystemPlatform::hasVoiceTyping() const {
#ifdef Q_OS_WIN
    return true;
#else
    return false;
#endif
}

void SystemPlatform::startVoiceTyping() {
#ifdef Q_OS_WIN
    const auto key = [](WORD code, DWORD flags) {
        INPUT input{};
        input.type = INPUT_KEYBOARD;
        input.ki.wVk = code;
        input.ki.dwFlags = flags;
        return input;
    };
    // Windows+H opens voice typing. The keys are released in reverse order, and a single
    // SendInput() keeps other keystrokes from slipping in between.
    INPUT keys[] = {key(VK_LWIN, 0), key('H', 0), key('H', KEYEVENTF_KEYUP), key(VK_LWIN, KEYEVENTF_KEYUP)};
    SendInput(UINT(std::size(keys)), keys, sizeof(INPUT));
#endif
}

bool SystemPlatform::isDark() const {
#ifdef Q_OS_WIN
    const QSettings settings(
        R"(HKEY_CURRENT_USER\Software\Microsoft\Windows\CurrentVersion\Themes\Personalize)",
        QSettings::NativeFormat);
    // A missing value counts as light, hence the default of 1.
    return settings.value("AppsUseLightTheme", 1).toInt() == 0;
#else
    // The current palette may already hold the program's own colours, so the answer stays that of
    // the start.
    return m_firstPaletteDark;
#endif
}

std::chrono::milliseconds SystemPlatform::uptime() const {
#ifdef Q_OS_WIN
    return std::chrono::milliseconds(GetTickCount64());
#else
    timespec time{};
    // Unlike CLOCK_MONOTONIC, this clock goes on while the computer sleeps.
    clock_gettime(CLOCK_BOOTTIME, &time);
    // 12 s and 345,678,901 ns give 12,345 ms; the rest is cut off.
    return std::chrono::milliseconds(time.tv_sec * 1000 + time.tv_nsec / 1'000'000);
#endif
}

void SystemPlatform::followSystem() {
    // m_dark is the state last announced. Since the two differ past this point, flipping it gives
    // the current one.
    if (isDark() == m_dark)
        return;
    m_dark = !m_dark;
    Q_EMIT darkChanged(m_dark);
}

// This version of Qt makes no event of the message by which Windows tells of another theme.
bool SystemPlatform::nativeEventFilter(const QByteArray &, [[maybe_unused]] void *message, qintptr *) {
#ifdef Q_OS_WIN
    // The message comes for many settings besides the theme, and followSystem() sorts that out. It
    // is queued so that listeners don't run inside the handling of a native message.
    if (static_cast<const MSG *>(message)->message == WM_SETTINGCHANGE)
        QMetaObject::invokeMethod(this, &SystemPlatform::followSystem, Qt::QueuedConnection);
#endif
    // Lets Qt handle the message as usual.
    return false;
}
