#pragma once

#include "ui/widgets/controls/entry_list.h"
#include "ui/widgets/fields/text_field.h"

/// Typing narrows a list below the field. When the field is left, a text that means one of the choices takes
/// it; any other gives way to the last choice, and the field says so.
class ChoiceField : public TextField {
    Q_OBJECT

public:
    explicit ChoiceField(const QString &label = {}, const QList<ListEntry> &choices = {});
    ~ChoiceField() override;

    /// The list is looked up: `lookUp` gets what was typed, and its answer goes to `offer`.
    void setLookUp(std::function<void(const QString &typed)> lookUp);
    void offer(const QList<ListEntry> &entries);

    /// What is typed stays, chosen or not.
    void setTakesAnyText() { m_takesAnyText = true; }
    void setLook(const EntryLook &look) { m_look = look; }

    /// Of the entry that was chosen last.
    QVariant value() const { return m_chosen.value; }
    /// Takes the entry from the choices; without one there is no choice.
    void setValue(const QVariant &value);
    void setChosen(const ListEntry &entry);
    /// Takes what was typed, as leaving the field does: a press on a button leaves it in the field. False
    /// when it means none of the choices.
    bool takeTyped();

Q_SIGNALS:
    /// Only by the user.
    void chosen(const QVariant &value);

protected:
    bool eventFilter(QObject *watched, QEvent *event) override;
    void hideEvent(QHideEvent *event) override;

    bool isListOpen() const;
    void closeList();
    /// Paints the open list again.
    void updateList();
    /// The arrows have moved the highlight since the last letter: Enter means that row.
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
    bool m_pointed = false;
    QPointer<Suggestions> m_list;
};
