#pragma once

#include "core/storage/database.h"

#include <QStringList>

/// The tables and indexes of a company's file, as every file of today's version has them.
namespace Schema {

/// Stored in the file as its `user_version`.
inline constexpr int version = 62;

/// Stands in a new file until the company gets its own name.
inline constexpr const char *placeholderCompanyName = "Your Company Name";
/// And these until it has its own.
inline constexpr const char *placeholderAddress = "123 Street \nCity, State 12345";
inline constexpr const char *placeholderPhone = "9876543210";
inline constexpr const char *placeholderEmail = "info@example.com";
inline constexpr const char *placeholderWebsite = "www.example.com";

/// Fills a new file: tables, indexes and the first rows. Fails when one of the tables is there already.
void create(Database &db, const QString &companyName = placeholderCompanyName);

/// Makes the table unless it is there; `later` names columns that it gets in another step.
void createTable(Database &db, const QString &table, const QStringList &later = {});
/// These make the indexes that are missing.
void createIndex(Database &db, const QString &index);
void createIndexesOf(Database &db, const QString &table);
void addColumn(Database &db, const QString &table, const QString &column);
/// The columns that the file's table should have, but has not.
QStringList missingColumns(Database &db, const QString &table);
/// Makes every table, column and index that is missing.
void complete(Database &db);

/// Whether the file has triggers, views or the like. Ours have none, and one that never ends would hold up
/// the next change for ever.
bool holdsCode(Database &db);

} // namespace Schema
