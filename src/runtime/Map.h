#pragma once

#include "runtime/List.h"

// A map of any type, as scripts see it. Scripts read the value of a key as if it were a member of an object.
class MapBase : public Object {
public:
    virtual int size() const = 0;
    virtual bool hasKey(const Value& key) const = 0;
    virtual Value valueOf(const Value& key) const = 0;
    virtual void setValueOf(const Value& key, const Value& value) = 0;
    virtual bool removeKey(const Value& key) = 0;
    virtual Ref<Array> keyValues() const = 0;

    Value getReflectedProperty(Text name) override { return valueOf(name); }
    void setReflectedProperty(Text name, Value value) override { setValueOf(name, value); }
    bool hasReflectedProperty(Text name) override { return hasKey(name); }
    Text toString() const override { return "[object Object]"; }
};

// A map. Everybody who refers to it shares its entries, so a change affects all of them. It keeps the order in which
// keys were added; replacing a value doesn't change the order. It may be changed while a loop goes through it.
template <class K, class V> class Map final : public MapBase {
public:
    struct Entry {
        K key;
        V value;
    };

    Map() = default;
    Map(std::initializer_list<Entry> entries)
    {
        for (auto& entry : entries)
            set(entry.key, entry.value);
    }

    int size() const override { return int(_entries.size()) - _removed; }
    bool isEmpty() const { return size() == 0; }
    bool has(const K& key) const { return find(key); }
    // Returns the value of the key. If the key is missing, returns `otherwise`, which is null or zero by default.
    V get(const K& key, V otherwise = V()) const
    {
        auto* value = find(key);
        return value ? *value : otherwise;
    }
    // Returns the stored value, or null if the key is missing. The pointer is valid until the map changes.
    const V* find(const K& key) const
    {
        uint32_t at = slotOf(key);
        return at == kNone ? nullptr : &_entries[at].entry.value;
    }
    V* find(const K& key) { return const_cast<V*>(std::as_const(*this).find(key)); }

    // Allocates memory for this many keys in advance, which saves time.
    void reserve(size_t count) { _entries.reserve(count); }
    void set(const K& key, V value)
    {
        if (V* old = find(key)) {
            *old = std::move(value);
            return;
        }
        if (!_iterating && _removed > 8 && _removed > size())
            compact();
        _entries.push_back({{key, std::move(value)}, true});
        if (_entries.size() > kSmall)
            addToIndex(uint32_t(_entries.size() - 1));
    }
    bool remove(const K& key)
    {
        uint32_t at = slotOf(key);
        if (at == kNone)
            return false;
        _entries[at].there = false;
        _entries[at].entry = {};
        ++_removed;
        if (size() == 0 && !_iterating)
            clear();
        return true;
    }
    void clear()
    {
        if (_iterating) {
            for (auto& slot : _entries)
                slot = {};
            _removed = int(_entries.size());
            return;
        }
        _entries.clear();
        _index = nullptr;
        _removed = 0;
    }

    Ref<List<K>> keys() const
    {
        auto keys = make<List<K>>();
        for (auto& slot : _entries)
            if (slot.there)
                keys->push(slot.entry.key);
        return keys;
    }
    Ref<List<V>> values() const
    {
        auto values = make<List<V>>();
        for (auto& slot : _entries)
            if (slot.there)
                values->push(slot.entry.value);
        return values;
    }
    Ref<Map> copy() const
    {
        auto copy = make<Map>();
        copy->reserve(size_t(size()));
        for (auto& slot : _entries)
            if (slot.there)
                copy->set(slot.entry.key, slot.entry.value);
        return copy;
    }

    bool hasKey(const Value& key) const override { return has(key.to<K>()); }
    Value valueOf(const Value& key) const override
    {
        auto* value = find(key.to<K>());
        return value ? Value(*value) : Value();
    }
    void setValueOf(const Value& key, const Value& value) override { set(key.to<K>(), value.to<V>()); }
    bool removeKey(const Value& key) override { return remove(key.to<K>()); }
    Ref<Array> keyValues() const override
    {
        auto keys = make<Array>();
        for (auto& slot : _entries)
            if (slot.there)
                keys->push(slot.entry.key);
        return keys;
    }
    // Passes all references to the cycle collector, which can remove values, but not keys, because the index depends on
    // them.
    void visitReferences(ReferenceVisitor& visitor) override
    {
        for (auto& slot : _entries)
            visitor.visitAll(std::as_const(slot.entry.key), slot.entry.value);
    }

    class Iterator {
    public:
        explicit Iterator(Ref<Map> map) : _map(std::move(map))
        {
            ++_map->_iterating;
            skipRemoved();
        }
        Iterator(const Iterator&) = delete;
        ~Iterator() { --_map->_iterating; }
        Entry operator*() const { return _map->_entries[_at].entry; }
        void operator++()
        {
            ++_at;
            skipRemoved();
        }
        bool operator!=(std::nullptr_t) const { return _at < _map->_entries.size(); }

    private:
        void skipRemoved()
        {
            while (_at < _map->_entries.size() && !_map->_entries[_at].there)
                ++_at;
        }
        Ref<Map> _map;
        size_t _at = 0;
    };

private:
    struct Slot {
        Entry entry{};
        bool there = false;
    };
    static constexpr uint32_t kNone = UINT32_MAX;
    // A map with up to this many entries has no index and is searched entry by entry.
    static constexpr size_t kSmall = 8;

    uint32_t slotOf(const K& key) const
    {
        if (_entries.size() <= kSmall) {
            for (uint32_t at = 0; at < _entries.size(); ++at)
                if (_entries[at].there && _entries[at].entry.key == key)
                    return at;
            return kNone;
        }
        auto& index = *_index;
        for (size_t probe = spread(key);; ++probe) {
            uint32_t at = index[probe & (index.size() - 1)];
            if (at == kNone || (_entries[at].there && _entries[at].entry.key == key))
                return at;
        }
    }
    void addToIndex(uint32_t at)
    {
        if (!_index || _entries.size() * 2 > _index->size()) {
            rebuildIndex();
            return;
        }
        auto& index = *_index;
        size_t probe = spread(_entries[at].entry.key);
        while (index[probe & (index.size() - 1)] != kNone)
            ++probe;
        index[probe & (index.size() - 1)] = at;
    }
    // Creates the index again, without the removed entries. Until then they stay in it, because the search for other
    // entries would stop at a gap.
    void rebuildIndex()
    {
        _index = std::make_unique<std::vector<uint32_t>>(std::bit_ceil(_entries.size() * 4), kNone);
        for (uint32_t at = 0; at < _entries.size(); ++at)
            if (_entries[at].there)
                addToIndex(at);
    }
    void compact()
    {
        std::erase_if(_entries, [](auto& slot) { return !slot.there; });
        _removed = 0;
        _index = nullptr;
        if (_entries.size() > kSmall)
            rebuildIndex();
    }

    static size_t spread(const K& key) { return (std::hash<K>()(key) * 0x9E3779B97F4A7C15u) >> 32; }

    std::vector<Slot> _entries;
    // The positions of the entries, found by the hash of their keys. Null for small maps.
    std::unique_ptr<std::vector<uint32_t>> _index;
    int _removed = 0;
    mutable int _iterating = 0;
};

template <class K, class V> typename Map<K, V>::Iterator begin(const Ref<Map<K, V>>& map)
{
    return typename Map<K, V>::Iterator(map);
}
template <class K, class V> std::nullptr_t end(const Ref<Map<K, V>>&) { return nullptr; }

// A plain object, as a map from the names of its members to their values.
using Record = Map<Text, Value>;
// A map with keys and values of any type.
using Dictionary = Map<Value, Value>;

// These functions return the keys or the values of any list or map. The keys of a list are its positions. For any other
// value, the result is empty.
Ref<Array> keysIn(const Value& collection);
Ref<Array> valuesIn(const Value& collection);
