#include "ui/dialogs/exchange/import_dialogs.h"

#include "ui/widgets/cards/flow_layout.h"
#include "ui/widgets/cards/layouts.h"
#include "ui/widgets/cards/section_card.h"
#include "ui/widgets/controls/label.h"
#include "ui/widgets/controls/mark.h"
#include "ui/widgets/controls/toggles.h"
#include "ui/widgets/overlays/dialog_frame.h"

namespace {

constexpr int dialogWidth = 680;

Label *small(const QString &text, Shade shade) {
    return (new Label(text, Text::Small, Weight::Regular, shade))->wrapped();
}

QWidget *columnTable(const CsvFormat &format) {
    const AppLocalizations &texts = AppLocalizations::of();
    QList<CsvFormat::Column> columns = format.columns;
    columns.append({format.ownPrefix + "…", format.ownHelp});
    columns.removeIf([](const CsvFormat::Column &column) { return column.help.isEmpty(); });
    std::stable_partition(columns.begin(), columns.end(),
                          [](const CsvFormat::Column &column) { return !column.missing.isEmpty(); });

    auto *grid = new QGridLayout;
    grid->setHorizontalSpacing(Gap::cards);
    grid->setVerticalSpacing(Gap::inner);
    grid->setColumnStretch(2, 1);
    auto add = [grid, row = 0](const QList<Label *> &cells) mutable {
        for (int column = 0; column < cells.size(); ++column) {
            cells[column]->setAlignment(Qt::AlignLeft | Qt::AlignTop);
            grid->addWidget(cells[column], row, column);
        }
        ++row;
    };
    add({Label::groupHeading(texts.customerMgmtCsvColColumnHeader()),
         Label::groupHeading(texts.customerMgmtCsvColRequiredHeader()),
         Label::groupHeading(texts.customerMgmtCsvColDescriptionHeader())});
    for (const CsvFormat::Column &column : columns)
        add({new Label(column.header, Text::Small, Weight::Bold),
             column.missing.isEmpty()
                 ? Label::muted(texts.commonNoLabel(), Text::Small)
                 : new Label(texts.commonYesLabel(), Text::Small, Weight::Bold, Tone::Red),
             small(column.help, {})});
    auto *card = new SectionCard({}, Gap::controls);
    card->content()->addLayout(grid);
    return card;
}

QLayout *counts(const ImportPlan &plan) {
    const AppLocalizations &texts = AppLocalizations::of();
    auto *pills = new FlowLayout(Gap::inner);
    pills->addWidget(new MarkView(Marks::pill(texts.customerMgmtNewCountChip(plan.newCount), Tone::Green)));
    pills->addWidget(new MarkView(
        Marks::pill(texts.customerMgmtDuplicatesCountChip(plan.duplicates.size()), Tone::Amber)));
    if (!plan.errors.isEmpty())
        pills->addWidget(
            new MarkView(Marks::pill(texts.customerMgmtErrorsCountChip(plan.errors.size()), Tone::Red)));
    return pills;
}

/// The stored records that the file contains as well, with the choice to skip or overwrite each.
class Duplicates : public QWidget {
public:
    Duplicates(const QString &heading, const QList<ImportPlan::Duplicate> &duplicates) {
        const AppLocalizations &texts = AppLocalizations::of();
        auto *top = new QHBoxLayout;
        top->addWidget((new Label(heading, Text::Body, Weight::Bold))->wrapped(), 1);
        for (const bool on : {true, false}) {
            auto *all = new Button(Button::Kind::Text, on ? texts.customerMgmtOverwriteAllButton()
                                                          : texts.customerMgmtSkipAllButton());
            all->setSmall();
            connect(all, &Button::clicked, this, [this, on] {
                for (Switch *toggle : m_switches)
                    toggle->setChecked(on);
                changed();
            });
            top->addWidget(all);
        }
        QVBoxLayout *rows = rowsIn(this, Gap::inner);
        rows->addLayout(top);
        for (const ImportPlan::Duplicate &duplicate : duplicates)
            rows->addLayout(rowOf(duplicate));
    }

    QList<bool> flags() const {
        QList<bool> all;
        for (const Switch *toggle : m_switches)
            all.append(toggle->isChecked());
        return all;
    }

