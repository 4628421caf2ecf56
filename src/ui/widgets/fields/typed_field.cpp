#include "ui/widgets/fields/typed_field.h"

#include "ui/widgets/overlays/overlay.h"

void TypedField::setLimit(int characters) {
    setRule({characters, m_rule.keep});
}

void TypedField::setRule(const TypingRule &rule) {
    m_rule = rule;
    showCount();
}

void TypedField::setCounted() {
    m_counted = true;
    showCount();
}

void TypedField::tellText() {
    showCount();
    valueChanged();
    Q_EMIT textChanged(text());
}

void TypedField::showCount() {
    if (m_counted && m_rule.limit)
        setCount(QString("%1/%2").arg(text().size()).arg(m_rule.limit));
}

void closeOnPressBesideUntilTyped(Overlay *dialog) {
    dialog->setClosesOnPressBeside(true);
    for (TypedField *field : dialog->findChildren<TypedField *>())
        QObject::connect(field, &TypedField::textChanged, dialog,
                         [dialog] { dialog->setClosesOnPressBeside(false); });
}
