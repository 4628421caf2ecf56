#pragma once

#include "ui/settings/appearance/template_preview_sketch.h"

#include <QVariantAnimation>
#include <QWidget>

/// Shows a sketch as large as possible, and fades when template or orientation change.
class SketchView : public QWidget {
public:
    SketchView();

    void setSketch(const TemplatePreviewSketch &sketch);

protected:
    void paintEvent(QPaintEvent *event) override;

private:
    void paint(const TemplatePreviewSketch &sketch, double opacity);

    std::optional<TemplatePreviewSketch> m_sketch;
    std::optional<TemplatePreviewSketch> m_before;
    QVariantAnimation m_fade;
};
