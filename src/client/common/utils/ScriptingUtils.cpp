/*
 * Gives scripts and modules a way into the hooks: a name leads to a signal, its listeners are
 * told, and a result that one of them provides waits in a static field until it is fetched. Class
 * reloads and package registrations travel through the same named signals, so they are added and
 * removed like other listeners. A restart drops the signals' listeners together with the shared
 * maps and signals. The other functions log, inspect stack texts, loop over collections and read
 * or write JSON for scripts.
 */
#include "common/utils/ScriptingUtils.h"

#include "common/CommonSignals.h"
#include "platform/data/StandardJson.h"
#include "platform/files/File.h"
#include "platform/log/Log.h"
#include "starpak/definition/RaraPak.h"
#include "starpak/definition/RaraPakMediaType.h"
#include "starpak/definition/starclip/RaraClipDefinition.h"
#include "starpak/definition/starscript/RaraUtils.h"
#include "starpak/definition/starscript/ScriptExecutionError.h"
#include "starpak/definition/starscript/ScriptVerbose.h"
#include "starpak/definition/text/LocalizedStrings.h"
#include "starpak/definition/text/TextDefinitions.h"

static constinit Log logger(ScriptingUtils::record);

bool ScriptingUtils::notifyAspect(Text name, Value data)
{
    // Cleared before the lookup, so that a hook without listeners can't leave the result of an
    // earlier hook to be fetched.
    _lastReplaced = nullptr;
    // With false, a hook that nobody has registered gives null here. getAspectSignal() passes
    // true, so that it has a signal to add to.
    auto listeners = aspects::signalOf(name, false);
    if (!listeners)
        return false;
    auto decision = aspects::tell(listeners, data);
    if (auto replaced = decision->replacedData())
        _lastReplaced = replaced;
    // A provided result counts as a halt even if no listener asked for one, because the caller
    // must then skip its own operation.
    return decision->replacedData() || decision->haltExecution();
}

Value ScriptingUtils::getLastReplacedValue()
{
    // The exchange empties the field in the same step, so one result can't be taken for two hooks.
    auto last = std::exchange(_lastReplaced, nullptr);
    return last ? last->replacedValue() : nullptr;
}

void ScriptingUtils::registerAspectInRoomContext(Text name, Listener listener)
{
    auto signal = getAspectSignal(name);
    signal->add(listener);
    // The closure holds the signal itself, so the removal needs no second lookup by name and
    // reaches the very signal that got the listener.
    CommonSignals::roomDestroying->addOnce(signal, [of = signal, listener] { of->remove(listener); });
}

// Registering starts from an instance and notifying from a class. Both must arrive at the same
// class name here, or a reload reaches no listener.
static Text reloadHook(const Text& className) { return "Class_Reload_" + className; }

void ScriptingUtils::registerClassReloaded(Ref<Object> instance, Listener callback)
{
    registerAspect(reloadHook(RaraUtils::getFqdnOfInstance(instance)), callback);
}

void ScriptingUtils::unregisterClassReloaded(Ref<Object> instance, Listener callback)
{
    unregisterAspect(reloadHook(RaraUtils::getFqdnOfInstance(instance)), callback);
}

void ScriptingUtils::notifyClassReload(Ref<Object> clazz)
{
    // Dispatched directly and not through notifyAspect(): the listeners get the class itself,
    // can't halt anything, and a waiting replaced result stays as it is.
    if (auto signal = aspects::signalOf(reloadHook(RaraUtils::getFqdn(clazz)), false))
        signal->dispatch(clazz);
}

void ScriptingUtils::onPakRegistered(Text pakName, Function<void(Ref<RaraPak>)> callback)
{
    // The hook is the same for all packages, so the wrapper compares names and drops the rest.
    auto onRegistered = [pakName, callback](Ref<AspectJoinPoint> point) {
        auto pak = point->data().to<Ref<RaraPak>>();
        if (pak->name() == pakName)
            callback(pak);
    };
    registerAspect("RaraPakLibrary.registerLibrary.after", {callback.toCallable(), onRegistered});
}

static void giveTranslationTable(const Ref<RaraPak>& pak)
{
    // Must come before the loop, since the texts look for the table in initModel().
    pak->setLocalizedStrings(make<LocalizedStrings>());
    // The package's texts looked for this table while the package was read, so let them look again.
    if (auto definitions = pak->definitions())
        for (auto definition : definitions)
            if (auto text = as<DynamicTextDefinition>(definition))
                text->initModel(pak);
}

// Nothing is added at the time of the call. The entries go in when the package is registered, and
// again at each later registration.
void ScriptingUtils::addLanguageTranslations(Text pakName, Rest translations)
{
    auto addAll = [translations](Ref<RaraPak> pak) {
        // A table that exists is kept, so several calls for one package add to the same table.
        if (!pak->localizedStrings())
            giveTranslationTable(pak);
        for (Value value : translations) {
            auto translation = value.to<Ref<TranslationData>>();
            pak->localizedStrings()->addEntry(translation->language, translation->stringId, translation->translation);
        }
    };
    onPakRegistered(pakName, {translations, addAll});
}

