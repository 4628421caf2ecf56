#pragma once

#include <QWidget>

class Label;
class QHBoxLayout;

/// The bar over a page: its title, a line below it where there is one, and what can be done at its end. It is
/// dark in both themes, so its buttons are set `onInk`.
class PageHeader : public QWidget {
public:
    explicit PageHeader(const QString &title, const QString &line = {});

    void setTitle(const QString &title);
    void setLine(const QString &line);
    /// For the header over a rail, which stands beside that of the page.
    void setMuted();

    /// Adds a back arrow before the title. It calls `back`, or `PageStack::back` by default.
    void addBackArrow(std::function<void()> back = {});

    /// Right after the title.
    void addBesideTitle(QWidget *widget);
    void addInMiddle(QWidget *widget);
    /// At the end, in the order they are added.
    void add(QWidget *widget);

protected:
    void paintEvent(QPaintEvent *event) override;

private:
    Label *m_title;
    Label *m_line;
    QHBoxLayout *m_row;
    QHBoxLayout *m_start;
    QHBoxLayout *m_end;
};
