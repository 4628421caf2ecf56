#pragma once

#include "core/storage/jobs/ask.h"
#include "support/buttons.h"
#include "support/settle.h"
#include "ui/widgets/overlays/message_bars.h"
#include "ui/widgets/overlays/overlay.h"

#include <QLabel>
#include <QLineEdit>
#include <QTest>

#include <gtest/gtest.h>

/// A page in a window, and a new company's file behind it.
class CompanyPage : public testing::Test {
protected:
    CompanyPage() {
        static int companies = 0;
        changeFile(
            &page,
            [file = QString("page%1.db").arg(++companies)](DatabaseHelper &helper) {
                helper.switchToFile(file);
            },
            [] {}, {});
        settle();
        page.resize(1366, 900);
        page.show();
        page.activateWindow();
    }

    /// Runs a writing job and waits for its result.
    template <class Job>
    auto inDatabase(Job job) {
        const FailureHandler fail = [](const Failure &failure) { ADD_FAILURE() << qPrintable(failure.text); };
        using Result = std::invoke_result_t<Job, Database &>;
        if constexpr (std::is_void_v<Result>) {
            change(
                &page, std::move(job), [] {}, fail);
            settle();
        } else {
            std::optional<Result> result;
            change(
                &page, std::move(job), [&](auto value) { result = std::move(value); }, fail);
            settle();
            return std::move(result).value();
        }
    }

    /// In the uppermost dialog, or on the page. What it starts is done when this returns.
    void press(const QString &name) {
        const QWidget *above = Overlay::top(&page);
        QAbstractButton *button = findButton(above ? *above : page, name);
        ASSERT_TRUE(button) << qPrintable(name);
        button->click();
        finish();
    }

    /// The visible field with this label.
    QLineEdit *field(const QString &label) {
        for (QLineEdit *edit : page.findChildren<QLineEdit *>())
            if (edit->accessibleName() == label && edit->isVisible())
                return edit;
        return nullptr;
    }

    /// In place of what stands there.
    void type(const QString &label, const QString &text) {
        ASSERT_TRUE(field(label)) << qPrintable(label);
        field(label)->setFocus();
        field(label)->selectAll();
        QTest::keyClicks(field(label), text);
        settle();
    }

    static void finish() {
        // The answer of a job may start the next one.
        for (int i = 0; i < 4; ++i)
            settle();
    }

    /// The messages at the foot of the window, and takes them away.
    QStringList messages() {
        QStringList texts;
        for (const QLabel *label : MessageBars::of(&page).findChildren<QLabel *>())
            if (label->isVisibleTo(&page) && !label->text().isEmpty())
                texts.append(label->text());
        MessageBars::of(&page).clear();
        QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
        return texts;
    }

    QWidget page;
};
