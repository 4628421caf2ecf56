/*
 * Builds the page that hands the user a new recovery code and keeps Continue disabled until a
 * check box says that the code has been kept. The constructor fills the card from top to bottom
 * and wires the controls. The user ticks the box by hand, or save() ticks it for them. How the
 * page ends is up to the callbacks in its content, which get the page as their argument. The
 * handlers run after the constructor has returned, so they read the page's own copy, m_content,
 * and not the argument.
 */
#include "ui/sign_in/recovery/recovery_code_screen.h"

#include "core/accounts/recovery_code_file.h"
#include "ui/session/save_file.h"
#include "ui/sign_in/recovery/code_text.h"
#include "ui/widgets/cards/flow_layout.h"
#include "ui/widgets/cards/inset_box.h"
#include "ui/widgets/controls/toggles.h"
#include "ui/widgets/overlays/app_error.h"

#include <QClipboard>

namespace {

/// The code in large letters, to be copied by hand.
QWidget *codeBox(const QString &code) {
    auto *text = new CodeText(code, 26);
    text->setAlignment(Qt::AlignCenter);
    QFont font = text->font();
    font.setBold(true);
    font.setLetterSpacing(QFont::AbsoluteSpacing, 2);
    text->setFont(font);
    // Spelled out by screen readers.
    text->setAccessibleName(code.split("", Qt::SkipEmptyParts).join(' '));
    auto *box = new InsetBox(InsetBox::Look::Quiet);
    auto *layout = new QVBoxLayout(box);
    layout->setContentsMargins(Gap::controls, Gap::cards, Gap::controls, Gap::cards);
    layout->addWidget(text);
    return box;
}

} // namespace

RecoveryCodeScreen::RecoveryCodeScreen(const Content &content)
    : AuthLayout(AppLocalizations::of().recoveryCodeTitle(), AppLocalizations::of().recoveryCodeIntro(),
                 Back::Refused),
      m_content(content) {
    const AppLocalizations &texts = AppLocalizations::of();
    card()->addWidget(codeBox(content.code));
    card()->addWidget(makeActions());
    card()->addLayout(iconLine("edit_note", texts.recoveryCodeTipWrite()));
    card()->addLayout(iconLine("lock", texts.recoveryCodeTipPrivate()));
    card()->addLayout(iconLine("autorenew", texts.recoveryCodeTipOnce()));
    card()->addWidget(m_confirmed = new CheckBox(texts.recoveryCodeConfirm()));

    Button *goOn = wideButton(Button::Kind::Filled, texts.actionContinue());
    card()->addWidget(goOn);
    // toggled reports only changes, so the state before the first click has to be set by hand.
    goOn->setEnabled(false);
    connect(m_confirmed, &CheckBox::toggled, goOn, &Button::setEnabled);
    // The callback may close or replace this page, so nothing that uses the page should follow the
    // call.
    connect(goOn, &Button::clicked, this, [this] { m_content.done(this); });
    // An empty std::function throws when it is called, so the button exists only where there is
    // something to call.
    if (content.later) {
        Button *later = wideButton(Button::Kind::Text, texts.recoveryCodeLater());
        card()->addWidget(later);
        connect(later, &Button::clicked, this, [this] { m_content.later(this); });
    }
    // Focus given to the page lands on the check box, the one control that unlocks Continue.
    setFocusProxy(m_confirmed);
}

QWidget *RecoveryCodeScreen::makeActions() {
    const AppLocalizations &texts = AppLocalizations::of();
    auto *actions = new QWidget;
    auto *row = new FlowLayout(Gap::controls, Qt::AlignHCenter);
    actions->setLayout(row);
    auto *copy = new Button(Button::Kind::Outlined, texts.actionCopy(), "content_copy");
    // Unlike save(), copying leaves the check box alone: the clipboard holds the code only until
    // something else is copied.
    connect(copy, &Button::clicked, this, [this] {
        QGuiApplication::clipboard()->setText(m_content.code);
        AppError::showPlain(this, AppLocalizations::of().recoveryCodeCopied());
    });
    row->addWidget(copy);
    auto *saveAs = new Button(Button::Kind::Outlined, texts.recoveryCodeSave(), "download");
    connect(saveAs, &Button::clicked, this, &RecoveryCodeScreen::save);
    row->addWidget(saveAs);
    return actions;
}

// Ticking the box in the saved callback also enables Continue, through the toggled connection. The
// last lambda owns its copy of the text, so it doesn't depend on the locals of this function.
void RecoveryCodeScreen::save() {
    const AppLocalizations &texts = AppLocalizations::of();
    const QString text = RecoveryCodeFile::text(m_content.code, m_content.username, m_content.company);
    saveFile(this,
             {.title = texts.recoveryCodeSave(),
              .suggestedName = RecoveryCodeFile::suggestedName(m_content.username),
              .extension = "txt",
              .savedMessage = [&texts](const QString &path) { return texts.recoveryCodeSavedTo(path); },
              .saved = [this](const QString &) { m_confirmed->setChecked(true); }},
             [text] { return text.toUtf8(); });
}
