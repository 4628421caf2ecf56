#pragma once

#include "core/records/user.h"
#include "core/storage/jobs/ask.h"
#include "core/text/app_localizations.h"
#include "pictures.h"
#include "support/rows.h"
#include "ui/shell/main_pages.h"
#include "ui/widgets/pages/page_stack.h"

/// The way to what a picture shows, as a user would go it. A step that can't be taken ends the program.

using Texts = AppLocalizations;
/// A text that is looked up when the picture's language is known.
using TextOf = QString (Texts::*)() const;
using Step = std::function<void(QWidget &window)>;

/// The first account of every company.
inline const User owner{.id = "user-001", .username = "Asha Patel", .userType = "admin"};
inline const User clerk{.id = "2", .username = "Asha Patel", .userType = "user"};

/// Returns when every job has answered and everything has found its place.
void settle();

/// Both return when the work is done.
void onFile(std::function<void(DatabaseHelper &)> work);
void onDatabase(std::function<void(Database &)> work);
void fillShop(int documents = 120);

/// A window that shows one page.
QWidget *windowWith(PageStack::Builder page);
QWidget *mainWindowOn(MainPage::Number page, const User &user = owner);
QWidget *pageIn(const QWidget &window);

/// Takes the step, if there is one, when the window is shown and has loaded.
QWidget *after(QWidget *window, Step step);

/// In the uppermost dialog, or on the page.
Step pressing(TextOf text);
/// For a text that is the same in all languages.
Step pressing(const QString &text);
Step inRow(int row, TextOf action);
/// The second when all that the first has started is done.
Step operator+(Step first, Step second);
