#pragma once

#include <QList>
#include <QWidget>

#include <functional>

/// The states of one control, side by side.
struct States {
    const char *name;
    std::function<QWidget *()> make;
    std::function<QWidget *()> wrong = {};
    std::function<QWidget *()> busy = {};
};

/// Fields, switches and all else that takes an answer.
QList<States> fieldStates();

/// What opens at a field, and fields too large for the sheet.
QWidget *openFields();

/// Tables, cards and what stands around them.
QWidget *galleryOfLists();
QWidget *galleryOfCharts();
