#pragma once

#include "runtime/Callable.h"

#include <algorithm>

// A list with elements of any type, as scripts see it.
class ListBase : public Object {
public:
    virtual int size() const = 0;
    virtual Value valueAt(int position) const = 0;
    // Replaces the element at this position. If the position is the size of the list, the value is appended.
    virtual void setValueAt(int position, const Value& value) = 0;
    virtual void resize(int size) = 0;

    // These functions let scripts use the length and the functions of a list, such as "push", by name.
    Value getReflectedProperty(Text name) override;
    void setReflectedProperty(Text name, Value value) override;
    bool hasReflectedProperty(Text name) override;
    Value callReflected(const Text& name, Values arguments) override;
    Text toString() const override;

protected:
    [[noreturn]] void raiseRange(int position) const;
    static std::vector<int> sortedPlaces(int count, void* order, bool (*before)(void* order, int a, int b));
};

// A list. Everybody who refers to it shares its elements, so a change affects all of them. It may be changed while a
// loop goes through it.
template <class T> class List final : public ListBase {
public:
    List() = default;
    List(std::initializer_list<T> items) : _items(items) {}
    explicit List(std::vector<T> items) : _items(std::move(items)) {}

    int size() const override { return int(_items.size()); }
    bool isEmpty() const { return _items.empty(); }

    decltype(auto) operator[](int position) { return _items[checked(position)]; }
    decltype(auto) operator[](int position) const { return _items[checked(position)]; }
    T first() const { return (*this)[0]; }
    T last() const { return (*this)[size() - 1]; }

    void push(T item) { _items.push_back(std::move(item)); }
    T pop() { return takeAt(size() - 1); }
    T shift() { return takeAt(0); }
    void insert(int position, T item)
    {
        _items.insert(_items.begin() + std::clamp(position, 0, size()), std::move(item));
    }
    T takeAt(int position)
    {
        auto at = _items.begin() + ptrdiff_t(checked(position));
        T item = std::move(*at);
        _items.erase(at);
        return item;
    }
    // Removes the first element that equals the item. Returns false if there is none.
    bool remove(const T& item)
    {
        int at = indexOf(item);
        if (at >= 0)
            takeAt(at);
        return at >= 0;
    }
    void append(const List& others) { _items.insert(_items.end(), others._items.begin(), others._items.end()); }
    void clear() { _items.clear(); }
    void resize(int size) override { _items.resize(size_t(std::max(size, 0))); }

    int indexOf(const T& item) const
    {
        auto at = std::find(_items.begin(), _items.end(), item);
        return at == _items.end() ? -1 : int(at - _items.begin());
    }
    bool contains(const T& item) const { return indexOf(item) >= 0; }
    // Sorts the list; equal elements keep their order. `order` returns true, or a negative number, if its first
    // argument comes before its second one. If it contradicts itself, the elements get any order; if it throws an
    // error, the list isn't changed.
    template <class Order> void sort(Order order)
    {
        const std::vector<T> items = _items;
        auto before = [&](int a, int b) {
            auto answer = order(items[size_t(a)], items[size_t(b)]);
            if constexpr (std::is_same_v<decltype(answer), bool>)
                return answer;
            else
                return Value(answer).toNumber() < 0;
        };
        auto places = sortedPlaces(
            size(), &before, [](void* order, int a, int b) { return (*static_cast<decltype(before)*>(order))(a, b); });
        _items.clear();
        for (int place : places)
            _items.push_back(items[size_t(place)]);
    }
    Ref<List> copy() const { return make<List>(_items); }
    Ref<List> slice(int from, int to = 0x7fffffff) const
    {
        from = std::clamp(from < 0 ? from + size() : from, 0, size());
        to = std::clamp(to < 0 ? to + size() : to, from, size());
        return make<List>(std::vector<T>(_items.begin() + from, _items.begin() + to));
    }
    // The elements themselves, for code that can't change the list while it uses them.
    std::vector<T>& items() { return _items; }
    const std::vector<T>& items() const { return _items; }

    Value valueAt(int position) const override
    {
        return position >= 0 && position < size() ? Value(T(_items[size_t(position)])) : Value();
    }
    void setValueAt(int position, const Value& value) override
    {
        if (position == size())
            resize(position + 1);
        _items[checked(position)] = value.to<T>();
    }
    void visitReferences(ReferenceVisitor& visitor) override { visitor.visit(_items); }

    struct Iterator {
        const List* list;
        int position;
        T operator*() const { return list->_items[size_t(position)]; }
        void operator++() { ++position; }
        bool operator!=(std::nullptr_t) const { return position < list->size(); }
    };

private:
    size_t checked(int position) const
    {
        if (position < 0 || position >= size()) [[unlikely]]
            raiseRange(position);
        return size_t(position);
    }

    std::vector<T> _items;
};

template <class T> typename List<T>::Iterator begin(const Ref<List<T>>& list) { return {&*list, 0}; }
template <class T> std::nullptr_t end(const Ref<List<T>>&) { return nullptr; }

// A list of any values.
using Array = List<Value>;

template <class... T> Ref<Array> arrayOf(T&&... items) { return make<Array>(std::vector<Value>{Value(items)...}); }

// The last parameter of a function that accepts any number of values. Scripts pass them one by one, the program in
// braces or as a list:
//
//     void appendMethod(AnyFunction function, Rest arguments = {});
//     tasks->appendMethod({this, &Room::enter}, {5, "fast"});
class Rest : public Ref<Array> {
public:
    Rest() : Ref(make<Array>()) {}
    Rest(std::initializer_list<Value> values) : Ref(make<Array>(values)) {}
    Rest(Ref<Array> list) : Ref(list ? std::move(list) : make<Array>()) {}
    explicit Rest(Values values) : Ref(make<Array>(std::vector<Value>(values.begin(), values.end()))) {}

    operator Values() const { return (*this)->items(); }
    void visitReferences(ReferenceVisitor& visitor) { visitor.visit(static_cast<Ref<Array>&>(*this)); }
};
template <> struct Converted<Rest> {
    static constexpr bool known = true;
    static Value toValue(const Rest& values) { return Ref<Array>(values); }
    static Rest fromValue(const Value& value) { return value.to<Ref<Array>>(); }
};
