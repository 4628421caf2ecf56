// What nearly every file of ui/ needs anyway.
#include "core/text/app_localizations.h"

#include <QApplication>
#include <QBoxLayout>
#include <QEvent>
#include <QLabel>
#include <QPainter>
#include <QPointer>
#include <QPushButton>
#include <QWidget>

#include <functional>
#include <optional>
