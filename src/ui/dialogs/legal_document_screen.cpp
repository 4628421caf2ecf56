/*
 * Shows a Markdown file from the assets as formatted, scrolling text, either alone or as a page
 * with a title and a back arrow. legalText reads the file, removes its leading heading, lets Qt
 * convert the rest and then has style adjust the finished blocks and tables. That order is needed
 * because setMarkdown replaces the document's content and formats. TextPage sets the outer margins
 * again whenever the size changes.
 */
#include "ui/dialogs/legal_document_screen.h"

#include "core/storage/disk/folders.h"
#include "platform/platform.h"
#include "ui/theme/fonts.h"
#include "ui/theme/palette.h"
#include "ui/theme/sizes.h"
#include "ui/widgets/cards/layouts.h"
#include "ui/widgets/pages/page_header.h"
#include "ui/widgets/pages/page_stack.h"

#include <QFile>
#include <QRegularExpression>
#include <QTextBrowser>
#include <QTextFrame>
#include <QTextTable>

namespace {

constexpr int widestText = 760;

// A file that can't be opened throws, with its name and Qt's reason, so the caller never gets an
// empty text in its place.
QString readAsset(const QString &name) {
    QFile file(Folders::asset(name));
    if (!file.open(QIODevice::ReadOnly))
        throw std::runtime_error((name + ": " + file.errorString()).toStdString());
    return QString::fromUtf8(file.readAll());
}

/// Limits the length of lines in a wide window, and centres them.
class TextPage : public QTextBrowser {
protected:
    void resizeEvent(QResizeEvent *event) override {
        QTextFrameFormat format = document()->rootFrame()->frameFormat();
        // Shares the space beyond 760 between both sides: a viewport of 1160 gives (1160 - 760) /
        // 2 = 200 on each. At 600 the result is -80, so the minimum of Gap::sections applies.
        const int side = std::max(int(Gap::sections), (viewport()->width() - widestText) / 2);
        format.setLeftMargin(side);
        format.setRightMargin(side);
        format.setTopMargin(Gap::sections);
        format.setBottomMargin(Gap::sections);
        // Set before the base class handles the event, so that its layout already uses the new
        // margins.
        document()->rootFrame()->setFrameFormat(format);
        QTextBrowser::resizeEvent(event);
    }
};

/// Replaces the heading sizes and missing paragraph spacing of Qt's Markdown import.
void style(QTextDocument *document) {
    for (QTextBlock block = document->begin(); block.isValid(); block = block.next()) {
        const int level = block.blockFormat().headingLevel();
        // currentTable() is null outside a table. Inside one, the cell padding already separates
        // the text, so the block gets no bottom margin.
        const bool inTable = QTextCursor(block).currentTable();
        QTextBlockFormat format = block.blockFormat();
        // Headings get space above, except at the very start, where the page margin already
        // provides it.
        format.setTopMargin(level > 0 && block != document->begin() ? Gap::sections : 0);
        format.setBottomMargin(inTable ? 0 : Gap::inner);
        QTextCursor cursor(block);
        // The format began as a copy of the block's own, so its heading level and indent survive
        // the replacement.
        cursor.setBlockFormat(format);
        if (level == 0)
            continue;
        // Selects the whole heading, so that the character format replaces the sizes Qt gave it.
        // Headings of all levels get the same font. Normal text has left the loop body by now and
        // keeps its bold parts and links.
        cursor.movePosition(QTextCursor::EndOfBlock, QTextCursor::KeepAnchor);
        QTextCharFormat heading;
        heading.setFont(Fonts::font(Text::Heading, Weight::Bold));
        cursor.setCharFormat(heading);
    }
    for (QTextFrame *frame : document->rootFrame()->childFrames())
        if (auto *table = qobject_cast<QTextTable *>(frame)) {
            QTextTableFormat format = table->format();
            format.setBorderCollapse(true);
            format.setBorderStyle(QTextFrameFormat::BorderStyle_Solid);
            format.setBorderBrush(BrenkTokens::of().thinLine);
            format.setBorder(1);
            format.setCellPadding(Gap::inner);
            format.setCellSpacing(0);
            format.setWidth(QTextLength(QTextLength::PercentageLength, 100));
            // Equal columns, whatever their content: 4 columns get 100.0 / 4 = 25 percent each.
            format.setColumnWidthConstraints(QList<QTextLength>(
                table->columns(), QTextLength(QTextLength::PercentageLength, 100.0 / table->columns())));
            format.setTopMargin(Gap::inner);
            format.setBottomMargin(Gap::cards);
            table->setFormat(format);
        }
}

} // namespace

// The pattern below has no multiline option, so ^ matches just the start of the text and later
// headings stay. A file that doesn't start with "# " is left as it is.
QWidget *legalText(const QString &file) {
    auto *text = new TextPage;
    text->setFrameShape(QFrame::NoFrame);
    text->setFont(Fonts::font(Text::Control));
    // Without the first heading, since the title bar shows it.
    text->setMarkdown(readAsset(file).remove(QRegularExpression("^# .*")));
    style(text->document());
    // Otherwise QTextBrowser would try to load the target into this view. anchorClicked is still
    // sent, and the handler below passes the link to the platform.
    text->setOpenLinks(false);
    QObject::connect(text, &QTextBrowser::anchorClicked, text,
                     [](const QUrl &link) { Platform::instance().openLink(link.toString()); });
    return text;
}

void LegalDocumentScreen::open(QWidget *from, const QString &file, const QString &title) {
    // The stack gets a function that makes the page, so file and title are captured by copy. Being
    // inside a member, the lambda may use the private constructor.
    PageStack::of(from).push([file, title] { return new LegalDocumentScreen(file, title); });
}

LegalDocumentScreen::LegalDocumentScreen(const QString &file, const QString &title) {
    QVBoxLayout *layout = rowsIn(this, 0);
    auto *header = new PageHeader(title);
    header->addBackArrow();
    layout->addWidget(header);
    QWidget *text = legalText(file);
    layout->addWidget(text, 1);
    // Focus given to the page goes to the text, so the keyboard scrolls it without a click.
    setFocusProxy(text);
}
