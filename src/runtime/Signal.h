#pragma once

#include "runtime/Class.h"
#include "runtime/Turn.h"

// What every signal can do, whatever its listeners are told.
class SignalBase : public Object, private CallbackHolder {
    CLASS()
public:
    void removeAll();
    PROPERTY int listenerCount() const { return _only ? 1 : _entries ? _entries->count : 0; }

    // For a script's function, or any that comes as a value.
    void add(Ref<Callable> listener) { put(wrapped(std::move(listener)), false); }
    void addOnce(Ref<Callable> listener) { put(wrapped(std::move(listener)), true); }
    void remove(Ref<Callable> listener) { take(wrapped(std::move(listener))); }
    // Tells the listeners when it is called.
    PROPERTY_AS(dispatch) virtual Ref<Callable> dispatcher() = 0;

    UNLISTED int listenerCountOf(const EndingOwners& owners) const;

    Text toString() const override { return "[class Signal]"; }

protected:
    struct Entry {
        FunctionBase listener;
        // Shared by the copies of the entry, so that only one of nested dispatches calls it.
        std::shared_ptr<bool> once;
    };

    // A dispatch reads the entries that were there when it began. So they never change: new ones are put
    // behind the counted ones, and a removal leaves the others in a copy. What is replaced lives, like any
    // object, until the turn ends.
    struct Entries final : Object {
        explicit Entries(int room) : items(std::make_unique<Entry[]>(size_t(room))), room(room) {}
        void visitReferences(ReferenceVisitor& visitor) override;

        std::unique_ptr<Entry[]> items;
        int room;
        int count = 0;
    };

    virtual FunctionBase wrapped(Ref<Callable> callable) const = 0;
    void put(const FunctionBase& listener, bool once);
    void take(const FunctionBase& listener);
    bool takeOnce(Entry& entry);

    // Most signals have one listener at most, who needs no entries.
    FunctionBase _only;
    bool _onlyOnce = false;
    Ref<Entries> _entries;

private:
    UNLISTED void dropCallbacksOf(const EndingOwners& owners) override;
    int find(const FunctionBase& listener) const;
    void append(const FunctionBase& listener, bool once);
    void replaceEntries(int room, int without);
};

// Tells its listeners at once and in the order in which they were added. A dispatch calls exactly those
// who listened when it began, whatever they add, remove or destroy meanwhile; only endCallbacks() spares
// an owner at once. An error of a listener ends the dispatch and reaches who dispatched, but for dispatchInTurns().
//
//     Ref<Signal<Text>> failed = make<Signal<Text>>();
//     failed->add(this, &Loader::onFailed);
//     failed->add(this, [this] { retry(); });
template <class... A> class Signal final : public SignalBase {
public:
    using Listener = Function<void(A...)>;
    using SignalBase::add;
    using SignalBase::addOnce;
    using SignalBase::remove;

    // These take what a Function is made of. Adding a listener again changes nothing.
    template <class... Callback> void add(const Callback&... callback) { put(Listener(callback...), false); }
    // Calls the listener no more than once.
    template <class... Callback> void addOnce(const Callback&... callback) { put(Listener(callback...), true); }
    // Does nothing if it isn't among the listeners.
    template <class... Callback> void remove(const Callback&... callback) { take(Listener(callback...)); }

    void dispatch(A... arguments) { tell<false>(arguments...); }
    // Each listener in a turn of its own: an error is reported, and the others still hear. For what would leave the
    // player stuck if one of them missed it.
    void dispatchInTurns(A... arguments)
    {
        const Turn whole;
        tell<true>(arguments...);
    }

    Ref<Callable> dispatcher() override { return Listener(this, &Signal::dispatch).toCallable(); }

private:
    template <bool inTurns> void tell(A&... arguments)
    {
        if (_only) {
            FunctionBase once = _onlyOnce ? std::exchange(_only, {}) : FunctionBase();
            call<inTurns>(once ? once : _only, std::forward<A>(arguments)...);
            return;
        }
        Entries* entries = _entries.get();
        if (!entries)
            return;
        const CallbackMoment began;
        for (int i = 0, count = entries->count; i < count; ++i) {
            Entry& entry = entries->items[size_t(i)];
            if (began.hasEndedSince(entry.listener.callbackOwner())) [[unlikely]]
                continue;
            if (entry.once && !takeOnce(entry)) [[unlikely]]
                continue;
            call<inTurns>(entry.listener, arguments...);
        }
    }
    template <bool inTurns, class... B> static void call(const FunctionBase& function, B&&... arguments)
    {
        auto& listener = static_cast<const Listener&>(function);
        if constexpr (inTurns)
            turn([&] { listener(std::forward<B>(arguments)...); });
        else
            listener(std::forward<B>(arguments)...);
    }

    FunctionBase wrapped(Ref<Callable> callable) const override { return Listener(std::move(callable)); }
};
