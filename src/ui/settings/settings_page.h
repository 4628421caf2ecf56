#pragma once

#include "ui/widgets/cards/scroll_area.h"

#include <QBoxLayout>

class PageHeader;

/// Cards one below the other in the middle of a page that scrolls.
class SettingsColumn : public ScrollArea {
public:
    explicit SettingsColumn(int widest = 900);

    QVBoxLayout *rows() const { return m_rows; }

private:
    QVBoxLayout *m_rows;
};

/// A page of the settings: its title bar, and what is added to `body` below it.
class SettingsPage : public QWidget {
protected:
    explicit SettingsPage(const QString &title, const QString &line = {});

    PageHeader *header() const { return m_header; }

    QVBoxLayout *body() const { return static_cast<QVBoxLayout *>(layout()); }

private:
    PageHeader *m_header;
};
