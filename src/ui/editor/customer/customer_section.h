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

    /// Whether the fields scroll inside the card. Otherwise the card is as high as its fields.
    void setScrolls(bool scrolls);

Q_SIGNALS:
    /// The user took someone from the customer list.
    void customerChosen();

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
    /// Id of the customer saved last. The picker always includes them while its search is empty.
    QString m_savedLast;
};
