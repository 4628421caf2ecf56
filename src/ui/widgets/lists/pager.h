#pragma once

#include "ui/widgets/controls/button.h"

class DropDown;
class Label;

/// Leads through the pages of a list and says how many rows one has.
class Pager : public QWidget {
    Q_OBJECT

public:
    enum class Form {
        Buttons, ///< "Previous" and "Next" with their names
        Arrows,  ///< small arrows around the page's number
    };

    struct Position {
        int page = 0;
        int pageSize = 10;
        int total = 0;

        int pages() const { return std::max(1, (total + pageSize - 1) / pageSize); }
    };

    /// `range` says "Showing 1 to 10 of 186 customers".
    using Range = std::function<QString(int first, int last, int total)>;

    explicit Pager(Form form, Range range = {});

    /// For lists whose pages have one size.
    void hideSizes();

    void setPosition(const Position &position);
    const Position &position() const { return m_position; }

Q_SIGNALS:
    /// The user wants another page, or another size, which leads to the first page.
    void chosen(int page, int pageSize);

protected:
    void paintEvent(QPaintEvent *event) override;

private:
    Form m_form;
    Range m_range;
    Position m_position;
    Label *m_rangeLabel;
    Label *m_sizeLabel;
    DropDown *m_size;
    Button *m_previous;
    Button *m_next;
    QWidget *m_number;
    Label *m_of;
};
