/*
 * Shows a dialog that searches the help texts while the user types and unfolds answers below their
 * titles. The entries are loaded from two JSON assets when the dialog is made, and each change of
 * the search text runs searchHelp over them and builds the list anew. A row is a checkable
 * Question, whose checked state shows or hides the answer under it. The first row is remembered so
 * that the search field can open it or move the focus to it.
 */
#include "ui/dialogs/help_search_dialog.h"

#include "core/storage/disk/folders.h"
#include "ui/session/contact.h"
#include "ui/theme/draw.h"
#include "ui/theme/icons.h"
#include "ui/widgets/cards/layouts.h"
#include "ui/widgets/cards/notice.h"
#include "ui/widgets/controls/label.h"
#include "ui/widgets/controls/painted_button.h"
#include "ui/widgets/fields/search_field.h"
#include "ui/widgets/overlays/dialog_frame.h"

#include <QFile>

namespace {

constexpr QSize dialogSize(720, 600);
constexpr int searchWidth = 300;

/// The title of a help entry; checked while the entry's text is open.
class Question : public PaintedButton {
public:
    explicit Question(const QString &title) : m_title(title) {
        // Qt takes a single & in a button's text as the mark of a shortcut, so "Q&A" is set as
        // "Q&&A". paintEvent draws m_title, which keeps the plain form.
        setText(QString(title).replace('&', "&&"));
        setCheckable(true);
        setCursor(Qt::PointingHandCursor);
        setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Fixed);
    }

    // The width is just a starting value, since the Expanding policy lets the layout stretch the
    // row. The height is fixed at this value.
    QSize sizeHint() const override { return {Height::field, Height::field}; }

protected:
    void paintEvent(QPaintEvent *) override {
        const QvPalette &colors = BrenkTokens::of();
        QPainter painter(this);
        // An open row keeps its tint under the mouse, because the checked state is tested before
        // the hover colour is chosen.
        if (isChecked() || underMouse())
            Draw::box(painter, rect(), Corner::control, isChecked() ? colors.tint : colors.hover);
        if (hasFocus())
            Draw::focusRing(painter, rect(), Corner::control);
        const QRect arrow(width() - Gap::controls - IconSize::control, (height() - IconSize::control) / 2,
                          IconSize::control, IconSize::control);
        Icons::paint(painter, isChecked() ? "expand_less" : "expand_more", arrow, colors.mutedText);
        Draw::text(painter, QRect(Gap::controls, 0, arrow.left() - Gap::cards, height()), m_title,
                   Fonts::font(Text::Control, isChecked() ? Weight::Bold : Weight::Regular),
                   isChecked() ? colors.primary : colors.text);
    }

private:
    const QString m_title;
};

class HelpSearchDialog : public DialogFrame {
public:
    explicit HelpSearchDialog(QWidget *asker)
        : DialogFrame(asker, AppLocalizations::of().helpSearchTooltip(), dialogSize.width()),
          m_search(new SearchField(AppLocalizations::of().helpSearchHint())) {
        const AppLocalizations &texts = AppLocalizations::of();
        setClosesOnPressBeside(true);
        m_search->setFixedWidth(searchWidth);
        addToTitle(m_search);
        addFirstButton(texts.dashboardSupportAction(),
                       [this] { openContactOrTell(this, ContactChannel::support); });
        addButton(Button::Kind::Outlined, texts.actionClose());
        connect(m_search, &TextField::textChanged, this, [this](const QString &typed) { showHits(typed); });
        // Submitting the search opens the first hit. setChecked, unlike toggle, leaves it open
        // when the user submits again. Without hits m_first is null and nothing happens.
        connect(m_search, &TextField::submitted, this, [this] {
            if (m_first)
                m_first->setChecked(true);
        });
        connect(m_search, &SearchField::downPressed, this, [this] {
            if (m_first)
                m_first->setFocus(Qt::TabFocusReason);
        });
        showHits({});
    }

protected:
    // The card keeps its size while the list changes.
    QRect place(const QSize &page) override {
        // The card is at most 720 by 600 and leaves a margin of Gap::cards on each side, so on a
        // page 500 high it shrinks to 500 less two margins.
        const QSize most = dialogSize.boundedTo(page - QSize(2 * Gap::cards, 2 * Gap::cards));
        QRect card(0, 0, most.width(), fit(most.width(), most.height(), true));
        card.moveCenter(QRect(QPoint(), page).center());
        return card;
    }

    QWidget *firstFocus() override { return m_search; }

private:
    void showHits(const QString &typed) {
        const QList<HelpEntry> hits = searchHelp(m_entries, typed);
        // Deletes the old list together with its rows. That also clears m_first, a QPointer to one
        // of those rows, which is why the loop below can set it again. The new widget is in m_list
        // before the old one goes.
        delete std::exchange(m_list, new QWidget);
        QVBoxLayout *rows = rowsIn(m_list, 0);
        for (const HelpEntry &entry : hits) {
            auto *question = new Question(entry.title);
            Label *answer = (new Label(entry.text, Text::Control))->wrapped();
            answer->setContentsMargins(Gap::controls, Gap::inner, Gap::controls, Gap::cards);
            // toggled is sent on a change, not for the initial state, so the answer has to be
            // hidden here to match the unchecked title.
            answer->hide();
            connect(question, &QAbstractButton::toggled, answer, &QWidget::setVisible);
            rows->addWidget(question);
            rows->addWidget(answer);
            if (!m_first)
                m_first = question;
        }
        if (hits.isEmpty())
            rows->addWidget(new Notice({"search_off", AppLocalizations::of().helpSearchNoResults()}), 1);
        rows->addStretch();
        content()->addWidget(m_list);
        // Once the dialog is open, a newly added child isn't visible right away without an
        // explicit show.
        m_list->show();
        // A single hit is opened at once. With exactly one hit the loop has set m_first, so it
        // can't be null here.
        if (hits.size() == 1)
            m_first->setChecked(true);
    }

    // Loaded once for each dialog, so typing doesn't read the files again.
    const QList<HelpEntry> m_entries = helpEntries();
    SearchField *m_search;
    QWidget *m_list = nullptr;
    QPointer<QAbstractButton> m_first;
};

} // namespace

QList<HelpEntry> helpEntries() {
    QList<HelpEntry> entries;
    // The order of the names is the order of the entries. A file that can't be opened is skipped,
    // and the entries of the other are still returned.
    for (const char *name : {"data/faq.json", "data/settings.json"})
        if (QFile file(Folders::asset(name)); file.open(QIODevice::ReadOnly))
            entries += helpEntriesFrom(file.readAll());
    return entries;
}

void showHelpSearchDialog(QWidget *asker) {
    (new HelpSearchDialog(asker))->open();
}
