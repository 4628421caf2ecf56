#pragma once

#include "support/rows.h"
#include "support/settle.h"
#include "support/unexpected.h"
#include "ui/widgets/overlays/message_bars.h"
#include "ui/widgets/overlays/overlay.h"

#include <QTest>

#include <gtest/gtest.h>

/// A window, and what a user does in it. Whatever an action starts is done when it returns.
template <class Window>
class WindowTest : public testing::Test {
protected:
    WindowTest() {
        page.resize(1366, 900);
        page.show();
        page.activateWindow();
    }

    /// Runs a writing job and waits for its result.
    template <class Job>
    auto inDatabase(Job job) {
        using Result = std::invoke_result_t<Job, Database &>;
        if constexpr (std::is_void_v<Result>) {
            change(
                &page, std::move(job), [] {}, unexpected);
            settle();
        } else {
            std::optional<Result> result;
            change(
                &page, std::move(job), [&](auto value) { result = std::move(value); }, unexpected);
            settle();
            return std::move(result).value();
        }
    }

    void run(const QString &sql) {
        inDatabase([sql](Database &db) { db.execute(sql); });
    }

    QAbstractButton *button(const QString &name) const { return findButton(page, name); }

    /// In the uppermost dialog, or on the page.
    void press(const QString &name) {
        ::press(page, name);
        finish();
    }

    /// In the uppermost dialog when it has one, else on the page.
    QLineEdit *field(const QString &label) const {
        const QWidget *above = Overlay::top(&page);
        QLineEdit *found = above ? findField(*above, label) : nullptr;
        return found ? found : findField(page, label);
    }

    /// In place of what stands there.
    void type(const QString &label, const QString &text) {
        ASSERT_TRUE(field(label)) << qPrintable(label);
        UserInput::click(field(label));
        UserInput::press(page, Qt::Key_A, Qt::ControlModifier);
        if (text.isEmpty())
            UserInput::press(page, Qt::Key_Delete);
        UserInput::type(page, text);
        settle();
    }

    /// In a field that offers a list while one types.
    void pick(const QString &label, const QString &typed) {
        type(label, typed);
        key(Qt::Key_Return);
    }

    void key(Qt::Key key, Qt::KeyboardModifiers modifiers = {}) {
        UserInput::press(page, key, modifiers);
        finish();
    }

    void act(const QString &action, int row = 0) {
        runRowAction(page, row, action);
        finish();
    }

    void fromMenu(const QString &menu, const QString &entry) {
        chooseFromMenu(page, menu, entry);
        finish();
    }

    bool says(const QString &label) const { return labelsIn(page).contains(label); }

    /// Everything that can be read in the window, a line for each control or row.
    std::string shown() const {
        finish();
        QStringList lines;
        for (QWidget *widget : page.template findChildren<QWidget *>()) {
            if (!widget->isVisible())
                continue;
            lines << widget->accessibleName() << widget->property("text").toString();
            if (const auto *table = qobject_cast<TableView *>(widget))
                for (int row = 0; row < table->rowCount(); ++row)
                    lines << table->rowText(row);
        }
        lines.removeAll(QString());
        return lines.join('\n').toStdString();
    }

    static void finish() {
        // The answer of a job may start the next one.
        for (int i = 0; i < 4; ++i)
            settle();
    }

    /// The messages at the foot of the window, and takes them away.
    QStringList messages() {
        QStringList texts;
        for (const QLabel *label : MessageBars::of(&page).template findChildren<QLabel *>())
            if (label->isVisibleTo(&page) && !label->text().isEmpty())
                texts.append(label->text());
        MessageBars::of(&page).clear();
        QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
        return texts;
    }

    Window page;
};
