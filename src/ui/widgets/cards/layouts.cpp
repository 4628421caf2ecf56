/*
 * Creates box layouts that are installed on the given widget, which then owns them, and clears
 * their margins.
 */
#include "ui/widgets/cards/layouts.h"

namespace {

// The template keeps the concrete type, so callers need no cast.
template <class Layout>
Layout *withoutMargins(Layout *layout, int spacing) {
    layout->setContentsMargins(0, 0, 0, 0);
    layout->setSpacing(spacing);
    return layout;
}

} // namespace

QVBoxLayout *rowsIn(QWidget *widget, int spacing) {
    return withoutMargins(new QVBoxLayout(widget), spacing);
}

QHBoxLayout *columnsIn(QWidget *widget, int spacing) {
    return withoutMargins(new QHBoxLayout(widget), spacing);
}
