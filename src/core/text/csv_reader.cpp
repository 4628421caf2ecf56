#include "core/text/csv_reader.h"

#include <QStringDecoder>

#include <stdexcept>

QList<QStringList> readCsv(const QByteArray &file) {
    // It drops the byte-order mark.
    QStringDecoder decode(QStringDecoder::Utf8, QStringDecoder::Flag::Stateless);
    const QString text = decode(file);
    if (decode.hasError() || text.contains(QChar::Null))
        throw std::runtime_error("The file is not a text in UTF-8. Save it as \"CSV UTF-8\" and try again.");

    QList<QStringList> rows;
    QStringList row;
    QString cell;
    bool quoted = false;
    for (qsizetype i = 0; i < text.size(); ++i) {
        const QChar character = text[i];
        if (quoted) {
            if (character != '"')
                cell += character;
            else if (i + 1 < text.size() && text[i + 1] == '"')
                cell += text[++i];
            else
                quoted = false;
        } else if (character == '"' && QStringView(cell).trimmed().isEmpty()) {
            quoted = true;
        } else if (character == ',' || character == '\n') {
            row.append(std::exchange(cell, {}));
            if (character == '\n')
                rows.append(std::exchange(row, {}));
        } else {
            cell += character;
        }
    }
    if (!text.isEmpty() && (quoted || !text.endsWith('\n')))
        rows.append(row << cell);
    return rows;
}
