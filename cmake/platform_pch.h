#include <QObject>
#include <QString>
#include <QStringList>
#include <QWidget>

#include <functional>
