/*
 * Turns a caught exception of whatever type into readable text and keeps it for `as`.
 */
#include "core/storage/failure.h"

Failure::Failure(std::exception_ptr cause) : m_cause(std::move(cause)) {
    try {
        std::rethrow_exception(m_cause);
    } catch (const std::exception &exception) {
        text = QString::fromUtf8(exception.what());
    } catch (...) {
        text = "Unknown error";
    }
}
