#pragma once

#include <QStringList>

class QWidget;

/// Walks over a window that shows a finished page, and names each control that is cut, covered, out of reach,
/// nameless for screen readers or out of order for Tab. It presses Tab, so the focus is elsewhere afterwards.
QStringList faultsOfPage(QWidget &window);
