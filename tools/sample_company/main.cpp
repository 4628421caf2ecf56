/*
 * Command line tool that writes a company file with a made-up shop and two accounts. It checks the
 * options, refuses a path that is taken, sets the program's clock, opens the file, fills it and
 * adds the accounts last. The passwords go to standard output. Option values it rejects give exit
 * code 2, an existing file or an exception gives 1.
 */
#include "core/accounts/user_service.h"
#include "core/storage/schema/company_file.h"
#include "core/text/app_date.h"
#include "sample_company.h"

#include <QCommandLineParser>
#include <QCoreApplication>
#include <QFileInfo>
#include <QRandomGenerator>

#include <cstdio>

namespace {

// Draws from the system generator, not from the seed, so two runs with the same seed give the same
// shop but other passwords. The alphabet has no i, l, o, 0 or 1, which are easily misread.
QString randomPassword() {
    const QString letters = "abcdefghjkmnpqrstuvwxyz23456789";
    QString password;
    while (password.size() < 12)
        password += letters[QRandomGenerator::system()->bounded(letters.size())];
    return password;
}

void addAccounts(Database &db) {
    const QString owner = randomPassword();
    const QString clerk = randomPassword();
    db.transaction([&] {
        UserService::claimAccount(db, "owner", owner);
        UserService::insertUser(db, {.id = "user-002", .username = "clerk", .password = clerk});
    });
    // This code shows the passwords nowhere else, and only once the transaction has returned.
    std::printf("Administrator: owner, password %s\nOrdinary user: clerk, password %s\n", qPrintable(owner),
                qPrintable(clerk));
}

} // namespace

/// Writes the file of a company to try the program with.
int main(int argc, char **argv) {
    const QCoreApplication app(argc, argv);
    QCommandLineParser options;
    options.setApplicationDescription("Writes a company's file with a believable shop.");
    options.addHelpOption();
    options.addOptions({{"documents", "How many sales documents there are.", "number", "200"},
                        {"seed", "Another number gives another shop.", "number", "1"},
                        {"today", "The day of the last document, as 2026-11-26.", "day"}});
    options.addPositionalArgument("file", "The file, which must not exist.");
    options.process(app);

    const QString file = options.positionalArguments().value(0);
    // Without --today the dates follow the current day, so a repeatable shop needs both --seed and
    // --today.
    const auto today = options.isSet("today") ? AppDate::parse(options.value("today")) : AppDate::now();
    bool isCount = false;
    bool isSeed = false;
    const int documents = options.value("documents").toInt(&isCount);
    const quint32 seed = options.value("seed").toUInt(&isSeed);
    // showHelp ends the process, so `today` holds a value from here on. Zero documents are
    // accepted, negative numbers are not.
    if (file.isEmpty() || !today || !isCount || !isSeed || documents < 0)
        options.showHelp(2);
    if (QFileInfo::exists(file)) {
        std::fprintf(stderr, "%s is there already\n", qPrintable(file));
        return 1;
    }
    try {
        // Only the day is taken over. The time is always 18:30 UTC, so the hour of the run leaves
        // no trace in `now`.
        const QDateTime now(today->date(), QTime(18, 30), Qt::UTC);
        AppDate::setNow(now);
        const auto db = openCompanyFile(file);
        fillSampleCompany(*db, {.documents = documents, .seed = seed, .now = now});
        addAccounts(*db);
    } catch (const std::exception &failure) {
        std::fprintf(stderr, "%s\n", failure.what());
        return 1;
    }
}
