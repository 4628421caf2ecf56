#pragma once

#include "ui/theme/palette.h"
#include "ui/theme/sizes.h"
#include "ui/widgets/controls/spinner.h"

#include <QPointer>
#include <QPushButton>

#include <optional>

/// Every button of the program. A press with the mouse leaves the focus where it was.
class Button : public QPushButton {
    Q_OBJECT

public:
    enum class Kind {
        Filled, ///< the main action; one on a page
        Outlined,
        Text,
        Icon, ///< its text is the tooltip
    };

    Button(Kind kind, const QString &text, const QString &icon = {}, QWidget *parent = nullptr);

    /// Shown as given: "&" doesn't make a mnemonic.
    void setText(const QString &text);
    void setIcon(const QString &name);

    /// A button that destroys is red: a filled one as a whole, the others their text and icon.
    void setTone(Tone tone);
    bool destroys() const { return m_tone == Tone::Red; }

    /// As the buttons in card headings: 32 high.
    void setSmall();

    /// For the keys of a number pad.
    void setLarge();

    /// For the title bar and the sidebar, which are dark in both themes.
    void setOnInk();

    /// The maximum width, for a button that shows a record's name: a longer text ends in an ellipsis.
    void setWidest(int width);

    /// An arrow behind the text says that a press opens a menu.
    void setArrow(const QString &icon = "arrow_drop_down");

    /// A number behind the text, such as that of active filters; hidden for 0.
    void setCount(int count);

    /// Highlights the button while something is chosen with it, such as a filter.
    void setChosen(bool chosen);

    /// Disabled, with a ring in place of the icon.
    void setBusy(bool busy);

    QSize sizeHint() const override;
    QSize minimumSizeHint() const override { return sizeHint(); }

protected:
    void keyPressEvent(QKeyEvent *event) override;
    void paintEvent(QPaintEvent *event) override;

private:
    const QFont &textFont() const;
    int padding() const;
    int iconSize() const;
    int endWidth() const;

    Kind m_kind;
    QString m_text;
    QString m_icon;
    QString m_arrow;
    std::optional<Tone> m_tone;
    int m_count = 0;
    bool m_chosen = false;
    bool m_small = false;
    bool m_large = false;
    bool m_onInk = false;
    bool m_elides = false;
    bool m_enabledBefore = true;
    /// The widget that got the focus from this button when it became busy.
    QPointer<QWidget> m_focusMeanwhile;
    Spinner m_spinner;
};
