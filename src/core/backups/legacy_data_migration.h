#pragma once

#include "core/storage/jobs/database_helper.h"
#include "core/text/stored_texts.h"

enum class MigrationStatus { none, copied, done, skipped, failed };

template <>
inline constexpr StoredText<MigrationStatus> storedTexts<MigrationStatus>[] = {
    {MigrationStatus::none, "none"},
    {MigrationStatus::copied, "copied"},
    {MigrationStatus::done, "done"},
    {MigrationStatus::skipped, "skipped"},
    {MigrationStatus::failed, "failed"}};

/// Takes over the folder of the earlier program, once: packs it into a ZIP file, copies it, and deletes it
/// when the copy has been opened. A marker file tells how far it has come, and a log what happened. Neither
/// phase ever throws; a copying that failed is tried again until something has been entered here.
struct LegacyDataMigration {
    QString targetDir;
    /// Where the earlier program may have kept its data. No other folder is ever deleted.
    QStringList legacyDirs;
    /// Why the copying failed.
    QString failure = {};

    static LegacyDataMigration forCurrentPlatform();

    MigrationStatus status() const;
    MigrationStatus runCopyPhase();
    MigrationStatus finalizeAfterSuccessfulOpen() const;
};

/// Where the program starts: opens the active company, with the earlier program's companies among the others.
/// Answers why those could not be taken over, or nothing.
QString openCompanyAtStart(DatabaseHelper &helper);
