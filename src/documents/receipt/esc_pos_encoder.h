#pragma once

#include <QByteArray>
#include <QString>

enum class EscAlign { left, center };

struct EscMode {
    EscAlign align = EscAlign::left;
    bool bold = false;
    /// The smaller font.
    bool fontB = false;
    /// Factors from 1 to 8.
    int height = 1;
    int width = 1;
};

/// Lines of text as the commands of an ESC/POS receipt printer. Each line sets its modes and resets them, so
/// none leaks into the next.
class EscPosEncoder {
public:
    /// So many characters fit on the paper.
    explicit EscPosEncoder(int lineWidth);

    void text(const QString &text, const EscMode &mode = {});
    /// Dashes across the paper.
    void hr();
    void reverseFeed();
    void cut();

    QByteArray bytes() const { return m_buffer; }

    /// Latin-1, with "?" for every other sign. Control characters are dropped, line breaks too: no text can
    /// become a command.
    static QByteArray encodeText(const QString &text);

private:
    void command(char prefix, char name, int value);

    const int m_lineWidth;
    QByteArray m_buffer;
};
