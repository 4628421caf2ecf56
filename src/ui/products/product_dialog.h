#pragma once

#include "core/products/product_service.h"
#include "ui/widgets/overlays/dialog_frame.h"

class Label;
class MarkView;
class ProductForm;

/// Shows or edits one product with all its fields.
class ProductDialog : public DialogFrame {
    Q_OBJECT

public:
    enum class Mode { View, Edit };

    /// `remove` runs after the dialog has closed. Without it there is no button for deleting.
    ProductDialog(QWidget *page, const DetailedProduct &product, Mode mode, std::function<void()> remove);

Q_SIGNALS:
    /// The product was saved, or its save is queued ahead of any job that is started now.
    void changed();

private:
    void follow();
    void proceed();

    ProductForm *m_form;
    Label *m_line;
    MarkView *m_kind;
    Button *m_leave;
    Button *m_proceed;
};
