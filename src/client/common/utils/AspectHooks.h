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
// notifyAspect() for a name that is only known at run time.
bool notifyNamed(const Text& name, const Value& data);
// The result that a listener has put in place of the operation's own. Read once, right after the hook.
Value takeReplaced();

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

} // namespace aspects

// The entries of a record: name, value, name, value. Nothing is built before somebody listens.
template <class... T> auto named(const T&... entries)
{
    return [&entries...] {
        const Value all[] = {aspects::valueOf(entries)...};
        auto record = make<Record>();
        for (size_t i = 0; i + 1 < sizeof...(T); i += 2)
            record->set(all[i].toText(), all[i + 1]);
        return record;
    };
}

namespace aspects {
template <Name name, class... T> [[gnu::noinline, gnu::cold]] bool notifyHeard(const T&... data)
{
    dropReplaced();
    if (!site<name>.heard())
        return false;
    if constexpr (sizeof...(T) == 0)
        return site<name>.notify(nullptr);
    else if constexpr (sizeof...(T) > 1)
        return site<name>.notify(make<Array>(std::vector<Value>{valueOf(data)...}));
    else if constexpr ((std::invocable<const T&> && ...))
        return site<name>.notify((data(), ...));
    else
        return site<name>.notify((valueOf(data), ...));
}
} // namespace aspects

// Answers whether a listener halted the operation, or gave a result in place of its own.
template <aspects::Name name, class... T> [[gnu::always_inline]] inline bool notifyAspect(const T&... data)
{
    if (!aspects::site<name>.signal && !aspects::replacedWaits) [[likely]]
        return false;
    return aspects::notifyHeard<name>(data...);
}

template <class T = Value> T replacedResult() { return aspects::takeReplaced().to<T>(); }
