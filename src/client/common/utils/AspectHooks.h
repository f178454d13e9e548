#pragma once

#include "runtime/Runtime.h"

// The named points at which scripts and modules change what the program does. Nearly every operation begins
// with one, and unheard it costs a look at one flag: what is passed becomes a value only for a listener.
//
//     if (notifyAspect<"SpinButton.click">(this)) return;
//     if (notifyAspect<"Lobby.pageOf">(this, room)) return replacedResult<int>();             // a list
//     notifyAspect<"AbstractTask.dispatchError.after">(named("task", this, "text", failure)); // a record
//
// The names belong to the content that listens: they stay as they are, odd ones too.

class ReplacedDataHolder;

// What a listener is given, and decides with.
class AspectJoinPoint : public Object {
    CLASS()
public:
    explicit AspectJoinPoint(Value data = nullptr) : _data(std::move(data)) {}

    PROPERTY bool haltExecution() const { return _haltExecution; }
    PROPERTY void setHaltExecution(bool halt) { _haltExecution = halt; }
    PROPERTY const Value& data() const { return _data; }
    PROPERTY void setData(Value data) { _data = std::move(data); }

    // The operation gives this result, be it null, in place of its own.
    void setReplacedData(Value value);
    PROPERTY Ref<ReplacedDataHolder> replacedData() const { return _replacedData; }
    PROPERTY_AS(replacedData) void setReplacedDataHolder(Ref<ReplacedDataHolder> holder)
    {
        _replacedData = std::move(holder);
    }

private:
    bool _haltExecution = false;
    Value _data;
    Ref<ReplacedDataHolder> _replacedData;
};

class ReplacedDataHolder : public Object {
    CLASS()
public:
    explicit ReplacedDataHolder(Value value = nullptr) : _replacedValue(std::move(value)) {}

    PROPERTY const Value& replacedValue() const { return _replacedValue; }
    PROPERTY void setReplacedValue(Value value) { _replacedValue = std::move(value); }

private:
    Value _replacedValue;
};

// Carries an AspectJoinPoint; for the hooks of class reloads, the class.
using AspectSignal = Signal<Value>;

// What the registry keeps; scripts reach it through ScriptingUtils.
namespace aspects {

// The signal of a hook name. Null when nothing has asked for it yet, unless it shall be made.
Ref<AspectSignal> signalOf(const Text& name, bool make);
// Drops all signals.
void restart();
// notifyAspect() for a name that is used once. One that comes again is prepared: AspectHook.
bool notifyNamed(const Text& name, const Value& data);
// The result that a listener has put in place of the operation's own. Read once, right after the hook.
Value takeReplaced();

// Whether any of the names that begin so has a signal; the answer follows the registry.
const bool& anyBeginsWith(const char* prefix);

// A hook in the code. It knows its signal, so that no name is looked up when nobody listens.
struct Site {
    const char* name;
    // The signal, null without one, or `unknown` until the registry has met this site.
    const void* signal = &unknown;
    static inline const char unknown = 0;

    bool heard();
    bool notify(const Value& data) const;
};
inline bool replacedWaits = false;
void dropReplaced();

template <size_t Size> struct Name {
    char text[Size];
    consteval Name(const char (&chars)[Size]) { std::copy_n(chars, Size, text); }
};
template <Name name> inline constinit Site site{name.text};

template <class T> Value valueOf(T* object) { return Ref<T>(object); }
template <class T> Value valueOf(const T* object) { return Ref<T>(const_cast<T*>(object)); }
inline Value valueOf(const char* text) { return text; }
template <class T> Value valueOf(const T& value) { return Value(value); }
Value listOf(std::initializer_list<Value> values);
Value recordOf(std::initializer_list<Value> namesAndValues);
bool notify(Ref<AspectSignal> listeners, const Value& data);

} // namespace aspects

// The entries of a record: name, value, name, value. Nothing is built before somebody listens.
template <class... T> auto named(T&&... entries)
{
    // Variables are referred to; what would be gone after the statement is kept.
    return [kept = std::tuple<T...>(std::forward<T>(entries)...)] {
        return std::apply([](const auto&... entry) { return aspects::recordOf({aspects::valueOf(entry)...}); }, kept);
    };
}

// A hook whose name is put together at run time, as that of a machine is. It is prepared once, and then costs no
// more than one in the code.
//
//     AspectHook _stopHook{"ReelsManager" + key + ".stop"};
//     if (notifyAspect(_stopHook, this, reel)) return;
class AspectHook {
public:
    // Nobody can listen to one without a name.
    AspectHook() = default;
    explicit AspectHook(const Text& name);

    const Ref<AspectSignal>& signal() const { return *_signal; }

private:
    static constinit inline const Ref<AspectSignal> none;
    const Ref<AspectSignal>* _signal = &none;
};

namespace aspects {
template <class... T> Value dataOf(const T&... data)
{
    if constexpr (sizeof...(T) == 0)
        return nullptr;
    else if constexpr (sizeof...(T) > 1)
        return listOf({valueOf(data)...});
    else if constexpr ((std::invocable<const T&> && ...))
        return (data(), ...);
    else
        return (valueOf(data), ...);
}

template <class... T> [[gnu::noinline, gnu::cold]] bool notifySite(Site& site, const T&... data)
{
    dropReplaced();
    return site.heard() && site.notify(dataOf(data...));
}

template <class... T> [[gnu::noinline, gnu::cold]] bool notifyHook(const AspectHook& hook, const T&... data)
{
    dropReplaced();
    return hook.signal() && notify(hook.signal(), dataOf(data...));
}
} // namespace aspects

// These answer whether a listener halted the operation, or gave a result in place of its own.
template <aspects::Name name, class... T> [[gnu::always_inline]] inline bool notifyAspect(const T&... data)
{
    if (!aspects::site<name>.signal && !aspects::replacedWaits) [[likely]]
        return false;
    return aspects::notifySite(aspects::site<name>, data...);
}

template <class... T> [[gnu::always_inline]] inline bool notifyAspect(const AspectHook& hook, const T&... data)
{
    if (!hook.signal() && !aspects::replacedWaits) [[likely]]
        return false;
    return aspects::notifyHook(hook, data...);
}

// For names that begin alike and end in what is at hand, such as the name of a task. The name is put together only
// while somebody listens to one of them.
template <aspects::Name beginning, class... T> bool notifyAspectOf(const Text& end, const T&... data)
{
    static const bool& heard = aspects::anyBeginsWith(beginning.text);
    if (!heard && !aspects::replacedWaits) [[likely]]
        return false;
    return aspects::notifyNamed(beginning.text + end, aspects::dataOf(data...));
}

template <class T = Value> T replacedResult() { return aspects::takeReplaced().to<T>(); }
