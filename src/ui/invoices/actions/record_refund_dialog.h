#pragma once

#include "core/storage/jobs/loader.h"
#include "ui/invoices/actions/document_work.h"
#include "ui/widgets/overlays/dialog_frame.h"

class DropDown;
class Label;
class LoadedView;
class NumberField;
class TextArea;

/// Pays out the credit that is left on a credit note, or a part of it.
class RecordRefundDialog : public DialogFrame {
    Q_OBJECT

public:
    RecordRefundDialog(const DocumentWork &list, const Invoice &note);

private:
    QWidget *form();
    void show(double available);
    void save();

    const DocumentWork m_work;
    const Invoice m_note;
    const QDate m_date;
    double m_available = 0;
    Loader m_loader;
    Label *m_credit;
    NumberField *m_amount;
    DropDown *m_method;
    TextArea *m_notes;
    Button *m_cancel;
    Button *m_record;
};
