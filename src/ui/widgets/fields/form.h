#pragma once

#include "ui/widgets/fields/text_field.h"

class QVBoxLayout;

/// Fields of one width in one row; one below the other where that would be too narrow.
QWidget *sideBySide(const QList<QWidget *> &fields);

/// How one text of a form looks, and what it takes.
struct FormFieldLook {
    QString label;
    QString icon = {};
    QString help = {};
    /// Text areas use only its limit.
    TypingRule rule = {};
    int lines = 1;
    /// Blanks alone aren't enough.
    bool required = false;
    /// Returns the error of the text as it would be stored, or an empty text. Not called for a stored text
    /// that the user hasn't changed, so that every old record can be edited.
    std::function<QString(const QString &text)> check = {};
    /// Off for passwords.
    bool trimmed = true;
    /// In one row with the field before it.
    bool beside = false;
    /// Makes the field where a plain `TextField` won't do, such as for numbers and passwords.
    std::function<TextField *(const QString &label)> make = {};
};

/// The part of `Form` that doesn't depend on the type of the record.
class FormView : public QWidget {
public:
    /// Shows what is wrong at its fields and puts the cursor into the first. True when all is well.
    bool validate();
    void setFixed(bool fixed);

    /// For other controls, which are added below the fields.
    QVBoxLayout *rows() const { return m_rows; }

protected:
    explicit FormView(const QList<FormFieldLook> &looks);

    TypedField *fieldAt(int index) const { return m_entries[index].field; }
    QString textAt(int index) const;
    void setTextAt(int index, const QString &text);

private:
    struct Entry {
        FormFieldLook look;
        TypedField *field;
        /// The text that was set, and what the field made of it. While the field still has that, `given` is
        /// returned.
        QString given = {};
        QString shown = {};
    };

    QList<Entry> m_entries;
    QVBoxLayout *m_rows;
};

template <class Record>
struct FormField {
    QString Record::*text;
    FormFieldLook look;
};

/// The texts of a record as a form, drawn from a table:
///
///     new Form<Supplier>({{&Supplier::name, {.label = texts.fieldNameLabel(), .required = true}}, ...});
template <class Record>
class Form : public FormView {
public:
    explicit Form(const QList<FormField<Record>> &fields) : FormView(looksOf(fields)) {
        for (const FormField<Record> &field : fields)
            m_texts.append(field.text);
    }

    /// Also clears the errors.
    void setValues(const Record &record) {
        for (int i = 0; i < m_texts.size(); ++i)
            setTextAt(i, record.*m_texts[i]);
    }

    /// `record` with the texts of the form.
    Record values(Record record = {}) const {
        for (int i = 0; i < m_texts.size(); ++i)
            record.*m_texts[i] = textAt(i);
        return record;
    }

    TypedField *field(QString Record::*text) const { return fieldAt(int(m_texts.indexOf(text))); }

private:
    static QList<FormFieldLook> looksOf(const QList<FormField<Record>> &fields) {
        QList<FormFieldLook> looks;
        for (const FormField<Record> &field : fields)
            looks.append(field.look);
        return looks;
    }

    QList<QString Record::*> m_texts;
};
