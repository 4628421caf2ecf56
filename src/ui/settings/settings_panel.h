#pragma once

#include <QBoxLayout>
#include <QWidget>

/// The column at the left of a settings page, with the page's Save at its foot.
class SettingsPanel : public QWidget {
public:
    SettingsPanel();

    QVBoxLayout *rows() const { return static_cast<QVBoxLayout *>(layout()); }

protected:
    void paintEvent(QPaintEvent *event) override;
};
