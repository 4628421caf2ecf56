#pragma once

#include <QString>
#include <QUuid>

/// A fresh id for a row.
inline QString newId() {
    return QUuid::createUuid().toString(QUuid::WithoutBraces);
}
