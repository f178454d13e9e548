/*
 * Keeps the registry that maps hook names to signals, and calls the listeners. A signal exists
 * only once signalOf() is asked to make it; a null signal means that nobody listens. Two kinds of
 * flags spare callers the lookup, one per Site and one per name prefix: signalOf() raises them and
 * restart() lowers them. resultOf() passes the data to the listeners and turns their decision into
 * a result.
 */
#include "common/utils/AspectHooks.h"

struct Hook {
    Ref<AspectSignal> signal;
    aspects::Site* site = nullptr;
};

static std::unordered_map<Text, Hook>& hooks()
{
    // An AspectHook keeps a pointer into an entry, so entries must not be erased, only emptied. An
    // unordered_map doesn't move them when it grows.
    static auto& all = *new std::unordered_map<Text, Hook>;
    return all;
}

// Whether scripts listen to any hook of a family. The key is the beginning that the names of its hooks share.
static std::map<std::string, bool>& families()
{
    static auto& heard = *new std::map<std::string, bool>;
    return heard;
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
    // The site may have found no listeners earlier and stopped looking; this makes it look again.
    if (hook.site)
        hook.site->mayHaveListeners = true;
    for (auto& [prefix, heard] : families())
        heard |= name.view().starts_with(prefix);
    return hook.signal;
}

const bool& aspects::anyBeginsWith(const char* prefix)
{
    // Counts the signals made before this prefix was first asked for; signalOf() updates the flag
    // from then on.
    return families()[prefix] = std::ranges::any_of(
               hooks(), [&](auto& hook) { return hook.second.signal && hook.first.view().starts_with(prefix); });
}

AspectHook::AspectHook(const Text& name) : _signal(&hooks()[name].signal) {}

Value aspects::recordOf(std::initializer_list<Value> namesAndValues)
{
    auto record = make<Record>();
    // A last name without a value is ignored.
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
            hook.site->mayHaveListeners = false;
    }
}

AspectHook aspects::Site::hook()
{
    // Registers the site, so that signalOf() and restart() can reach its flag.
    hooks()[name].site = this;
    AspectHook hook(name);
    mayHaveListeners = bool(hook.signal());
    return hook;
}

Ref<AspectJoinPoint> aspects::tell(Ref<AspectSignal> listeners, const Value& data)
{
    auto point = make<AspectJoinPoint>(data);
    listeners->dispatchInTurns(point);
    return point;
}

static Value dataOf(aspects::Arguments arguments)
{
    if (arguments.size() == 0)
        return nullptr;
    if (arguments.size() == 1)
        return arguments.begin()->toValue();
    auto list = make<Array>();
    for (auto& argument : arguments)
        list->push(argument.toValue());
    return list;
}

std::optional<Value> aspects::resultOf(const AspectHook& hook, Arguments data)
{
    if (!hook.signal())
        return std::nullopt;
    auto point = tell(hook.signal(), dataOf(data));
    // A provided result stops the operation even if haltExecution is false, and takes precedence
    // over it.
    if (auto replaced = point->replacedData())
        return replaced->replacedValue();
    return point->haltExecution() ? std::optional<Value>(nullptr) : std::nullopt;
}

static Text nameOf(const AspectHook& wanted)
{
    // A hook doesn't store its name, so its entry is found by the address of its signal. The hook
    // must therefore be one created with a name.
    auto found = std::ranges::find_if(hooks(), [&](auto& hook) { return &hook.second.signal == &wanted.signal(); });
    return found->first;
}

void aspects::readResult(const AspectHook& hook, const std::function<void()>& convert)
{
    turn([&] {
        try {
            convert();
        } catch (const std::exception& error) {
            throw Error(
                "A listener of the hook \"" + nameOf(hook) + "\" provides a result of the wrong type: " + error.what(),
                Error::from(error));
        }
    });
}
