#pragma once

#include "ui/widgets/pages/page_stack.h"

/// Returns when every job has answered and everything has found its place.
void settle();

/// Does something with a window once it is shown.
QWidget *then(QWidget *window, std::function<void(QWidget &)> work);

/// A window that shows one page.
QWidget *windowWith(PageStack::Builder page);

/// The main window of an administrator, opened on one of its pages.
QWidget *mainWindowOn(int page);

/// The pages of the frame itself.
QWidget *splashPicture();
QWidget *termsPicture();
QWidget *legalTextPicture();
QWidget *collapsedSidebarPicture();
QWidget *companyMenuPicture();
QWidget *messageBarsPicture();
QWidget *confirmPicture();
