#pragma once

#include "core/records/user.h"
#include "ui/widgets/overlays/page_work.h"

/// Moves bills and suppliers to their trash, which only administrators may do, and restores them, which
/// everybody may.

using ChangeById = void (*)(Database &db, const QString &id);

void moveToTrash(const PageWork &work, const User &user, const QString &question, ChangeById move,
                 const QString &id, const QString &moved);

struct TrashedRecord {
    QString id;
    QString title;
    QString line;
};

struct PurchaseTrash {
    QString icon;
    QList<TrashedRecord> (*read)(Database &db);
    ChangeById restore;
    QString restored;
};

void showPurchaseTrash(const PageWork &work, const PurchaseTrash &trash);
