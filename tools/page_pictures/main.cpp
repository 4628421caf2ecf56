/*
 * Draws pictures to PNG files, with the same program playing two parts. Started normally, it works
 * out the list of shots and runs itself once for each, several at a time, adding "--only" and the
 * name of the shot. Started with "--only", it builds the same list, finds that one shot, draws it
 * against an empty temporary data folder and ends. The exit code carries the result back: 0 for
 * success, 1 for a failure, 2 when nothing matches.
 */
#include "core/storage/disk/folders.h"
#include "core/text/app_date.h"
#include "page_check.h"
#include "papers/papers.h"
#include "side_by_side.h"
#include "steps.h"
#include "ui/session/language.h"
#include "ui/shell/application.h"
#include "ui/theme/theme.h"
#include "ui/widgets/fields/search_field.h"

#include <QCommandLineParser>
#include <QDir>
#include <QTemporaryDir>
#include <QThread>

#include <cstdio>

namespace {

/// What the command line asks for.
struct Order {
    QString folder;
    QString name;
    QStringList languages;
    QStringList themes;
};

/// One file to draw.
struct Shot {
    // Unique among the shots, as it is both the name of the file and what "--only" is compared
    // with.
    QString name;
    std::function<bool()> draw;
};

// Succeeds only if the file was written and the page has no faults. The picture is saved before
// the faults are looked for, so a faulty page can still be looked at.
bool draw(const Picture &picture, QSize size, const QString &file) {
    const std::unique_ptr<QWidget> page(picture.build());
    page->setFixedSize(size);
    page->show();
    page->activateWindow();
    // Pages post part of their work to the event loop, so the picture must not be taken before
    // this.
    settle();
    const bool saved = page->grab(QRect(QPoint(), size)).save(file);
    std::printf("%s%s\n", qPrintable(file), saved ? "" : ": could not be written");
    const QStringList faults = faultsOfPage(*page);
    for (const QString &fault : faults)
        std::printf("%s: %s\n", qPrintable(QFileInfo(file).baseName()), qUtf8Printable(fault));
    return saved && faults.isEmpty();
}

QList<Shot> shotsOf(const Picture &picture, const QString &folder, const QString &language,
                    const QString &theme) {
    // The outer lambda refers to the locals and is used only within this function. The inner one
    // is kept and called later, so it copies what it needs.
    const auto shot = [&](QSize size, const QString &ending) {
        // English is left out of the name: "terms" in dark gives "terms-dark", and in Hindi
        // "terms-hi-dark".
        const QString name = picture.name + (language == "en" ? "" : '-' + language) + '-' + theme + ending;
        return Shot{name, [=] {
                        // Language and theme are set before draw() builds the page, so the widgets
                        // are made with both in place.
                        useLanguage(language);
                        Theme::setDark(theme == "dark");
                        return draw(picture, size, folder + '/' + name + ".png");
                    }};
    };
    QList<Shot> shots{shot(picture.size, "")};
    // A picture of size `laptop` becomes exactly 1280 by 650. One of size `laptopPage` keeps its
    // difference from `laptop` at the smaller size.
    if (picture.size == laptop || picture.size == laptopPage)
        shots.append(shot(picture.size - laptop + QSize(1280, 650), "-scaled"));
    if (picture.alsoSmall)
        shots.append(shot({600, 400}, "-small"));
    return shots;
}

// Papers are drawn once each, whatever languages and themes were asked for; pages once for every
// pairing of the two.
QList<Shot> shotsOf(const Order &order) {
    QList<Shot> shots;
    for (const Paper &paper : papers())
        if (paper.name.startsWith(order.name))
            shots.append({paper.name, [=] { return drawPaper(paper, order.folder); }});
    for (const Picture &picture : pictures())
        if (QString(picture.name).startsWith(order.name))
            for (const QString &language : order.languages)
                for (const QString &theme : order.themes)
                    shots += shotsOf(picture, order.folder, language, theme);
    return shots;
}

bool drawInNewInstallation(const Shot &shot) {
    // Has to live until the drawing is done, as the folder is deleted with it.
    const QTemporaryDir data;
    Folders::setRoot(data.path());
    QvMotion::setReduced(true);
    SearchField::setPauses(false);
    return shot.draw();
}

} // namespace

/// Writes a PNG of every page, in light and dark and in several languages, and the printed papers. Each is
/// drawn by a process of its own, so that none sees what another has left behind.
int main(int argc, char **argv) {
    // Must be set before the application object exists, since Qt picks its platform plugin there.
    // A value from outside is kept.
    if (!qEnvironmentVariableIsSet("QT_QPA_PLATFORM"))
        qputenv("QT_QPA_PLATFORM", "offscreen");
    // A step that can't be taken ends the program.
    qputenv("QT_FATAL_CRITICALS", "1");
    const Application app(argc, argv);
    QCommandLineParser options;
    options.setApplicationDescription("Writes a picture of every page.");
    options.addHelpOption();
    options.addOptions(
        {{"name", "Only pages whose name begins so.", "name"},
         {"language", "The languages, with commas between them.", "codes", "en,hi"},
         {"theme", "The themes.", "themes", "light,dark"},
         {"jobs", "How many are drawn at once.", "number", QString::number(QThread::idealThreadCount())},
         {"only", "Only this one, and in this process: \"terms-dark\".", "picture"}});
    options.addPositionalArgument("folder", "Where the pictures go.");
    options.process(app);
    const Order order{.folder = options.positionalArguments().value(0, "page_pictures"),
                      .name = options.value("name"),
                      .languages = options.value("language").split(','),
                      .themes = options.value("theme").split(',')};
    // Fixes the clock, so that dates are the same on every run. Each child process passes here as
    // well.
    AppDate::setNow(QDateTime(QDate(2026, 11, 26), QTime(11, 42), Qt::UTC));
    QDir().mkpath(order.folder);

    QList<QStringList> runs;
    for (const Shot &shot : shotsOf(order)) {
        // The child gets here by the same options as its parent, so it finds its shot in an equal
        // list. By hand, "--only" has to name a shot that the other filters let through.
        if (shot.name == options.value("only"))
            return drawInNewInstallation(shot) ? 0 : 1;
        // The program's own path is dropped and the rest passed on. The name comes last, which the
        // report of failures below relies on.
        runs.append(app.arguments().mid(1) << "--only" << shot.name);
    }
    // An "--only" that matched nothing ends here. Without the second test it would start a process
    // for every shot.
    if (runs.isEmpty() || options.isSet("only")) {
        std::fprintf(stderr, "There is no such picture.\n");
        return 2;
    }
    const QList<QStringList> failed =
        runSideBySide(app.applicationFilePath(), runs, options.value("jobs").toInt());
    for (const QStringList &arguments : failed)
        std::fprintf(stderr, "Failed: %s\n", qPrintable(arguments.last()));
    return failed.isEmpty() ? 0 : 1;
}
