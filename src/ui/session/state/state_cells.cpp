#include "ui/session/state/state_cells.h"

StateCells &stateCells() {
    static StateCells cells;
    return cells;
}
