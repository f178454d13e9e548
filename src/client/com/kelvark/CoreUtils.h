#pragma once

#include "runtime/Runtime.h"

// These functions return true if the text begins with `start` or ends with `end`. For a null text, they return false.
bool startsWith(const Text& text, const Text& start);
bool endsWith(const Text& text, const Text& end);
// Returns true if the text begins with `start` and ends with `end`. Both may match the same characters.
bool startsAndEndsWith(const Text& text, const Text& start, const Text& end);
// Returns true if the text is null or has only white space.
bool isBlank(const Text& text);
inline bool isNotBlank(const Text& text) { return !isBlank(text); }
// Returns the text without white space at both ends, or null for null.
Text trimString(const Text& text);

// Basic functions for scripts.
class CoreUtils : public Object {
    CLASS()
public:
    // Milliseconds since the application started.
    static int getTimer2();
    static Text trimString(Text text) { return ::trimString(text); }

    // Functions for scripts that handle classes, functions and lists without knowing their types.
    static Value newClassInstance(Value classObj, Ref<Array> params = nullptr);
    static int argCount(Ref<Callable> listener) { return listener->parameterCount(); }
    // Returns true for functions of the program, but not for those of scripts.
    static bool isNativeFunction(Value x);
    static Ref<Array> createArray(int length);
    // Appends the value `size` times to the list, and returns the list.
    static Ref<ListBase> pushElements(Ref<ListBase> vector, Value value, int size);
};
