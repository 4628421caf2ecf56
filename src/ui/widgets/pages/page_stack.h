#pragma once

#include "ui/widgets/pages/leave_guard.h"

#include <QStackedWidget>

#include <memory>
#include <vector>

/// The pages of the one window, one above the other. It owns every page: a builder makes it, the stack
/// deletes it. After a change of language all pages are built again, so a page that keeps typed text gets its
/// form struct from the builder. What stands above a page (dialogs, side panels) belongs to it: a page pushed
/// from a dialog covers the dialog until it closes.
class PageStack : public QStackedWidget {
    Q_OBJECT

public:
    using Builder = std::function<QWidget *()>;

    explicit PageStack(QWidget *parent = nullptr);
    ~PageStack() override;

    /// The stack of the window that shows `widget`.
    static PageStack &of(const QWidget *widget);

    void push(Builder builder);
    /// Takes the place of the page that holds `page`.
    void replace(const QWidget *page, Builder builder);
    void replaceAll(Builder builder);

    /// Closes the page that holds `page` without asking.
    void close(const QWidget *page);
    /// Leaves the top page after asking it. For the back arrow, Alt+Left and the mouse's back button.
    void back();

    /// True while the page that holds `page` is still part of the stack.
    bool shows(const QWidget *page) const;
    bool canGoBack() const;

    /// The user can't go back from this page.
    void refuseBack(const QWidget *page);

    /// Asks before `page` is left.
    void setLeaveQuestion(QWidget *page, LeaveGuard::Question question);
    /// Asks every page, from the uppermost down, and stops at the first no.
    void askToLeaveAll(std::function<void()> leave);

    void rebuild();

protected:
    void keyPressEvent(QKeyEvent *event) override;
    void mousePressEvent(QMouseEvent *event) override;

private:
    struct Entry;

    Entry *entryOf(const QWidget *page) const;
    void add(Builder builder);
    void drop(std::vector<std::unique_ptr<Entry>>::iterator entry);
    void showTop();
    void returnToTop();
    void askFrom(size_t count, std::function<void()> leave);

    std::vector<std::unique_ptr<Entry>> m_entries;
    /// Set while a lower page is shown because it asks; true once that was answered.
    std::shared_ptr<bool> m_asking;
};

/// Builds a page. If that throws, the page only shows an error, and the rest of the program stays usable.
QWidget *buildPage(const PageStack::Builder &builder);

/// Gives a page that has just opened the focus: where its proxy says, or else its first control below the
/// header.
void focusPage(QWidget *page);
