/*
 * Describes the bank accounts and UPI ids that documents print, each as a plain struct followed by
 * the table that pairs its members with stored keys. Both tables have an empty table name and keys
 * in camel case. The key is a text of its own, so renaming a member leaves it alone, while
 * changing the text changes what is stored.
 */
#pragma once

#include "core/storage/json_form.h"

/// A bank account that documents print.
struct BankAccount {
    QString label;
    QString bankName;
    QString accountNumber;
    /// The bank's code, of the kind that `codeLabel` names.
    QString ifscCode;
    QString codeLabel = "IFSC Code";
    QString iban;
    // Nothing here keeps a second account in the same list from being marked as well.
    bool isDefault = false;

    bool operator==(const BankAccount &) const = default;

    // Falls back to the bank's name when the label is blank: a label of two spaces with the bank
    // name " City Bank " gives "City Bank". If both are blank the result is empty.
    QString displayLabel() const {
        const QString named = label.trimmed();
        return named.isEmpty() ? bankName.trimmed() : named;
    }
};

template <>
inline constexpr auto recordTable<BankAccount> = table("", column("label", &BankAccount::label),
                                                       column("bankName", &BankAccount::bankName),
                                                       column("accountNumber", &BankAccount::accountNumber),
                                                       column("ifscCode", &BankAccount::ifscCode),
                                                       column("codeLabel", &BankAccount::codeLabel),
                                                       column("iban", &BankAccount::iban),
                                                       column("isDefault", &BankAccount::isDefault));

/// A UPI id that documents print; `id` is the UPI id itself.
struct UpiEntry {
    QString label;
    QString id;
    bool isDefault = false;

    bool operator==(const UpiEntry &) const = default;

    // Unlike the name of a bank, the id that stands in for a blank label is returned untrimmed.
    QString displayLabel() const {
        const QString named = label.trimmed();
        return named.isEmpty() ? id : named;
    }
};

template <>
inline constexpr auto recordTable<UpiEntry> = table("", column("label", &UpiEntry::label),
                                                    column("id", &UpiEntry::id),
                                                    column("isDefault", &UpiEntry::isDefault));
