#pragma once

#include "runtime/Class.h"
#include "runtime/Turn.h"

// The part of all signals that doesn't depend on the types of their arguments.
class SignalBase : public Object, private CallbackHolder {
    CLASS()
public:
    ~SignalBase() override;

    void removeAll();
    PROPERTY int listenerCount() const { return _only ? 1 : _entries ? _entries->count : 0; }

    // These functions add and remove listeners that are given as a Callable, such as functions of scripts.
    void add(Ref<Callable> listener) { put(wrapped(std::move(listener)), false); }
    void addOnce(Ref<Callable> listener) { put(wrapped(std::move(listener)), true); }
    void remove(Ref<Callable> listener) { take(wrapped(std::move(listener))); }
    // Returns a function that dispatches the signal.
    PROPERTY_AS(dispatch) virtual Ref<Callable> dispatcher() = 0;

    UNLISTED int listenerCountOf(const EndingOwners& owners) const;

    Text toString() const override { return "[class Signal]"; }

protected:
    struct Entry {
        FunctionBase listener;
        // For a listener that is called only once: whether this has happened. All copies of the entry share it, so that
        // only one of several nested dispatches calls the listener.
        std::shared_ptr<bool> once;
    };

    // The list of listeners. A dispatch reads the entries that existed when it began, so they must never change: new
    // ones are added after the counted ones, and removing one copies the others into a new list. The old list exists
    // until the turn ends, like any object.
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

    // Most signals have one listener at most, which is stored here instead of in `_entries`.
    FunctionBase _only;
    bool _onlyOnce = false;
    Ref<Entries> _entries;

private:
    UNLISTED void dropCallbacksOf(const EndingOwners& owners) override;
    int find(const FunctionBase& listener) const;
    void append(const FunctionBase& listener, bool once);
    void replaceEntries(int room, int without);
};

// A signal calls its listeners when it is dispatched, in the order in which they were added. Each dispatch calls
// exactly those that were listening when it began, even if some are removed meanwhile. Only endCallbacks() takes effect
// at once. If a listener throws an error, dispatch() ends and passes it on to the caller.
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

    // Adds a listener. The arguments are those of the constructor of Function. Adding a listener again has no effect.
    template <class... Callback> void add(const Callback&... callback) { put(Listener(callback...), false); }
    // Adds a listener that is removed after its first call.
    template <class... Callback> void addOnce(const Callback&... callback) { put(Listener(callback...), true); }
    // Removes the listener. Does nothing if it wasn't added.
    template <class... Callback> void remove(const Callback&... callback) { take(Listener(callback...)); }

    void dispatch(A... arguments) { tell<false>(arguments...); }
    // Dispatches the signal like dispatch(), but if a listener fails, its error is reported and the others are still
    // called. Used where the player would be stuck if a listener weren't called.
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
