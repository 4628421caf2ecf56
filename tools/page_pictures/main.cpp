#include "core/storage/ask.h"
#include "core/storage/folders.h"
#include "core/text/app_date.h"
#include "papers.h"
#include "pictures.h"
#include "test_catalogue.h"
#include "ui/theme/theme.h"

#include <QApplication>
#include <QCommandLineParser>
#include <QDir>
#include <QTemporaryDir>

#include <cstdio>

namespace {

void settle() {
    do
        // A new size goes up one level of widgets at a time.
        for (int level = 0; level < 20; ++level)
            QCoreApplication::processEvents();
    while (!DatabaseJobs::idle());
    // Outside an event loop nobody else does.
    QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
}

bool draw(const Picture &picture, QSize size, const QString &file) {
    const std::unique_ptr<QWidget> page(picture.build());
    page->resize(size);
    page->show();
    page->activateWindow();
    settle();
    const bool saved = page->grab(QRect(QPoint(), size)).save(file);
    std::printf("%s%s\n", qPrintable(file), saved ? "" : ": could not be written");
    return saved;
}

} // namespace

/// Writes a PNG of every page, in light and dark, in English and in long texts of other scripts, and the
/// printed papers.
int main(int argc, char **argv) {
    if (!qEnvironmentVariableIsSet("QT_QPA_PLATFORM"))
        qputenv("QT_QPA_PLATFORM", "offscreen");
    const QApplication app(argc, argv);
    QCommandLineParser options;
    options.setApplicationDescription("Writes a picture of every page.");
    options.addHelpOption();
    options.addOptions(
        {{"name", "Only pages whose name begins so.", "name"}, {"language", "Only en or hi.", "language"}});
    options.addPositionalArgument("folder", "Where the pictures go.");
    options.process(app);
    const QString folder = options.positionalArguments().value(0, "page_pictures");
    const QString name = options.value("name");
    const QString language = options.value("language");

    const QTemporaryDir data;
    Folders::setRoot(data.path());
    AppDate::setNow(QDateTime(QDate(2026, 11, 26), QTime(11, 42), Qt::UTC));
    Theme::install();
    QvMotion::setReduced(true);
    QDir().mkpath(folder);

    bool allSaved = true;
    for (const Paper &paper : papers())
        if (paper.name.startsWith(name))
            allSaved &= drawPaper(paper, folder);
    for (const bool hindi : {false, true}) {
        if (!language.isEmpty() && language != (hindi ? "hi" : "en"))
            continue;
        AppLocalizations::use(hindi ? TestCatalogue::of() : lookupAppLocalizations("en"));
        for (const bool dark : {false, true}) {
            Theme::setDark(dark);
            for (const Picture &picture : pictures()) {
                if (!QString(picture.name).startsWith(name))
                    continue;
                const QString file =
                    QString("%1/%2%3%4")
                        .arg(folder, picture.name, hindi ? "-hi" : "", dark ? "-dark" : "-light");
                allSaved &= draw(picture, picture.size, file + ".png");
                if (picture.alsoSmall)
                    allSaved &= draw(picture, {600, 400}, file + "-small.png");
            }
        }
    }
    return allSaved ? 0 : 1;
}
