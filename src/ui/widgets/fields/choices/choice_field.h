#pragma once

#include "ui/widgets/controls/entry_list.h"
#include "ui/widgets/fields/text_field.h"

/// Typing narrows a list below the field. Only a chosen entry counts: when the field is left, a text that was
/// merely typed gives way to the last choice.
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
    /// Chooses the highlighted entry of a list that typing has narrowed, as Tab does.
    void takeHit();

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

private:
    class Suggestions;

    void openList(const QString &typed);
    void leave();
    void choose(int index);
    bool takeKey(QKeyEvent *event);

    QList<ListEntry> m_choices;
    std::function<void(const QString &)> m_lookUp;
    ListEntry m_chosen;
    EntryLook m_look;
    bool m_takesAnyText = false;
    QPointer<Suggestions> m_list;
};
