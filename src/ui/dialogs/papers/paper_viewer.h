#pragma once

#include "documents/kit/pdf_document.h"
#include "ui/widgets/overlays/overlay.h"

class QHBoxLayout;

/// A finished document above the page that asked for it, to be read before it is printed or saved.
class PaperViewer : public Overlay {
    Q_OBJECT

public:
    PaperViewer(QWidget *asker, const QString &title, std::shared_ptr<const PdfDocument> paper);

    /// Buttons stand before "Close" in the order they are added. The viewer stays open.
    void addAction(const QString &icon, const QString &tooltip, std::function<void()> action);

protected:
    QRect place(const QSize &page) override;
    QWidget *firstFocus() override { return m_pages; }

private:
    QHBoxLayout *m_actions;
    QWidget *m_pages;
};
