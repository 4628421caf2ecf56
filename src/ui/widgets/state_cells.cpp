/*
 * Hands out the one shared StateCells, created at the first call.
 */
#include "ui/widgets/state_cells.h"

StateCells &stateCells() {
    static StateCells cells;
    return cells;
}
