#pragma once

#include <QList>
#include <QString>

class QLayout;

/// The keyboard shortcuts of the program, as the help pages list them.
namespace AppShortcuts {

struct Row {
    QString keys;
    QString description;
};

QList<Row> all();
/// A table of all shortcuts: keys and description.
QLayout *table();

} // namespace AppShortcuts
