#pragma once

#include "common/utils/AspectHooks.h"
#include "common/utils/HashMap.h"

class RaraClipDefinition;
class RaraPak;

// The functions that scripts and modules use for hooks, shared values and debugging. The program itself calls its hooks
// with notifyAspect<"...">().
class ScriptingUtils : public Object {
    CLASS()
public:
    using Listener = AspectSignal::Listener;

    // ---- Hooks ----
    static bool notifyAspect(Text name, Value data = nullptr);
    // Returns the result that a listener has provided for the hook that was notified last. A second call returns null.
    static Value getLastReplacedValue();
    // Returns true if anybody has ever listened to this hook since the last restart, even if nobody does now.
    static bool hasListeners(Text name) { return bool(aspects::signalOf(name, false)); }
    static Ref<AspectSignal> getAspectSignal(Text name) { return aspects::signalOf(name, true); }
    static void registerAspect(Text name, Listener listener) { getAspectSignal(name)->add(listener); }
    static void subscribe(Text name, Listener listener) { registerAspect(name, listener); }
    static void subscribeOnce(Text name, Listener listener) { getAspectSignal(name)->addOnce(listener); }
    static void unregisterAspect(Text name, Listener listener) { getAspectSignal(name)->remove(listener); }
    // Adds a listener to the hook with this name. It is removed when the next game room is destroyed.
    static void registerAspectInRoomContext(Text name, Listener listener);

    // Calls the callback whenever a developer reloads the class of this object while the program runs. Passes the new
    // class.
    static void registerClassReloaded(Ref<Object> instance, Listener callback);
    static void unregisterClassReloaded(Ref<Object> instance, Listener callback);
    static void notifyClassReload(Ref<Object> clazz);

    // Calls the callback each time a package with this name is registered from now on.
    static void onPakRegistered(Text pakName, Function<void(Ref<RaraPak>)> callback);
    static void addLanguageTranslations(Text pakName, Rest translations);

    static void init() {}
    // Removes the listeners of all hooks, and all values that scripts share.
    static void restart();

    // ---- Shared by scripts and modules ----
    using SharedSignal = Signal<Value, Value, Value, Value, Value>;
    PROPERTY static Ref<Dictionary> sharedMap() { return made(_sharedMap); }
    PROPERTY static Ref<HashMap> sharedHashMap() { return made(_sharedHashMap); }
    PROPERTY static Ref<SharedSignal> sharedSignal1() { return made(_sharedSignal1); }
    PROPERTY static Ref<SharedSignal> sharedSignal2() { return made(_sharedSignal2); }
    PROPERTY static Ref<SharedSignal> sharedSignal3() { return made(_sharedSignal3); }
    PROPERTY static Ref<SharedSignal> sharedSignal4() { return made(_sharedSignal4); }
    PROPERTY static Ref<SharedSignal> sharedSignal5() { return made(_sharedSignal5); }

    // ---- Logging and debugging ----
    static void enableScriptCodeLogging();
    static void disableScriptCodeLogging();
    static void info(Text message);
    static void debug(Text message);
    // Writes many almost empty lines around the message, so that it is easy to find in the log.
    static void infoBig(Text message);
    // Logs up to five values. Scripts call this at a place where a debugger can then stop.
    static void breakpoint1(Rest values = {});
    static void breakpoint2(Rest values = {});
    static void breakpoint3(Rest values = {});
    static void breakpoint4(Rest values = {});
    static void breakpoint5(Rest values = {});
    static void breakpointOnCommand(Text command);
    static Text getCurrentStackTrace();
    // Returns true if the named functions have called one another. The outermost one is named first.
    static bool isCurrentStackTraceContainChain(Rest names);
    static bool isStackTraceContainChain(Text stackTrace, Rest names);

    // ---- What the script language lacks ----
    // forIterator() calls `handle` with each key of a list or map, forEachIterator() with each value.
    static void forIterator(Value collection, AnyFunction handle);
    static void forEachIterator(Value collection, AnyFunction handle);
    static void runInTryCatch(AnyFunction function, Function<void(Error)> errorHandler);
    static Text getClassNameWithoutPackage(Ref<Object> object) { return object->classOf().simpleName(); }
    static Value readJSONFromFile(Text filePath);
    // Logs the object as JSON, and returns that text.
    static Text printObject(Value object);
    static void throwError(Error error) { throw error; }
    static void throwScriptExecutionError(Text message = "");
    static Ref<List<Ref<RaraClipDefinition>>> findRaraClipsWithFrameLabel(Ref<RaraPak> pak, Text frameLabel);
    static void noOp() {}

private:
    template <class T> static Ref<T> made(Ref<T>& shared)
    {
        if (!shared)
            shared = make<T>();
        return shared;
    }

    static inline Ref<ReplacedDataHolder> _lastReplaced;
    static inline Ref<HashMap> _sharedHashMap;
    static inline Ref<SharedSignal> _sharedSignal1, _sharedSignal2, _sharedSignal3, _sharedSignal4, _sharedSignal5;
    static inline Ref<Dictionary> _sharedMap;
};
