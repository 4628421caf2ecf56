/*
 * Builds the printer's byte stream in `m_buffer`, beginning with the reset that the constructor
 * writes. Printed text passes through `encodeText` first, while `command` appends its bytes as
 * they are.
 */
#include "documents/receipt/esc_pos_encoder.h"

#include <algorithm>

namespace {

constexpr char esc = 0x1B;
constexpr char gs = 0x1D;

int nibbleOf(int factor) {
    return std::clamp(factor, 1, 8) - 1;
}

} // namespace

EscPosEncoder::EscPosEncoder(int lineWidth) : m_lineWidth(lineWidth) {
    m_buffer.append(esc).append('@');
}

void EscPosEncoder::text(const QString &text, const EscMode &mode) {
    command(esc, 'a', int(mode.align));
    command(esc, 'E', mode.bold);
    command(esc, 'M', mode.fontB);
    // The width sits in the high nibble and the height in the low one: height 2 and width 3 give
    // 0x21.
    command(gs, '!', nibbleOf(mode.height) | nibbleOf(mode.width) << 4);
    m_buffer.append(encodeText(text)).append('\n');
    command(esc, 'E', 0);
    command(gs, '!', 0);
    command(esc, 'M', 0);
    command(esc, 'a', 0);
}

void EscPosEncoder::hr() {
    text(QString(m_lineWidth, '-'));
}

void EscPosEncoder::reverseFeed() {
    command(esc, 'e', 3);
}

void EscPosEncoder::cut() {
    // The cutter sits beyond the print head, so the last lines are fed past it first.
    m_buffer.append(5, '\n');
    command(gs, 'V', 0);
}

QByteArray EscPosEncoder::encodeText(const QString &text) {
    QByteArray bytes;
    // Goes by whole code points, so an emoji beyond 16 bits becomes one "?", not two.
    for (const uint sign : text.toUcs4())
        if (sign >= 0x20 && sign != 0x7F)
            bytes.append(sign > 0xFF ? '?' : char(sign));
    return bytes;
}

void EscPosEncoder::command(char prefix, char name, int value) {
    m_buffer.append(prefix).append(name).append(char(value));
}
