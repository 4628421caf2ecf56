#pragma once

class TableView;

/// Tells screen readers of a table's painted rows: a list whose entries can be read, ticked and pressed.
namespace TableAccessible {

void install();
void rowsChanged(TableView *table);
void currentChanged(TableView *table);
void tickChanged(TableView *table, int row);

} // namespace TableAccessible
