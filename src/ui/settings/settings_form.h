#pragma once

#include "core/storage/jobs/action_guard.h"
#include "core/storage/jobs/loader.h"
#include "ui/settings/settings_page.h"

class Button;

/// A settings page that reads what is stored and writes it back in one step. It has no fields before it has
/// read them, so it can never store start values over the company's own.
class SettingsForm : public SettingsPage {
public:
    /// From this width on a page's parts stand side by side.
    static constexpr int wideFrom = 900;

protected:
    explicit SettingsForm(const QString &title, const QString &line = {});

    /// `build` makes the page's content from what `job` has read.
    template <class Job, class Build>
    void load(Job job, Build build) {
        m_loader.load(std::move(job), [this, build](auto stored) { showContent(build(std::move(stored))); });
    }

    /// For a page that has its values already. Content with a focus proxy gets the keyboard.
    void showContent(QWidget *content);

    /// At the right end of the page's foot, which shows with its first button.
    void addToFoot(Button *button);
    /// It says so while `store` is under way.
    Button *addSaveButton(const QString &text, std::function<void()> save);
    /// Takes what was typed into choices and not chosen yet: a press on a button doesn't leave the field.
    /// False when a text means none of them; its field says so and shows the last choice.
    bool takeChoices();
    /// One transaction, one at a time, for administrators. A failure is shown, and the page keeps its values.
    /// `applied` is what the rest of the program must learn: it runs also when the page has been left
    /// meanwhile.
    void store(std::function<void(Database &)> job, std::function<void()> stored,
               std::function<void()> applied = {});

    ActionGuard m_saving;

private:
    Loader m_loader;
    QWidget *m_holder;
    QWidget *m_foot;
};
