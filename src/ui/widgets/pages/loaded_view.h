#pragma once

#include "core/storage/jobs/loader.h"
#include "ui/widgets/cards/notice.h"

#include <QTimer>

/// A list or a whole page, or in its place what is shown while it loads, is empty or couldn't be loaded.
/// Before the first answer the content may still be visible and have the focus, but takes no keys or clicks.
class LoadedView : public QWidget {
    Q_OBJECT

public:
    /// The failure's own text stands below `failedTitle`, with Retry.
    LoadedView(Loader *loader, QWidget *content, const QString &failedTitle);

    /// For small places; 240 otherwise.
    void setLeastHeight(int height) { m_leastHeight = height; }

    /// Shown in place of the content until this is called with nothing.
    void setEmpty(const std::optional<NoticeText> &text);

protected:
    bool eventFilter(QObject *watched, QEvent *event) override;
    void paintEvent(QPaintEvent *event) override;

private:
    void follow(Loader::State state);
    void showOnly(QWidget *view);
    QWidget *stateView() const { return m_empty ? m_empty.data() : m_content; }

    Loader *m_loader;
    QWidget *m_content;
    QString m_failedTitle;
    QWidget *m_ring;
    QPointer<QWidget> m_empty;
    QPointer<QWidget> m_failure;
    QPointer<QWidget> m_focusBefore;
    int m_leastHeight = 240;
    bool m_answered = false;
    QTimer m_pause;
};
