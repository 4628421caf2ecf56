#include "ui/session/restart_dialog.h"

#include "ui/session/session.h"
#include "ui/widgets/controls/label.h"
#include "ui/widgets/overlays/dialog_frame.h"

void showRestartRequiredDialog(QWidget *context, const QString &title, const QString &body) {
    Session::instance().stopWatch();
    auto *dialog = new DialogFrame(context, title);
    dialog->setClosesOnEscape(false);
    dialog->content()->addWidget((new Label(body, Text::Control))->wrapped());
    dialog->addButton(Button::Kind::Text, AppLocalizations::of().backupCloseAppNowButton(),
                      [] { QCoreApplication::exit(0); });
    dialog->open();
}
