#pragma once

class EditorModel;
class QWidget;

/// What a credit note rests on can't be changed: the section is paler then and takes neither mouse nor keys.
void lockByCreditNote(QWidget *section, EditorModel *model);
