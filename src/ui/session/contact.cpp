/*
 * Writes to the program's maker through the system's mail program. openMail() joins the address,
 * the subject and an optional topic and body into a mailto link, and its result tells whether the
 * link could be opened. For the support, openContact() first runs a job to get the installation
 * ID, so that the mail can open with these details; the other channels open at once.
 */
#include "ui/session/contact.h"

#include "core/company/company_registry_service.h"
#include "core/text/maker.h"
#include "platform/platform.h"
#include "ui/widgets/overlays/app_error.h"

#include <QUrl>

namespace {

struct Channel {
    const char *address;
    QString subject;
};

// The channel's number is the index, so the entries must keep the order of the enum: support is 0,
// business is 2. The array is static, so the returned reference stays valid.
const Channel &of(ContactChannel channel) {
    static const Channel channels[] = {
        {Maker::supportMail, QString("Quorvanite Support – v") + programVersion},
        {Maker::enquiryMail, "Quorvanite Enquiry"},
        {Maker::businessMail, "Quorvanite Business Enquiry"},
    };
    return channels[int(channel)];
}

// Without this, an & in a topic would end the subject: "A & B" becomes "A%20%26%20B".
QString encoded(const QString &text) {
    return QString::fromLatin1(QUrl::toPercentEncoding(text));
}

bool openMail(ContactChannel channel, const QString &topic, const QString &body) {
    QString subject = of(channel).subject;
    if (!topic.isEmpty())
        subject += QString::fromUtf8(" – ") + topic;
    QString link = "mailto:" + contactAddress(channel) + "?subject=" + encoded(subject);
    if (!body.isEmpty())
        link += "&body=" + encoded(body);
    return Platform::instance().openLink(link);
}

} // namespace

const char *const programVersion = QUORVANITE_VERSION;

QString contactAddress(ContactChannel channel) {
    return of(channel).address;
}

void openContact(QWidget *page, ContactChannel channel, const QString &topic,
                 std::function<void()> unavailable) {
    const auto open = [channel, topic, unavailable = std::move(unavailable)](const QString &body) {
        if (!openMail(channel, topic, body) && unavailable)
            unavailable();
    };
    if (channel != ContactChannel::support)
        return open({});
    // A mailto link expects line breaks in its body as a carriage return and a line feed.
    const QString about = QString("Quorvanite ") + programVersion + "\r\n" + QSysInfo::prettyProductName() +
                          " (" + QSysInfo::kernelVersion() + ")\r\n";
    // If the ID can't be read, the mail still opens, just without that line.
    changeFile(
        page, [](DatabaseHelper &) { return CompanyRegistryService::getOrCreateInstallationId(); },
        [open, about](const QString &id) { open(about + "Installation ID: " + id + "\r\n"); },
        [open, about](const Failure &) { open(about); });
}

void openContactOrTell(QWidget *page, ContactChannel channel, const QString &topic) {
    openContact(page, channel, topic, [page, channel] {
        AppError::showPlain(page,
                            AppLocalizations::of().contactMailUnavailableMessage(contactAddress(channel)));
    });
}