    std::function<void()> changed;

private:
    QLayout *rowOf(const ImportPlan::Duplicate &duplicate) {
        const AppLocalizations &texts = AppLocalizations::of();
        auto *names = new QVBoxLayout;
        names->setSpacing(0);
        names->addWidget((new Label(duplicate.title.simplified(), Text::Body, Weight::Bold))->elided());
        if (!duplicate.line.isEmpty())
            names->addWidget(Label::muted(duplicate.line.simplified(), Text::Small)->elided());
        m_switches.append(new Switch(texts.customerMgmtOverwriteLabel() + ' ' + duplicate.title));
        connect(m_switches.last(), &Switch::clicked, this, [this] { changed(); });
        auto *row = new QHBoxLayout;
        row->addLayout(names, 1);
        row->addWidget(new Label(texts.actionSkip(), Text::Small));
        row->addWidget(m_switches.last());
        row->addWidget(new Label(texts.customerMgmtOverwriteLabel(), Text::Small));
        return row;
    }

    QList<Switch *> m_switches;
};

} // namespace

void showImportHelp(QWidget *page, const CsvImport &import, std::function<void()> saveSample,
                    std::function<void()> chooseFile) {
    const AppLocalizations &texts = AppLocalizations::of();
    auto *dialog = new DialogFrame(page, import.title, dialogWidth);
    dialog->setIcon("upload_file", Tone::Blue);
    dialog->setClosesOnPressBeside(true);
    dialog->content()->addWidget((new Label(texts.customerMgmtCsvFormatInstructionMessage()))->wrapped());
    dialog->content()->addWidget(columnTable(import.format));
    for (const QString &note :
         {texts.customerMgmtCsvMaxRowsNote(import.format.mostRows), import.duplicatesNote, import.skippedNote,
          texts.customerMgmtCsvEncodingNote()}) {
        auto *line = new QHBoxLayout;
        line->setSpacing(Gap::inner);
        line->addWidget(new MarkView(Marks::icon("info_outline")), 0, Qt::AlignTop);
        line->addWidget(Label::note(note), 1);
        dialog->content()->addLayout(line);
    }
    dialog->addFirstButton(texts.customerMgmtDownloadSampleCsvButton(), dialog->closing(saveSample));
    dialog->addButton(Button::Kind::Outlined, texts.commonCancelLabel());
    dialog->addButton(Button::Kind::Filled, texts.customerMgmtChooseFileButton(), dialog->closing(chooseFile))
        ->setIcon("folder_open");
    dialog->open();
}

void showImportPreview(QWidget *page, const CsvImport &import, const ImportPlan &plan,
                       std::function<void(const QList<bool> &)> write) {
    const AppLocalizations &texts = AppLocalizations::of();
    auto *dialog = new DialogFrame(page, texts.customerMgmtImportPreviewTitle(), dialogWidth);
    dialog->content()->addLayout(counts(plan));
    auto *duplicates = new Duplicates(import.duplicatesHeading, plan.duplicates);
    dialog->content()->addWidget(duplicates);
    if (plan.duplicates.isEmpty())
        duplicates->hide();
    if (!plan.errors.isEmpty()) {
        QStringList lines;
        for (const QString &error : plan.errors)
            lines.append(texts.customerMgmtErrorBulletLabel(error));
        dialog->content()->addWidget(
            new Label(texts.customerMgmtSkippedRowsLabel(), Text::Body, Weight::Bold, Tone::Red));
        dialog->content()->addWidget(small(lines.join('\n'), Tone::Red));
    }
    Label *summary = (new Label({}, Text::Body, Weight::Bold))->wrapped();
    dialog->content()->addWidget(summary);
    dialog->addButton(Button::Kind::Outlined, texts.commonCancelLabel());
    Button *start =
        dialog->addButton(Button::Kind::Filled, {}, dialog->closing([=] { write(duplicates->flags()); }));
    start->setIcon("upload");
    duplicates->changed = [=, &texts, willImport = import.willImport, added = plan.newCount] {
        const int count = added + int(duplicates->flags().count(true));
        summary->setText((texts.*willImport)(count));
        start->setText(texts.customerMgmtImportCountButton(count));
        start->setEnabled(count > 0);
    };
    duplicates->changed();
    dialog->open();
    // Otherwise "Overwrite All" would have the focus.
    if (start->isEnabled())
        start->setFocus();
    else
        dialog->focusCancel();
}
