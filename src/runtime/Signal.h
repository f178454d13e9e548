#pragma once

#include "runtime/Class.h"

// What every signal can do, whatever its listeners are told.
class SignalBase : public Object {
    CLASS()
public:
    virtual void add(Ref<Callable> listener) = 0;
    virtual void addOnce(Ref<Callable> listener) = 0;
    virtual void remove(Ref<Callable> listener) = 0;
    virtual void removeAll() = 0;
    PROPERTY virtual int listenerCount() const = 0;
    // Tells the listeners when it is called.
    PROPERTY_AS(dispatch) virtual Ref<Callable> dispatcher() = 0;

    Text toString() const override { return "[class Signal]"; }
};

// Tells its listeners at once and in the order in which they were added. A dispatch calls exactly those
// who listened when it began, whatever they add, remove or destroy meanwhile. An error of a listener
// ends the dispatch and reaches who dispatched.
//
//     Ref<Signal<Text>> failed = make<Signal<Text>>();
//     failed->add({this, &Loader::onFailed});
template <class... A> class Signal : public SignalBase {
public:
    using Listener = Function<void(A...)>;

    // Adding one who listens already, or removing one who does not, changes nothing.
    void add(Listener listener) { put(std::move(listener), false); }
    // Taken off before it is called.
    void addOnce(Listener listener) { put(std::move(listener), true); }
    void remove(const Listener& listener)
    {
        if (_only == listener)
            _only = nullptr;
        else if (int at = find(listener); at >= 0)
            takeOff(at);
    }
    void removeAll() override
    {
        _only = nullptr;
        _entries = nullptr;
    }
    int listenerCount() const override { return _only ? 1 : _entries ? _entries->count : 0; }

    void dispatch(A... arguments)
    {
        if (_only) {
            // It may take itself off, or make room for others.
            Listener listener = _onlyOnce ? std::exchange(_only, nullptr) : _only;
            listener(arguments...);
            return;
        }
        Entries* entries = _entries.get();
        if (!entries)
            return;
        for (int i = 0, count = entries->count; i < count; ++i) {
            Entry& entry = entries->items[size_t(i)];
            if (entry.once && !takeOnce(entry)) [[unlikely]]
                continue;
            entry.listener(arguments...);
        }
    }

    void add(Ref<Callable> listener) override { add(Listener(std::move(listener))); }
    void addOnce(Ref<Callable> listener) override { addOnce(Listener(std::move(listener))); }
    void remove(Ref<Callable> listener) override { remove(Listener(std::move(listener))); }
    Ref<Callable> dispatcher() override { return Listener(this, &Signal::dispatch).toCallable(); }
    void visitReferences(ReferenceVisitor& visitor) override
    {
        visitor.visit(_only);
        visitor.visit(_entries);
    }

private:
    struct Entry {
        Listener listener;
        // Shared by the copies of the entry, so that only one of nested dispatches calls it.
        std::shared_ptr<bool> once;
        void visitReferences(ReferenceVisitor& visitor) { visitor.visit(listener); }
    };

    // A dispatch reads the entries that were there when it began. So they never change: new ones are put
    // behind the counted ones, and a removal leaves the others in a copy. What is replaced lives, like any
    // object, until the turn ends.
    struct Entries final : Object {
        explicit Entries(size_t room) : items(std::make_unique<Entry[]>(room)), room(int(room)) {}
        void visitReferences(ReferenceVisitor& visitor) override
        {
            for (int i = 0; i < count; ++i)
                visitor.visit(items[size_t(i)]);
        }
        void append(Entry entry) { items[size_t(count++)] = std::move(entry); }

        std::unique_ptr<Entry[]> items;
        int room;
        int count = 0;
    };

    int find(const Listener& listener) const
    {
        for (int i = 0; _entries && i < _entries->count; ++i)
            if (_entries->items[size_t(i)].listener == listener)
                return i;
        return -1;
    }
    void put(Listener listener, bool once)
    {
        if (!listener)
            raiseNullFunction();
        if (_only == listener || find(listener) >= 0)
            return;
        if (!_only && !_entries) {
            _only = std::move(listener);
            _onlyOnce = once;
            return;
        }
        if (_only) {
            _entries = make<Entries>(size_t(3));
            append(std::exchange(_only, nullptr), _onlyOnce);
        } else if (_entries->count == _entries->room) {
            replaceEntries(_entries->count * 2 + 1, -1);
        }
        append(std::move(listener), once);
    }
    void append(Listener listener, bool once)
    {
        _entries->append({std::move(listener), once ? std::make_shared<bool>(true) : nullptr});
    }
    void takeOff(int at)
    {
        if (_entries->count == 1)
            _entries = nullptr;
        else
            replaceEntries(_entries->count, at);
    }
    void replaceEntries(int room, int without)
    {
        auto entries = make<Entries>(size_t(room));
        for (int i = 0; i < _entries->count; ++i)
            if (i != without)
                entries->append(_entries->items[size_t(i)]);
        _entries = entries;
    }
    bool takeOnce(Entry& entry)
    {
        if (!std::exchange(*entry.once, false))
            return false;
        remove(entry.listener);
        return true;
    }

    // Most signals have one listener at most, who needs no entries.
    Listener _only;
    bool _onlyOnce = false;
    Ref<Entries> _entries;
};
