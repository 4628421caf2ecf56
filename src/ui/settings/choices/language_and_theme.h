#pragma once

#include <QWidget>

/// Where the choice of language or theme stands. Both are stored and act at once.
enum class ChoiceLook { Form, TitleBar };

/// The program's languages under their own names. Another one builds all pages again.
class LanguagePicker : public QWidget {
public:
    explicit LanguagePicker(ChoiceLook look);

private:
    void choose(const QString &language, std::function<void()> failed = {});
};

/// Light, dark, or as the system has it.
class ThemePicker : public QWidget {
public:
    explicit ThemePicker(ChoiceLook look);

private:
    void choose(const QString &stored, std::function<void()> failed = {});
};
