#pragma once

#include "core/records/custom_field_def.h"

#include <QWidget>

class Button;
class Label;
class QVBoxLayout;
class TextField;

/// Adds, renames, moves and removes the fields that a company defines for itself. It stores nothing.
class CustomFieldDefsEditor : public QWidget {
    Q_OBJECT

public:
    struct Options {
        QString idPrefix;
        QString newFieldHint;
        bool showPdfToggle = false;
        std::optional<int> maxFields = {};
    };

    CustomFieldDefsEditor(const QList<CustomFieldDef> &definitions, const Options &options);

Q_SIGNALS:
    /// The whole list, after every change.
    void changed(const QList<CustomFieldDef> &definitions);

private:
    /// Rows are kept and moved together with their definitions, so the focus isn't lost.
    struct Row {
        QWidget *widget;
        Button *up;
        Button *down;
        Button *print;
    };

    Row makeRow(const QString &shown);
    int indexOf(const QWidget *row) const;
    bool isFull() const;
    void add();
    void move(int from, int by);
    void remove(int index);
    void showDefinitions();
    void tell();

    const Options m_options;
    QList<CustomFieldDef> m_definitions;
    QList<Row> m_rows;
    QVBoxLayout *m_list;
    TextField *m_newLabel;
    Button *m_add;
    Label *m_full;
};
