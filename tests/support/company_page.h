#pragma once

#include "support/window_test.h"

/// A page in a window, and a new company's file behind it.
class CompanyPage : public WindowTest<QWidget> {
protected:
    CompanyPage() {
        changeFile(
            &page, [](DatabaseHelper &helper) { helper.switchToFile("company.db"); }, [] {}, unexpected);
        settle();
    }

    /// Fills the window with it; it has loaded when this returns.
    template <class Page>
    Page *show(Page *screen) {
        screen->setParent(&page);
        screen->resize(page.size());
        screen->show();
        finish();
        return screen;
    }
};
