#include "common/utils/AspectHooks.h"

struct Hook {
    Ref<AspectSignal> signal;
    aspects::Site* site = nullptr;
};

static std::unordered_map<Text, Hook>& hooks()
{
    static auto& all = *new std::unordered_map<Text, Hook>;
    return all;
}

static Value& replaced()
{
    static auto& value = *new Value(nullptr);
    return value;
}

void AspectJoinPoint::setReplacedData(Value value) { _replacedData = make<ReplacedDataHolder>(std::move(value)); }

Ref<AspectSignal> aspects::signalOf(const Text& name, bool make)
{
    auto at = hooks().find(name);
    if (!make)
        return at == hooks().end() ? nullptr : at->second.signal;
    auto& hook = at == hooks().end() ? hooks()[name] : at->second;
    if (!hook.signal)
        hook.signal = ::make<AspectSignal>();
    if (hook.site)
        hook.site->signal = hook.signal.get();
    return hook.signal;
}

void aspects::restart()
{
    for (auto& [name, hook] : hooks()) {
        hook.signal = nullptr;
        if (hook.site)
            hook.site->signal = nullptr;
    }
}

bool aspects::Site::heard()
{
    if (signal != &unknown)
        return true;
    auto& hook = hooks()[name];
    hook.site = this;
    signal = hook.signal.get();
    return signal;
}

static bool notify(Ref<AspectSignal> listeners, const Value& data)
{
    auto point = make<AspectJoinPoint>(data);
    listeners->dispatch(point);
    if (auto holder = point->replacedData()) {
        replaced() = holder->replacedValue();
        aspects::replacedWaits = true;
        return true;
    }
    return point->haltExecution();
}

bool aspects::Site::notify(const Value& data) const
{
    return ::notify(static_cast<AspectSignal*>(const_cast<void*>(signal)), data);
}

bool aspects::notifyNamed(const Text& name, const Value& data)
{
    dropReplaced();
    auto listeners = signalOf(name, false);
    return listeners && ::notify(listeners, data);
}

Value aspects::takeReplaced()
{
    replacedWaits = false;
    return std::exchange(replaced(), nullptr);
}

void aspects::dropReplaced() { takeReplaced(); }
