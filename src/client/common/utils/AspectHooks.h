#pragma once

#include "runtime/Runtime.h"

// Hooks are named points where scripts and modules can observe an operation, stop it, or provide its result. Most
// operations begin with one:
//
//     if (notifyAspect<"SmartButton.clicked">(this))
//         return;
//     if (auto replaced = notifyAspect<"CurrencyPm.getCurrencyBalance", double>(programName))
//         return *replaced;
//
// Names belong to the content that listens to them, so they never change, not even odd ones. A listener that fails is
// reported; it affects neither the other listeners nor the operation. A result of the wrong type is reported too, and
// the operation goes on without it. A hook without listeners costs one comparison.

class ReplacedDataHolder;

// What listeners of a hook receive. With it, they decide whether the operation that has notified them goes on.
class AspectJoinPoint : public Object {
    CLASS()
public:
    explicit AspectJoinPoint(Value data = nullptr) : _data(std::move(data)) {}

    PROPERTY bool haltExecution() const { return _haltExecution; }
    PROPERTY void setHaltExecution(bool halt) { _haltExecution = halt; }
    PROPERTY const Value& data() const { return _data; }
    PROPERTY void setData(Value data) { _data = std::move(data); }

    // Stops the operation that has notified the hook, and provides its result, which may be null.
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

// The result that a listener of a hook has provided. It replaces the result of the operation that the listener has
// stopped.
class ReplacedDataHolder : public Object {
    CLASS()
public:
    explicit ReplacedDataHolder(Value value = nullptr) : _replacedValue(std::move(value)) {}

    PROPERTY const Value& replacedValue() const { return _replacedValue; }
    PROPERTY void setReplacedValue(Value value) { _replacedValue = std::move(value); }

private:
    Value _replacedValue;
};

// The signal to which the listeners of a hook are added. It carries an AspectJoinPoint, or the reloaded class for hooks
// that announce a class reload.
using AspectSignal = Signal<Value>;

// A hook: a named point of the program where scripts can observe or stop an operation. Use this class if the name is
// put together at run time. Create the object once if it's used often:
//
//     AspectHook _spinHook{"ReelsManager" + key + ".onSpinStarting"};
//     if (notifyAspect(_spinHook, this))
//         return;
class AspectHook {
public:
    // Creates a hook without a name, which has no listeners.
    AspectHook() = default;
    explicit AspectHook(const Text& name);

    const Ref<AspectSignal>& signal() const { return *_signal; }

private:
    static constinit inline const Ref<AspectSignal> none;
    const Ref<AspectSignal>* _signal = &none;
};

// The registry of hooks, which scripts reach through ScriptingUtils.
namespace aspects {

// Returns the signal of a hook. If there is none yet, creates it if `make` is true, otherwise returns null.
Ref<AspectSignal> signalOf(const Text& name, bool make);
// Removes the listeners of all hooks. Called at every restart of the application.
void restart();
// Returns a variable that is true while any hook whose name begins with the prefix has listeners.
const bool& anyBeginsWith(const char* prefix);

template <size_t Size> struct Name {
    char text[Size];
    consteval Name(const char (&chars)[Size]) { std::copy_n(chars, Size, text); }
};

// A hook whose name is known when the program is built. All places that use the name share one object.
struct Site {
    const char* name;
    // False once it's known that nobody listens to the hook, so that its name needn't be looked up.
    bool mayHaveListeners = true;

    AspectHook hook();
};
template <Name name> inline constinit Site site{name.text};

template <class T> Value valueOf(T* object) { return Ref<T>(object); }
template <class T> Value valueOf(const T* object) { return Ref<T>(const_cast<T*>(object)); }
inline Value valueOf(const char* text) { return text; }
template <class T> Value valueOf(const T& value) { return Value(value); }
Value recordOf(std::initializer_list<Value> namesAndValues);

// What an operation passes to the listeners of its hook: a value, or a lambda that makes one. The lambda is only called
// if somebody listens.
class Argument {
public:
    template <class T> Argument(const T& source) : _source(&source), _convert(&convert<T>) {}
    Value toValue() const { return _convert(_source); }

private:
    template <class T> static Value convert(const void* pointer)
    {
        const T& source = *static_cast<const T*>(pointer);
        // A lambda is called to make the value; a Function is passed on as the value.
        if constexpr (std::invocable<const T&> && !Dynamic<T>)
            return source();
        else
            return valueOf(source);
    }

    const void* _source;
    Value (*_convert)(const void*);
};
using Arguments = std::initializer_list<Argument>;

// Calls the listeners of a hook with the data. If one fails, its error is reported and the others are still called. The
// returned object says whether a listener has stopped the operation.
Ref<AspectJoinPoint> tell(Ref<AspectSignal> listeners, const Value& data);
// Calls the listeners of the hook. If they stop the operation, returns the result that they provide, or null if they
// provide none. If the operation goes on, returns nothing.
std::optional<Value> resultOf(const AspectHook& hook, Arguments data);
// Calls a function that converts the result of a hook. If it throws an error, that is reported with the hook's name.
void readResult(const AspectHook& hook, const std::function<void()>& convert);

template <class Result> using Answer = std::conditional_t<std::is_void_v<Result>, bool, std::optional<Result>>;
template <class Result> [[gnu::noinline, gnu::cold]] Answer<Result> ask(const AspectHook& hook, Arguments data)
{
    auto result = resultOf(hook, data);
    if constexpr (std::is_void_v<Result>) {
        return bool(result);
    } else {
        Answer<Result> answer;
        if (result)
            readResult(hook, [&] { answer = result->template to<Result>(); });
        return answer;
    }
}
} // namespace aspects

// Calls the listeners of a hook, if there are any. Returns true if they stop the operation. With a result type, returns
// an optional instead: it's empty if the operation goes on, and holds 0, false or null if they provide no result.
//
// The listeners receive the data: a single value as it is, several values as a list, and null if there are none.
template <aspects::Name name, class Result = void, class... T>
[[gnu::always_inline]] inline aspects::Answer<Result> notifyAspect(const T&... data)
{
    if (!aspects::site<name>.mayHaveListeners) [[likely]]
        return {};
    return aspects::ask<Result>(aspects::site<name>.hook(), {data...});
}

template <class Result = void, class... T>
[[gnu::always_inline]] inline aspects::Answer<Result> notifyAspect(const AspectHook& hook, const T&... data)
{
    if (!hook.signal()) [[likely]]
        return {};
    return aspects::ask<Result>(hook, {data...});
}

// Returns a hook whose name ends in something that is only known at run time, such as the name of a task:
//
//     if (notifyAspect(hookFor<"TaskSequence.Starting_">(name()), this))
//         return;
template <aspects::Name beginning> AspectHook hookFor(const Text& end)
{
    static const bool& hasListeners = aspects::anyBeginsWith(beginning.text);
    return hasListeners ? AspectHook(beginning.text + end) : AspectHook();
}

// Makes a record from names and values, to be passed to the listeners of a hook. It's only built if there are any
// listeners.
//
//     notifyAspect<"AbstractTask.dispatchError.after">(named("task", this, "failureText", failureText));
template <class... T> auto named(T&&... entries)
{
    // The tuple refers to variables of the caller, and keeps temporary values.
    return [kept = std::tuple<T...>(std::forward<T>(entries)...)] {
        return std::apply([](const auto&... entry) { return aspects::recordOf({aspects::valueOf(entry)...}); }, kept);
    };
}