void ScriptingUtils::restart()
{
    aspects::restart();
    // The getters make a new object at the next use. A script that still holds an old map or
    // signal no longer shares it with those who ask afterwards.
    _sharedMap = nullptr;
    _sharedHashMap = nullptr;
    for (auto signal : {&_sharedSignal1, &_sharedSignal2, &_sharedSignal3, &_sharedSignal4, &_sharedSignal5})
        *signal = nullptr;
}

void ScriptingUtils::enableScriptCodeLogging() { ScriptVerbose::verbose = true; }

void ScriptingUtils::disableScriptCodeLogging() { ScriptVerbose::verbose = false; }

void ScriptingUtils::info(Text message) { logger.info("{0}", message); }

void ScriptingUtils::debug(Text message) { logger.debug("{0}", message); }

static Text dottedLines(int count)
{
    std::string lines;
    for (int i = 0; i < count; ++i)
        lines += "\n.";
    return lines;
}

void ScriptingUtils::infoBig(Text message)
{
    logger.info("\n@@!\n{0}\n{1}{2}\n", dottedLines(39), message, dottedLines(39));
}

// Set a breakpoint here to stop at the breakpoints of scripts.
[[gnu::noinline]] static void breakpointAnchor() { asm volatile(""); }

static void breakpoint(const char* label, Values values)
{
    constexpr size_t kMostValues = 5;
    const Text gap(std::string(20, ' '));
    Text line = gap;
    // The marker value stands for an argument that wasn't given and isn't printed, but it still
    // counts as one of the five. Of seven values, the last two are left out. The minimum keeps
    // first() within the span.
    for (auto& value : values.first(std::min(values.size(), kMostValues)))
        if (!(value == Value("$$no_param$$")))
            line = line + value.toText() + gap;
    logger.info("{0}\n{1}:\n{2}{3}\n", dottedLines(3), label, line, dottedLines(3));
    // Comes after the log call, so that the values have been logged when a debugger stops here.
    breakpointAnchor();
}

void ScriptingUtils::breakpoint1(Rest values) { breakpoint("Breakpoint1", values); }
void ScriptingUtils::breakpoint2(Rest values) { breakpoint("Breakpoint2", values); }
void ScriptingUtils::breakpoint3(Rest values) { breakpoint("Breakpoint3", values); }
void ScriptingUtils::breakpoint4(Rest values) { breakpoint("Breakpoint4", values); }
void ScriptingUtils::breakpoint5(Rest values) { breakpoint("Breakpoint5", values); }

void ScriptingUtils::breakpointOnCommand(Text) { breakpointAnchor(); }

Text ScriptingUtils::getCurrentStackTrace() { return currentStackText(); }

bool ScriptingUtils::isCurrentStackTraceContainChain(Rest names)
{
    return isStackTraceContainChain(getCurrentStackTrace(), names);
}

bool ScriptingUtils::isStackTraceContainChain(Text stackTrace, Rest names)
{
    // Search in reverse, because the text begins with the innermost call.
    int found = -1;
    // For the names "open", "show", it looks for "show" from index 0 and then for "open" behind
    // that match. Other calls may lie between the two. A name also matches as part of a longer
    // one, and an empty list of names gives true.
    for (int i = names->size() - 1; i >= 0; --i) {
        found = stackTrace.indexOf(names[i].toText(), found + 1);
        if (found < 0)
            return false;
    }
    return true;
}

void ScriptingUtils::forIterator(Value collection, AnyFunction handle)
{
    // The handler gets a pointer to the local key and a count of one, so it is called with exactly
    // one argument.
    for (Value key : keysIn(collection))
        handle({&key, 1});
}

void ScriptingUtils::forEachIterator(Value collection, AnyFunction handle)
{
    for (Value value : valuesIn(collection))
        handle({&value, 1});
}

// Only exceptions derived from std::exception reach the handler; anything else passes through. An
// error that the handler itself throws goes to the caller.
void ScriptingUtils::runInTryCatch(AnyFunction function, Function<void(Error)> errorHandler)
{
    try {
        function();
    } catch (const std::exception& exception) {
        errorHandler(Error::from(exception));
    }
}

Value ScriptingUtils::readJSONFromFile(Text filePath) { return StandardJson::parse(make<File>(filePath)->readText()); }

Text ScriptingUtils::printObject(Value object)
{
    Text json = StandardJson::write(object);
    logger.debug("{0}", json);
    return json;
}

void ScriptingUtils::throwScriptExecutionError(Text message) { throw ScriptExecutionError(message); }

// Returns the clips in the order of the package's definitions. If no clip has the label, the list
// is empty, not null.
Ref<List<Ref<RaraClipDefinition>>> ScriptingUtils::findRaraClipsWithFrameLabel(Ref<RaraPak> pak, Text frameLabel)
{
    auto found = make<List<Ref<RaraClipDefinition>>>();
    for (auto definition : pak->definitions())
        if (definition->mediaType() == RaraPakMediaType::RaraClip)
            if (auto clip = as<RaraClipDefinition>(definition); clip->hasFrameLabel(frameLabel))
                found->push(clip);
    return found;
}
