/*
 * Provides the building blocks for pictures: filling the database, opening windows and acting in
 * them. Work on data and steps in a window both lean on settle(), which runs the event loop by
 * hand until the database jobs are idle and the layout has come to rest.
 */
#include "steps.h"

#include "core/text/amount_format.h"
#include "core/text/app_date.h"
#include "sample_company.h"
#include "ui/session/session.h"
#include "ui/shell/dashboard_screen.h"

#include <QTimer>

// Counts twenty idle rounds in a row: a job seen in round 12 sets the count back to 0, so its
// answer gets the full number of rounds too.
void settle() {
    // A new size goes up one level of widgets at a time, also after the last answer.
    for (int level = 0; level < 20; level = DatabaseJobs::idle() ? level + 1 : 0)
        QCoreApplication::processEvents();
    // Outside an event loop nobody else does.
    QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
}

void onFile(std::function<void(DatabaseHelper &)> work) {
    changeFile(
        qApp, std::move(work), [] {}, [](const Failure &failure) { qFatal("%s", qPrintable(failure.text)); });
    settle();
}

void onDatabase(std::function<void(Database &)> work) {
    onFile([work](DatabaseHelper &helper) { work(helper.database()); });
}

void fillShop(int documents) {
    onDatabase([=](Database &db) { fillSampleCompany(db, {.documents = documents, .now = AppDate::now()}); });
    AmountFormat::setStyle(AmountSeparator::indian);
}

QWidget *windowWith(PageStack::Builder page) {
    auto *window = new QWidget;
    auto *layout = new QVBoxLayout(window);
    layout->setContentsMargins(0, 0, 0, 0);
    auto *pages = new PageStack;
    layout->addWidget(pages);
    pages->push(std::move(page));
    return window;
}

QWidget *mainWindowOn(MainPage::Number page, const User &user) {
    Session::instance().setUser(user);
    return windowWith([page] { return new DashboardScreen(std::make_shared<int>(page)); });
}

QWidget *pageIn(const QWidget &window) {
    return window.findChild<PageStack *>()->currentWidget();
}

QWidget *after(QWidget *window, Step step) {
    if (step)
        QTimer::singleShot(0, window, [=] {
            settle();
            step(*window);
        });
    return window;
}

Step pressing(TextOf text) {
    return [=](QWidget &window) { press(window, (Texts::of().*text)()); };
}

Step pressing(const QString &text) {
    return [=](QWidget &window) { press(window, text); };
}

Step inRow(int row, TextOf action) {
    return [=](QWidget &window) { runRowAction(window, row, (Texts::of().*action)()); };
}

Step operator+(Step first, Step second) {
    // Both steps are called unchecked, so neither may be empty, unlike the one given to after().
    return [=](QWidget &window) {
        first(window);
        settle();
        second(window);
    };
}
