#pragma once

#include <QStringList>

/// The fonts of every paper. They stand beside the program, so that a document looks the same on each
/// computer.
namespace PdfFontService {

/// The families in their order: a letter is drawn with the first that has it, else with a font of the system.
/// The first call registers the files; when one is missing it throws, and the next call tries again. May be
/// asked on any thread.
const QStringList &loadTheme();

/// Loads the fonts in the background, so that the first document needn't wait for them.
void warmUp();

/// Registers the files of one folder; answers their families.
QStringList registerFonts(const QString &folder);

} // namespace PdfFontService
