#pragma once

#include <QList>
#include <QString>

/// The keys of the program, as the help pages list them.
namespace AppShortcuts {

struct Row {
    QString keys;
    QString description;
};

QList<Row> all();

} // namespace AppShortcuts
