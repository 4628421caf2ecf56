#pragma once

#include "ui/widgets/pages/page_header.h"

class Button;
class EditorModel;

/// Shows the type of document, today's date and the document's number.
class EditorTitleBar : public PageHeader {
    Q_OBJECT

public:
    explicit EditorTitleBar(EditorModel *model);

Q_SIGNALS:
    void newRequested();

protected:
    void resizeEvent(QResizeEvent *event) override;

private:
    void showForm();

    EditorModel *m_model;
    Button *m_new;
    Label *m_date;
    Label *m_number;
    QWidget *m_manual;
};
