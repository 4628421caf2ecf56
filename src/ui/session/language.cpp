#include "ui/session/language.h"

#include <QTranslator>

void useLanguage(const QString &language) {
    const AppLocalizations &texts = lookupAppLocalizations(isSupported(language) ? language : "en");
    AppLocalizations::use(texts);

    // The destructor of QTranslator removes it from the application.
    static QPointer<QTranslator> wordsOfQt;
    delete wordsOfQt;
    wordsOfQt = new QTranslator(qApp);
    const QString name = texts.localeName == "zh" ? "zh_CN" : texts.localeName;
    if (wordsOfQt->load("qtbase_" + name, QApplication::applicationDirPath() + "/assets/translations"))
        QApplication::installTranslator(wordsOfQt);
}
