#pragma once

#include "starpak/definition/starscript/vm/FunctionInvocationContext.h"

// How scripts reach the members of any value: of scripts' objects, the program's, lists, maps, texts and numbers. The
// context is the script that asks.
class ValueMembers {
public:
    static Value get(FunctionInvocationContext& context, const Value& object, const Text& name, NameCache& cache);
    // Null when the object is no plain one, or has no such member.
    static const Value* findInRecord(const Value& object, const Text& name);
    static void set(
        FunctionInvocationContext& context, const Value& object, const Text& name, NameCache& cache, Value value);
    static Value call(
        FunctionInvocationContext& context, const Value& object, const Text& name, NameCache& cache, Values arguments);

    // object[key]; undefined for what a list or map does not have.
    static Value at(FunctionInvocationContext& context, const Value& object, const Value& key);
    static void setAt(FunctionInvocationContext& context, const Value& object, const Value& key, Value value);
    static void removeAt(const Value& object, const Value& key);

    // A function, or a class, which only lets values of its own pass. Errors call it by the text.
    static Value callFunction(const Value& function, Values arguments, const Text& text);
    // "is" of the script language. The type is one of its own, or a class by its qualified name.
    static bool isOfType(const Value& value, const Text& type);
};
