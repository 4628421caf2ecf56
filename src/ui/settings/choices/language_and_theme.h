#pragma once

#include <QWidget>

/// Controls for language and theme. Both are stored and applied at once.
enum class ChoiceLook { Form, TitleBar };

/// Lists each language under its own name. A change builds all pages again.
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
