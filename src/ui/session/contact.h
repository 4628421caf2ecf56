#pragma once

#include <QString>

#include <functional>

class QWidget;

/// The project version set in CMakeLists.txt.
extern const char *const programVersion;

/// The ways to write to the program's maker.
enum class ContactChannel { support, enquiry, business };

QString contactAddress(ContactChannel channel);

/// Opens a mail in the system's mail program; `unavailable` runs when there is none. A mail to the support
/// says which program and system it is about.
void openContact(QWidget *page, ContactChannel channel, const QString &topic = {},
                 std::function<void()> unavailable = {});
/// The same, but tells the user the address when no mail program opens.
void openContactOrTell(QWidget *page, ContactChannel channel, const QString &topic = {});
