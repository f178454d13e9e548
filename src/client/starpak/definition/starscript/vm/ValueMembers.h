#pragma once

#include "starpak/definition/starscript/vm/FunctionInvocationContext.h"

// Lets scripts access the members of any value: objects of scripts and of the application, lists, maps, texts and
// numbers. The parameter `context` is the script's function call.
class ValueMembers {
public:
    static Value get(FunctionInvocationContext& context, const Value& object, const Text& name, NameCache& cache);
    // Returns the member with this name in a Record. Returns null if the object is not a Record, or has no such member.
    static const Value* findInRecord(const Value& object, const Text& name);
    static void set(
        FunctionInvocationContext& context, const Value& object, const Text& name, NameCache& cache, Value value);
    static Value call(
        FunctionInvocationContext& context, const Value& object, const Text& name, NameCache& cache, Values arguments);

    // Returns object[key], or undefined if the list or map doesn't contain the key.
    static Value at(FunctionInvocationContext& context, const Value& object, const Value& key);
    static void setAt(FunctionInvocationContext& context, const Value& object, const Value& key, Value value);
    static void removeAt(const Value& object, const Value& key);

    // Calls a function for a script. If the value is a class, as in Fish(value), returns the argument, or throws an
    // error if that has another type. `text` is the name of the function in errors.
    static Value callFunction(const Value& function, Values arguments, const Text& text);
    // Implements the operator "is". The type is one of the script language, or the qualified name of a class.
    static bool isOfType(const Value& value, const Text& type);
};
