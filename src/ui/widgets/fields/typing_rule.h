#pragma once

#include <QString>

#include <functional>

/// What a text field accepts from its user. It applies only to typing and pasting, not to a text set by code.
struct TypingRule {
    /// In UTF-16 code units; 0 for any length.
    int limit = 0;
    /// Returns what is accepted of a text that is typed or pasted between two others.
    std::function<QString(const QString &before, const QString &typed, const QString &after)> keep = {};

    /// A rule that accepts or refuses each character by itself.
    static TypingRule allowed(bool (*character)(QChar), int limit = 0);

    bool isEmpty() const { return !limit && !keep; }
    QString apply(const QString &before, const QString &typed, const QString &after) const;
};
