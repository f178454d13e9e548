#pragma once

#include "starpak/definition/starscript/clazz/SvmFunction.h"

// What the program and scripts need of each other: classes, objects and members by name, whichever side they are on.
class RaraUtils : public Object {
    CLASS()
public:
    // ---- By the qualified name of a class; a script's class comes before the program's of the same name ----

    // Null when no package exports such a class.
    static Ref<SvmClass> getSvmClass(Text fqdn);
    static Ref<Class> getDefinitionByFQDN(Text fqdn);
    // What the program is to hold of the new object.
    static Ref<Object> createInstance(Text fqdn, Ref<Array> arguments = nullptr);
    static Value getStaticMember(Text fqdn, Text memberName);
    static void setStaticMember(Text fqdn, Text memberName, Value value);

    // ---- Of a class, or of an object as its script's class knows it ----

    static Text getFqdnOfInstance(Ref<Object> object);
    static Ref<Object> getClassOfInstance(Ref<Object> object);
    static Text getFqdn(Ref<Object> clazz);
    static Text getSimpleClassName(Ref<Object> clazz);
    static Value getProperty(Value object, Text propertyName);

    static Value invokeNativeFunction(AnyFunction aFunction, Ref<Array> argValues);

    // ---- What scripts are doing ----

    // The statement that was begun last, and its function. They stay when it has ended.
    PROPERTY static Ref<Command> executingCommand() { return _executingCommand; }
    PROPERTY static Ref<SvmFunction> executingFunction() { return _executingFunction; }
    UNLISTED static void executing(Command* command, SvmFunction* function)
    {
        _executingCommand = command;
        _executingFunction = function;
    }
    UNLISTED static void forget(const Object* node);
    // On a developer's computer, where the sources are; stack traces name them.
    static inline Text ModuleSourceFolder;
    // Logs it and shows it to developers.
    static void handleScriptError(Ref<SvmClass> clazz, Text functionName, Error error);

    // As createInstance(), for a script that makes the object.
    UNLISTED static Ref<Object> create(const Text& fqdn, Values arguments);

private:
    static constexpr size_t MOST_ARGUMENTS = 10;
    static inline Command* _executingCommand = nullptr;
    static inline SvmFunction* _executingFunction = nullptr;
};
