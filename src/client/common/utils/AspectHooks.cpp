#include "common/utils/AspectHooks.h"

#include "common/utils/ScriptErrors.h"

struct Hook {
    Ref<AspectSignal> signal;
    aspects::Site* site = nullptr;
};

static std::unordered_map<Text, Hook>& hooks()
{
    static auto& all = *new std::unordered_map<Text, Hook>;
    return all;
}

// By the beginning of the names.
static std::map<std::string, bool>& families()
{
    static auto& heard = *new std::map<std::string, bool>;
    return heard;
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
    for (auto& [prefix, heard] : families())
        heard |= name.view().starts_with(prefix);
    return hook.signal;
}

const bool& aspects::anyBeginsWith(const char* prefix)
{
    return families()[prefix] = std::ranges::any_of(
               hooks(), [&](auto& hook) { return hook.second.signal && hook.first.view().starts_with(prefix); });
}

AspectHook::AspectHook(const Text& name) : _signal(&hooks()[name].signal) {}

Value aspects::listOf(std::initializer_list<Value> values) { return make<Array>(values); }

Value aspects::recordOf(std::initializer_list<Value> namesAndValues)
{
    auto record = make<Record>();
    for (auto* entry = namesAndValues.begin(); entry + 1 < namesAndValues.end(); entry += 2)
        record->set(entry[0].toText(), entry[1]);
    return record;
}

void aspects::restart()
{
    for (auto& [prefix, heard] : families())
        heard = false;
    for (auto& [name, hook] : hooks()) {
        hook.signal = nullptr;
        if (hook.site)
            hook.site->signal = nullptr;
    }
}

bool aspects::Site::heard()
{
    if (signal != &unknown)
        return signal;
    auto& hook = hooks()[name];
    hook.site = this;
    signal = hook.signal.get();
    return signal;
}

bool aspects::notify(Ref<AspectSignal> listeners, const Value& data)
{
    auto point = make<AspectJoinPoint>(data);
    try {
        // The modules hang parts of the game on hooks, which must not miss them for a script's error.
        if (listeners->listenerCount() > 1)
            listeners->dispatchInTurns(point);
        else
            listeners->dispatch(point);
    } catch (const std::exception& error) {
        // Hardly an operation could end halfway and not leave the player stuck.
        if (!reportErrorOfScript(error))
            throw;
        return false;
    }
    if (auto holder = point->replacedData()) {
        replaced() = holder->replacedValue();
        aspects::replacedWaits = true;
        return true;
    }
    return point->haltExecution();
}

bool aspects::Site::notify(const Value& data) const
{
    return aspects::notify(static_cast<AspectSignal*>(const_cast<void*>(signal)), data);
}

bool aspects::notifyNamed(const Text& name, const Value& data)
{
    dropReplaced();
    auto listeners = signalOf(name, false);
    return listeners && notify(listeners, data);
}

Value aspects::takeReplaced()
{
    replacedWaits = false;
    return std::exchange(replaced(), nullptr);
}

void aspects::dropReplaced() { takeReplaced(); }
