#pragma once

#include <QWidget>

class EditorModel;

/// In place of the form once a document was made.
class SuccessView : public QWidget {
    Q_OBJECT

public:
    explicit SuccessView(EditorModel *model);

Q_SIGNALS:
    void newRequested();
};
