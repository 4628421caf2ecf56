/*
 * Fills the card for the document as a whole and ties each of its fields to the form. The
 * constructor adds the parts from top to bottom, so the order of its calls is the order on screen.
 * Each part follows the same pattern: a FormBinding function copies the form into the field, and a
 * handler or the binding itself writes the user's choice back through the model. Changing the type
 * takes a further step, as the numbers for the new type have to be read from the database.
 */
#include "ui/editor/side/details_card.h"

#include "core/records/document_type.h"
#include "core/records/labels.h"
#include "ui/editor/model/form_binding.h"
#include "ui/editor/notes/note_section.h"
#include "ui/editor/numbers/document_numbers.h"
#include "ui/widgets/controls/label.h"
#include "ui/widgets/fields/dates/date_field.h"
#include "ui/widgets/fields/dates/time_field.h"
#include "ui/widgets/overlays/app_error.h"

namespace {

QString headingFor(const EditorModel *model) {
    const AppLocalizations &texts = AppLocalizations::of();
    return texts.createInvoiceDetailsHeading(invoiceTypeLabel(texts, model->form().invoiceType));
}

} // namespace

// The base class is built before m_model is set, so the first heading has to come from the
// parameter. Later headings, after a change of type, use the member.
DetailsCard::DetailsCard(EditorModel *model) : FoldingCard(headingFor(model)), m_model(model) {
    FormBinding::follow(this, model, [this] { setTitle(headingFor(m_model)); });
    // Tight spacing, so that the payment fields below are visible on a laptop.
    body()->setSpacing(Gap::inner);
    addType();
    body()->addWidget(makeNoteSection(model, this));
    addDates();
    addPrintedNumber();
}

void DetailsCard::addType() {
    const AppLocalizations &texts = AppLocalizations::of();
    auto *type = new DropDown(texts.createInvoiceTypeFieldLabel());
    body()->addWidget(type);
    FormBinding::follow(type, m_model, [this, type] {
        const AppLocalizations &texts = AppLocalizations::of();
        const EditorState &state = m_model->state();
        QStringList offered{DocumentType::invoice, DocumentType::quotation, DocumentType::receipt};
        // A type outside the three offered ones can't be switched to or from here: it becomes the
        // single entry, and the field is fixed.
        const bool isNote = !offered.contains(state.form.invoiceType);
        if (isNote)
            offered = {state.form.invoiceType};
        // A stored quotation that is being edited is fixed too, but keeps all three entries and
        // gets the help text that explains the lock. For a note, that text is left out.
        const bool fixed = isNote || state.isEditing || state.convertedQuotation;
        // The form changes with much that has nothing to do with the type. The entries are rebuilt
        // only if the type or the lock differs from what the field shows.
        if (type->isFixed() != fixed || type->value() != state.form.invoiceType) {
            QList<ListEntry> entries;
            for (const QString &one : offered)
                entries.append({.text = invoiceTypeLabel(texts, one), .value = one});
            type->setEntries(entries);
            type->setValue(state.form.invoiceType);
            type->setFixed(fixed);
            type->setHelp(fixed && !isNote ? texts.createInvoiceTypeLockedHelperText() : QString());
        }
    });
    connect(type, &DropDown::chosen, this,
            [this](const QVariant &chosen) { resetInvoiceType(chosen.toString()); });
}

// Switches the type in one edit and applies the numbers read for it in a second. A number typed by
// hand is dropped in the first edit, since it was meant for the previous type.
void DetailsCard::resetInvoiceType(const QString &type) {
    m_model->edit([&](EditorState &state) {
        state.form.invoiceType = type;
        state.form.manualNumber.reset();
    });
    ask(
        this, [type](Database &db) { return DocumentNumbers::read(db, type); },
        [this](const DocumentNumbers &numbers) {
            m_model->edit([&](EditorState &state) { setNumbers(state, numbers); });
        });
}

