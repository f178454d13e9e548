#pragma once

#include "runtime/Runtime.h"

// Tests of texts that may be missing: a null one is blank, and neither begins nor ends with anything.
bool startsWith(const Text& text, const Text& start);
bool endsWith(const Text& text, const Text& end);
// Each is looked for in the whole text, so the two may overlap.
bool startsAndEndsWith(const Text& text, const Text& start, const Text& end);
bool isBlank(const Text& text);
inline bool isNotBlank(const Text& text) { return !isBlank(text); }
// Without white space at both ends; null stays null.
Text trimString(const Text& text);

class CoreUtils : public Object {
    CLASS()
public:
    // Milliseconds since the application started.
    static int getTimer2();
    static Text trimString(Text text) { return ::trimString(text); }

    // What scripts do with classes, functions and lists that they were handed.
    static Value newClassInstance(Value classObj, Ref<Array> params = nullptr);
    static int argCount(Ref<Callable> listener) { return listener->parameterCount(); }
    static bool isNativeFunction(Value x) { return bool(x.as<Callable>()); }
    static Ref<Array> createArray(int length);
    // Appends the value as many times as `size` says, and answers the list.
    static Ref<ListBase> pushElements(Ref<ListBase> vector, Value value, int size);
};
