#pragma once

#include <cstddef>
#include <functional>
#include <initializer_list>
#include <list>
#include <string>
#include <string_view>
#include <type_traits>
#include <unordered_set>
#include <utility>

namespace wendlow {

// A map that keeps the order in which its keys were added. Looking up is hashed, and a map keyed by text is asked with
// any kind of text without a copy. An entry stays where it is until it is removed, so pointers to values are safe.
template <class Key, class Value>
class OrderedMap {
    using Entries = std::list<std::pair<const Key, Value>>;

public:
    using key_type = Key;
    using mapped_type = Value;
    using value_type = typename Entries::value_type;
    using iterator = typename Entries::iterator;
    using const_iterator = typename Entries::const_iterator;
    using LookupKey = std::conditional_t<std::is_same_v<Key, std::string>, std::string_view, const Key&>;

    OrderedMap() = default;
    OrderedMap(std::initializer_list<value_type> entries) {
        for (const auto& [key, value] : entries)
            insert_or_assign(key, value);
    }
    OrderedMap(const OrderedMap& other) : m_entries(other.m_entries) {
        m_index.reserve(m_entries.size());
        for (auto entry = m_entries.begin(); entry != m_entries.end(); ++entry)
            m_index.insert(entry);
    }
    OrderedMap(OrderedMap&& other) noexcept { swap(other); }
    OrderedMap& operator=(OrderedMap other) noexcept {
        swap(other);
        return *this;
    }
    void swap(OrderedMap& other) noexcept {
        m_entries.swap(other.m_entries);
        m_index.swap(other.m_index);
    }

    iterator begin() { return m_entries.begin(); }
    iterator end() { return m_entries.end(); }
    const_iterator begin() const { return m_entries.begin(); }
    const_iterator end() const { return m_entries.end(); }
    size_t size() const { return m_entries.size(); }
    bool empty() const { return m_entries.empty(); }
    const value_type& front() const { return m_entries.front(); }
    const value_type& back() const { return m_entries.back(); }

    iterator find(LookupKey key) {
        const auto found = m_index.find(key);
        return found == m_index.end() ? m_entries.end() : *found;
    }
    const_iterator find(LookupKey key) const { return const_cast<OrderedMap*>(this)->find(key); }
    bool contains(LookupKey key) const { return m_index.find(key) != m_index.end(); }

    // The value, or null for a key that isn't there.
    Value* Find(LookupKey key) {
        const auto entry = find(key);
        return entry == end() ? nullptr : &entry->second;
    }
    const Value* Find(LookupKey key) const { return const_cast<OrderedMap*>(this)->Find(key); }
    // The value, or `fallback` for a key that isn't there.
    Value Get(LookupKey key, Value fallback = {}) const {
        const Value* value = Find(key);
        return value ? *value : std::move(fallback);
    }

    Value& operator[](LookupKey key) { return try_emplace(key).first->second; }
    template <class... Arguments>
    std::pair<iterator, bool> try_emplace(LookupKey key, Arguments&&... arguments) {
        if (const auto entry = find(key); entry != end())
            return {entry, false};
        m_entries.emplace_back(std::piecewise_construct, std::forward_as_tuple(key),
                               std::forward_as_tuple(std::forward<Arguments>(arguments)...));
        const auto entry = std::prev(m_entries.end());
        m_index.insert(entry);
        return {entry, true};
    }
    template <class V>
    std::pair<iterator, bool> insert_or_assign(LookupKey key, V&& value) {
        if (const auto entry = find(key); entry != end()) {
            entry->second = std::forward<V>(value);
            return {entry, false};
        }
        return try_emplace(key, std::forward<V>(value));
    }

    bool erase(LookupKey key) {
        const auto entry = find(key);
        if (entry == end())
            return false;
        erase(entry);
        return true;
    }
    iterator erase(iterator entry) {
        m_index.erase(entry);
        return m_entries.erase(entry);
    }
    void clear() {
        m_index.clear();
        m_entries.clear();
    }

    // Same entries in the same order.
    bool operator==(const OrderedMap& other) const { return m_entries == other.m_entries; }

private:
    struct Hash {
        using is_transparent = void;
        size_t operator()(LookupKey key) const { return std::hash<std::remove_cvref_t<LookupKey>>()(key); }
        size_t operator()(iterator entry) const { return (*this)(LookupKey(entry->first)); }
    };
    struct Equal {
        using is_transparent = void;
        bool operator()(iterator a, iterator b) const { return a == b; }
        bool operator()(LookupKey key, iterator entry) const { return key == entry->first; }
        bool operator()(iterator entry, LookupKey key) const { return key == entry->first; }
    };

    Entries m_entries;
    std::unordered_set<iterator, Hash, Equal> m_index;
};

}  // namespace wendlow
