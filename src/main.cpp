#include "core/storage/ask.h"
#include "core/storage/company_registry_service.h"

#include <QApplication>
#include <QLabel>
#include <QMainWindow>

int main(int argc, char **argv) {
    QApplication app(argc, argv);
    QApplication::setApplicationName("Quorvanite");

    QMainWindow window;
    window.setWindowTitle("Quorvanite");
    window.setMinimumSize(600, 400);
    window.show();

    changeFile(
        &window, [](DatabaseHelper &helper) { CompanyRegistryService::openActiveCompany(helper); }, [] {},
        [&window](const Failure &failure) {
            auto *text = new QLabel(failure.text);
            text->setTextFormat(Qt::PlainText);
            text->setWordWrap(true);
            text->setAlignment(Qt::AlignCenter);
            window.setCentralWidget(text);
        });
    return QApplication::exec();
}
