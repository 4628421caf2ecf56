#pragma once

#include <QStringList>

class QWidget;

/// Walks over a window that shows a finished page, and names each control that is cut, covered, out of reach,
/// nameless for screen readers or out of order for Tab, and each field that doesn't show what is typed or
/// opens nothing to choose from. Tab and typing leave their traces: take its picture before.
QStringList faultsOfPage(QWidget &window);
