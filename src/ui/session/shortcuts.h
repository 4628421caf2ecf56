#pragma once

#include <QList>
#include <QString>

class QLayout;

/// The keys of the program, as the help pages list them.
namespace AppShortcuts {

struct Row {
    QString keys;
    QString description;
};

QList<Row> all();
/// All of them, the keys beside what they do.
QLayout *table();

} // namespace AppShortcuts
