#pragma once

#include "core/customers/customer_saving.h"
#include "core/storage/jobs/action_guard.h"
#include "ui/editor/folding_card.h"
#include "ui/widgets/lists/record_picker.h"

class EditorModel;
class ScrollArea;

/// Who the document is for: typed, or chosen from the customer list, which it can add to.
class CustomerSection : public FoldingCard {
    Q_OBJECT

public:
    explicit CustomerSection(EditorModel *model);

    /// Details that only some companies ask for scroll in the card. Otherwise it is as high as they are.
    void setScrolls(bool scrolls);

protected:
    void resizeEvent(QResizeEvent *event) override;

private:
    QWidget *makeActions();
    void fitScroll();
    void openDetails();
    void openPicker();
    void refresh();

    void save(const ActionGuard::Token &token, CustomerAnswer answer);
    void follow(const CustomerSaveResult &result, const ActionGuard::Token &token);

    EditorModel *m_model;
    ActionGuard m_saving;
    QWidget *m_content;
    ScrollArea *m_scroll = nullptr;
    RecordPicker::Search m_search;
    /// The picker shows them before the others when it lists everybody.
    QString m_savedLast;
};
