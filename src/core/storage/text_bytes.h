#pragma once

#include "core/storage/database.h"

#include <deque>
#include <string_view>
#include <vector>

/// Texts as the file holds them, for passes over so many rows that making a QString of each would be most of
/// the work.

/// `row.get<std::string_view>(column)` is valid until the next row.
template <>
inline bool Query::read(int column, std::string_view &value) const {
    if (const auto *text = reinterpret_cast<const char *>(sqlite3_column_text(m_statement.get(), column)))
        value = {text, size_t(sqlite3_column_bytes(m_statement.get(), column))};
    return true;
}

inline QString textOf(std::string_view bytes) {
    return QString::fromUtf8(bytes.data(), qsizetype(bytes.size()));
}

/// A value for each text, in the order in which the texts were first met; a value keeps its address. It has
/// a flat table of its own, since following the nodes of the usual hashes took a third of a pass.
template <class Value>
class ByText {
public:
    Value &operator[](std::string_view text) {
        if (m_entries.size() * 2 >= m_slots.size())
            grow();
        const quint32 hash = hashOf(text);
        Slot &slot = m_slots[slotOf(text, hash)];
        if (slot.place < 0) {
            slot = {hash, int(m_entries.size())};
            m_entries.emplace_back(text, Value());
        }
        return m_entries[slot.place].second;
    }

    const Value *find(std::string_view text) const {
        const int place = m_slots[slotOf(text, hashOf(text))].place;
        return place < 0 ? nullptr : &m_entries[place].second;
    }

    auto begin() const { return m_entries.begin(); }

    auto end() const { return m_entries.end(); }

private:
    struct Slot {
        quint32 hash = 0;
        int place = -1;
    };

    /// Ids that count up get neighbouring slots, which the processor has at hand.
    static quint32 hashOf(std::string_view text) {
        return text.empty()
                   ? 0
                   : quint32(std::hash<std::string_view>()(text.substr(0, text.size() - 1)) + text.back());
    }

    /// Where the text is, or the free slot that it would get.
    size_t slotOf(std::string_view text, quint32 hash) const {
        for (size_t at = hash;; ++at) {
            at &= m_slots.size() - 1;
            const Slot &slot = m_slots[at];
            if (slot.place < 0 || (slot.hash == hash && m_entries[slot.place].first == text))
                return at;
        }
    }

    void grow() {
        for (const Slot &slot : std::exchange(m_slots, std::vector<Slot>(m_slots.size() * 4)))
            if (slot.place >= 0)
                m_slots[slotOf(m_entries[slot.place].first, slot.hash)] = slot;
    }

    std::deque<std::pair<std::string, Value>> m_entries;
    /// Always a power of two, and at most half full.
    std::vector<Slot> m_slots = std::vector<Slot>(16);
};
