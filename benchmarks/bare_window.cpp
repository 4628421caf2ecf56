#include <QApplication>
#include <QWidget>

/// The least that a Qt program can show.
int main(int argc, char **argv) {
    const QApplication app(argc, argv);
    QWidget window;
    window.setWindowTitle("Bare window");
    window.resize(1366, 768);
    window.show();
    return QApplication::exec();
}