void DetailsCard::addDates() {
    const AppLocalizations &texts = AppLocalizations::of();
    // Read once while the card is built: the date pattern, the clock style and whether there is a
    // time field don't follow later changes of the settings.
    const EditorSettings &settings = m_model->settings();
    auto *row = new QHBoxLayout;
    row->setSpacing(Gap::inner);
    body()->addLayout(row);

    auto *date = new DateField(texts.createInvoiceOrderDateLabel());
    date->setPattern(settings.dateFormatPattern);
    row->addWidget(date, 3);
    FormBinding::follow(date, m_model, [this, date] { date->setValue(m_model->form().invoiceDate.date()); });
    connect(date, &DateField::chosen, this, [this](std::optional<QDate> day) {
        m_model->edit([&](EditorState &state) {
            // Changes the day and keeps the time of day, cut to whole seconds: 5 March
            // 14:20:30.456 moved to 9 March gives 14:20:30.000. The day is used without a check,
            // as this field, unlike the due date, isn't made clearable.
            const QTime time = state.form.invoiceDate.time();
            state.form.invoiceDate =
                QDateTime(*day, QTime(time.hour(), time.minute(), time.second()), Qt::UTC);
        });
    });

    if (settings.showTimeInPdf) {
        auto *time = new TimeField(texts.createInvoiceOrderTimeLabel());
        time->setTwelveHours(settings.pdfTimeFormat == "12");
        row->addWidget(time, 2);
        FormBinding::follow(time, m_model,
                            [this, time] { time->setValue(m_model->form().invoiceDate.time()); });
        connect(time, &TimeField::chosen, this, [this](QTime chosen) {
            m_model->edit([&](EditorState &state) {
                // The date stays, and the seconds become 0: choosing 09:05 in place of 14:20:30
                // stores 09:05:00.
                state.form.invoiceDate.setTime(QTime(chosen.hour(), chosen.minute()));
            });
        });
    }

    auto *due = new DateField(texts.createInvoiceDueDateLabel());
    due->setPattern(settings.dateFormatPattern);
    due->setClearable();
    // Side by side, so that the payment below is in sight also on a small laptop.
    auto *last = new QHBoxLayout;
    last->setSpacing(Gap::inner);
    body()->addLayout(last);
    last->addWidget(due, 1);
    // The title shares the row with the due date; while it is hidden, the due date has the whole
    // width.
    addTitle(last);
    FormBinding::follow(due, m_model, [this, due] {
        const std::optional<QDateTime> &date = m_model->form().dueDate;
        due->setValue(date ? std::optional(date->date()) : std::nullopt);
    });
    connect(due, &DateField::chosen, this, [this](std::optional<QDate> day) {
        m_model->edit([&](EditorState &state) {
            // A due date has no time of its own and is stored as midnight UTC. Clearing the field
            // stores no date at all.
            state.form.dueDate = day ? std::optional(QDateTime(*day, QTime(0, 0), Qt::UTC)) : std::nullopt;
        });
    });
}

void DetailsCard::addTitle(QBoxLayout *row) {
    const AppLocalizations &texts = AppLocalizations::of();
    auto *title = new DropDown(m_model->settings().showGstFields ? texts.createInvoiceGstTitleLabel()
                                                                 : texts.createInvoiceTaxTitleLabel());
    row->addWidget(title, 1);
    FormBinding::follow(title, m_model, [this, title, &texts] {
        // The list works with plain strings, so an empty one stands for a title that isn't set.
        // The handler below turns it back into nullopt, and the form never gets an empty title
        // from here.
        const QString own = m_model->form().invoiceTitle.value_or(QString());
        QList<ListEntry> entries;
        for (const DocumentTitle &one : documentTitles(texts, own))
            entries.append({.text = one.label, .value = one.stored});
        title->setEntries(entries);
        title->setValue(own);
        // Hiding the field leaves the title in the form, so it is back if the type returns to
        // invoice.
        title->setVisible(m_model->form().invoiceType == DocumentType::invoice);
    });
    connect(title, &DropDown::chosen, this, [this](const QVariant &chosen) {
        const QString stored = chosen.toString();
        m_model->edit([&](EditorState &state) {
            state.form.invoiceTitle = stored.isEmpty() ? std::nullopt : std::optional(stored);
        });
    });
}

void DetailsCard::addPrintedNumber() {
    const AppLocalizations &texts = AppLocalizations::of();
    body()->addWidget(FormBinding::switchRow(
        texts.createInvoiceHideNumberInPdfLabel(), m_model,
        [](auto &form) -> auto & { return form.hideInvoiceNumber; }));
    auto *number = new TextField(texts.createInvoiceCustomNumberLabel());
    number->setHint(texts.createInvoiceCustomNumberHint());
    body()->addWidget(number);
    FormBinding::text(
        number, m_model, [](auto &form) -> auto & { return form.customNumber; });
    // The custom number can be typed only while the automatic one is hidden. Switching back hides
    // the field but doesn't clear its text in the form.
    FormBinding::follow(number, m_model,
                        [this, number] { number->setVisible(m_model->form().hideInvoiceNumber); });
}
