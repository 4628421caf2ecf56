#pragma once

#include "core/storage/jobs/action_guard.h"
#include "core/storage/jobs/loader.h"
#include "ui/settings/settings_page.h"

class Button;

/// A settings page that reads what is stored and writes it back in one step. It has no fields before it has
/// read them, so it can never store start values over the company's own.
class SettingsForm : public SettingsPage {
public:
    /// From this width on, parts of a page are side by side.
    static constexpr int wideFrom = 900;

protected:
    explicit SettingsForm(const QString &title, const QString &line = {});

    /// `build` makes the page's content from what `job` has read.
    template <class Job, class Build>
    void load(Job job, Build build) {
        m_loader.load(std::move(job), [this, build](auto stored) { showContent(build(std::move(stored))); });
    }

    /// For a page that needs no loading. If `content` has a focus proxy, it gets the focus.
    void showContent(QWidget *content);

    /// Adds a button at the right end of the footer, which is hidden without buttons.
    void addToFoot(Button *button);
    /// The button shows that it is busy while `store` runs.
    Button *addSaveButton(const QString &text, std::function<void()> save);
    /// Applies text that was typed into choice fields but not confirmed: clicking a button doesn't take the
    /// focus from them. False if a text matches no entry; its field then shows an error and the last choice.
    bool takeChoices();
    /// Runs `job` in one transaction, only for administrators, and never twice at a time. After a failure the
    /// page keeps its values. `applied` updates the rest of the program, so it runs even if the page has been
    /// left.
    void store(std::function<void(Database &)> job, std::function<void()> stored,
               std::function<void()> applied = {});

    ActionGuard m_saving;

private:
    Loader m_loader;
    QWidget *m_holder;
    QWidget *m_foot;
};
