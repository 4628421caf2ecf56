// What nearly every file of documents/ needs anyway.
#include <QColor>
#include <QFont>
#include <QList>
#include <QPainter>
#include <QRectF>
#include <QString>

#include <algorithm>
#include <functional>
#include <memory>
#include <optional>
