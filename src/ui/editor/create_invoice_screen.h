#pragma once

#include "core/storage/jobs/loader.h"
#include "ui/editor/editor_arguments.h"
#include "ui/editor/editor_saving.h"
#include "ui/widgets/pages/leave_guard.h"

#include <QWidget>

class EditorFormView;
class QStackedLayout;
class SuccessView;

/// The one page that writes every sales document.
class CreateInvoiceScreen : public QWidget {
    Q_OBJECT

public:
    explicit CreateInvoiceScreen(const EditorArguments &arguments);

    /// Begins a new invoice in place of a stored document, also while that is loading. One that isn't stored
    /// yet stays.
    void leaveStored();

    /// Before the session ends by itself.
    void keepAsDraft() { m_saving->keepAsDraft(); }

private:
    void load();
    void showLoaded();
    void addShortcuts();
    void showFormOrResult();

    void askToLeave(LeaveGuard::Answer answer);
    void createNew();
    void startAnew();

    EditorArguments m_arguments;
    EditorModel *m_model;
    EditorSaving *m_saving;
    Loader *m_loader;
    QWidget *m_content;
    QStackedLayout *m_views;
    EditorFormView *m_form = nullptr;
    /// Only while it is shown.
    SuccessView *m_result = nullptr;
};
