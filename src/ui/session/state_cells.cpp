#include "ui/session/state_cells.h"

StateCells &stateCells() {
    static StateCells cells;
    return cells;
}
