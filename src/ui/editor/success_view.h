#pragma once

#include <QWidget>

class EditorModel;

/// Replaces the form after a document was created.
class SuccessView : public QWidget {
    Q_OBJECT

public:
    explicit SuccessView(EditorModel *model);

Q_SIGNALS:
    void newRequested();
};
