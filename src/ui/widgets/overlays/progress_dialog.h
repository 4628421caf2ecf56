#pragma once

#include "ui/widgets/overlays/dialog_frame.h"

/// Shows how much of a long piece of work is done. Only the program closes it.
class ProgressDialog : public DialogFrame {
public:
    ProgressDialog(QWidget *asker, const QString &title, const QString &text, int total);

    void setDone(int done);

private:
    class Bar;

    const int m_total;
    Bar *m_bar;
    Label *m_count;
};
