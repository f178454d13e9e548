#pragma once

#include "starpak/definition/starscript/clazz/SvmFunction.h"

// Gives access to classes, objects and members by name, whether they belong to the application or to a script.
class RaraUtils : public Object {
    CLASS()
public:
    // ---- By the qualified name of a class. If both exist, a script's class is used instead of the program's ----

    // Returns the script class with this qualified name, or null if no package exports it.
    static Ref<SvmClass> getSvmClass(Text fqdn);
    static Ref<Class> getDefinitionByFQDN(Text fqdn);
    // Creates an object of this class, and returns the object that the application can use. If a script's class extends
    // a class of the application, that is the part of the object that belongs to the application's class.
    static Ref<Object> createInstance(Text fqdn, Ref<Array> arguments = nullptr);
    static Value getStaticMember(Text fqdn, Text memberName);
    static void setStaticMember(Text fqdn, Text memberName, Value value);

    // ---- For a class, or for an object. Objects of a script have the script's class ----

    static Text getFqdnOfInstance(Ref<Object> object);
    static Ref<Object> getClassOfInstance(Ref<Object> object);
    static Text getFqdn(Ref<Object> clazz);
    static Text getSimpleClassName(Ref<Object> clazz);
    static Value getProperty(Value object, Text propertyName);

    static Value invokeNativeFunction(AnyFunction aFunction, Ref<Array> argValues);

    // ---- What scripts are doing ----

    // The statement of a script that was started last, and its function. They don't change when the statement has
    // ended.
    PROPERTY static Ref<Command> executingCommand() { return _executingCommand; }
    PROPERTY static Ref<SvmFunction> executingFunction() { return _executingFunction; }
    UNLISTED static void executing(Command* command, SvmFunction* function)
    {
        _executingCommand = command;
        _executingFunction = function;
    }
    UNLISTED static void forget(const Object* node);
    // The folder with the scripts' source files on a developer's computer. It appears in stack traces.
    static inline Text ModuleSourceFolder;
    // Logs the error and shows it to developers.
    static void handleScriptError(Ref<SvmClass> clazz, Text functionName, Error error);

    // Creates an object of this class for a script. The application uses createInstance() instead.
    UNLISTED static Ref<Object> create(const Text& fqdn, Values arguments);

private:
    static constexpr size_t MOST_ARGUMENTS = 10;
    static inline Command* _executingCommand = nullptr;
    static inline SvmFunction* _executingFunction = nullptr;
};
