/*
 * Puts a page's content above a footer of buttons and controls the way from a click to the
 * database. Content goes into `m_holder`, either after loading or directly. A click on the save
 * button first checks the fields and then calls the page's own `save`, which can pass its job to
 * `store`.
 */
#include "ui/settings/settings_form.h"

#include "ui/session/as_administrator.h"
#include "ui/widgets/cards/flow_layout.h"
#include "ui/widgets/cards/layouts.h"
#include "ui/widgets/controls/button.h"
#include "ui/widgets/fields/choices/choice_field.h"
#include "ui/widgets/fields/number_field.h"
#include "ui/widgets/overlays/app_error.h"
#include "ui/widgets/pages/loaded_view.h"

#include <QPainter>

namespace {

class Foot : public QWidget {
public:
    Foot() {
        setLayout(new FlowLayout(Gap::controls, Qt::AlignRight));
        layout()->setContentsMargins(Gap::cards, Gap::inner, Gap::cards, Gap::inner);
    }

protected:
    void paintEvent(QPaintEvent *) override {
        QPainter painter(this);
        painter.fillRect(rect(), BrenkTokens::of().surface);
        // Drawn after the surface, which would otherwise cover it.
        painter.fillRect(0, 0, width(), 1, BrenkTokens::of().thinLine);
    }
};

} // namespace

SettingsForm::SettingsForm(const QString &title, const QString &line)
    : SettingsPage(title, line), m_holder(new QWidget), m_foot(new Foot) {
    rowsIn(m_holder, 0)->addWidget(m_foot);
    m_foot->hide();
    body()->addWidget(new LoadedView(&m_loader, m_holder, AppLocalizations::of().authSomethingWentWrong()),
                      1);
}

void SettingsForm::showContent(QWidget *content) {
    // Index 0 is above the footer, and the stretch gives the content the spare height. Earlier
    // content isn't removed, so a second call would add to it.
    static_cast<QBoxLayout *>(m_holder->layout())->insertWidget(0, content, 1);
    // A child that is added to a visible widget isn't visible right away, and the focus is set
    // next.
    content->show();
    if (content->focusProxy())
        content->setFocus();
}

void SettingsForm::addToFoot(Button *button) {
    m_foot->layout()->addWidget(button);
    m_foot->show();
}

Button *SettingsForm::addSaveButton(const QString &text, std::function<void()> save) {
    auto *button = new Button(Button::Kind::Filled, text, "save");
    addToFoot(button);
    connect(button, &QPushButton::clicked, this, [this, save = std::move(save)] {
        // Typed choices are taken first, so that `save` sees them. If one fails, the numbers
        // aren't checked and nothing is saved.
        if (takeChoices() && areNumbersRight(this))
            save();
    });
    connect(&m_saving, &ActionGuard::activeChanged, button, [button, text](bool busy) {
        button->setText(busy ? AppLocalizations::of().createInvoiceSavingEllipsisLabel() : text);
        button->setBusy(busy);
    });
    return button;
}

bool SettingsForm::takeChoices() {
    bool taken = true;
    // `takeTyped` stands before `taken`, so it's called even after a failure and each wrong field
    // can show its error. If the first field fails and the second is right, the result stays
    // false.
    for (ChoiceField *field : findChildren<ChoiceField *>())
        taken = field->takeTyped() && taken;
    return taken;
}

void SettingsForm::store(std::function<void(Database &)> job, std::function<void()> stored,
                         std::function<void()> applied) {
    // During a running save, a further call does nothing, and its callbacks aren't called either.
    // The callback holds the token.
    if (const ActionGuard::Token token = m_saving.start())
        change(window(), asAdministrator(std::move(job)), [token, stored, applied, page = QPointer(this)] {
            if (applied)
                applied();
            // Tested after `applied`, which might have removed the page. So `stored` can use the
            // page without a check.
            if (page)
                stored();
        });
}
