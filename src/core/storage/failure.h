#pragma once

#include <QString>

#include <exception>
#include <optional>
#include <stdexcept>

/// A business rule said no; the text is for the user.
class Refusal : public std::runtime_error {
public:
    explicit Refusal(const QString &text) : std::runtime_error(text.toStdString()) {}
};

/// Why a job failed: what the user reads, and the exception for the few that a screen tells apart.
class Failure {
public:
    explicit Failure(std::exception_ptr cause);

    QString text;

    template <class Exception>
    std::optional<Exception> as() const {
        try {
            std::rethrow_exception(m_cause);
        } catch (const Exception &exception) {
            return exception;
        } catch (...) {
            return std::nullopt;
        }
    }

private:
    std::exception_ptr m_cause;
};
