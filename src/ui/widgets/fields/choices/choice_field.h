#pragma once

#include "ui/widgets/controls/entry_list.h"
#include "ui/widgets/fields/text_field.h"

/// A combo box to type into: typing filters the list below the field. When the field loses the focus, a text
/// that matches one choice selects it; any other is replaced by the last choice, with an error at the field.
class ChoiceField : public TextField {
    Q_OBJECT

public:
    explicit ChoiceField(const QString &label = {}, const QList<ListEntry> &choices = {});
    ~ChoiceField() override;

    /// Replaces the fixed choices: `lookUp` gets what was typed and passes what it finds to `offer`.
    void setLookUp(std::function<void(const QString &typed)> lookUp);
    void offer(const QList<ListEntry> &entries);

    /// Any text may be typed, whether it matches a choice or not.
    void setTakesAnyText() { m_takesAnyText = true; }
    /// Suggestions are only offered: Enter keeps what was typed until an arrow key has moved to one of them.
    void setKeepsTyped() { m_keepsTyped = true; }
    void setLook(const EntryLook &look) { m_look = look; }

    /// The value of the entry that was chosen last.
    QVariant value() const { return m_chosen.value; }
    /// Selects the choice with this value, or none if there is no such choice.
    void setValue(const QVariant &value);
    void setChosen(const ListEntry &entry);
    /// Selects the choice that the typed text matches, as losing the focus does. A button's action calls it
    /// first, since a click on a button doesn't move the focus. False if none or several match.
    bool takeTyped();

Q_SIGNALS:
    /// Not emitted when set by code.
    void chosen(const QVariant &value);

protected:
    bool eventFilter(QObject *watched, QEvent *event) override;
    void hideEvent(QHideEvent *event) override;

    bool isListOpen() const;
    void closeList();
    /// Paints the open list again.
    void updateList();
    /// What the list shows.
    const QList<ListEntry> &offered() const;
    /// The arrow keys have moved the highlight since the last letter, so Enter takes that row.
    bool isPointed() const { return m_pointed; }

private:
    class Suggestions;

    void openList(const QString &typed);
    void leave(Qt::FocusReason reason);
    void choose(ListEntry entry);
    QList<const ListEntry *> meant(const QString &typed) const;
    bool takeKey(QKeyEvent *event);

    QList<ListEntry> m_choices;
    std::function<void(const QString &)> m_lookUp;
    ListEntry m_chosen;
    EntryLook m_look;
    bool m_takesAnyText = false;
    bool m_keepsTyped = false;
    bool m_pointed = false;
    QPointer<Suggestions> m_list;
};
