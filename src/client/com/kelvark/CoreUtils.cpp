/*
 * Gives scripts helpers for texts, classes and lists. Those that create or fill lists guard
 * against excessive sizes, and the text helpers accept null.
 */
#include "com/kelvark/CoreUtils.h"

#include "platform/clock/Clock.h"
#include "starpak/definition/starscript/vm/SvmFunctionClosure.h"

bool startsWith(const Text& text, const Text& start) { return !text.isNull() && text.startsWith(start.view()); }
bool endsWith(const Text& text, const Text& end) { return !text.isNull() && text.endsWith(end.view()); }
bool startsAndEndsWith(const Text& text, const Text& start, const Text& end)
{
    return startsWith(text, start) && endsWith(text, end);
}
bool isBlank(const Text& text) { return trimString(text).isEmpty(); }
Text trimString(const Text& text) { return text.isNull() ? text : text.trim(); }

int CoreUtils::getTimer2() { return Clock::the().milliseconds(); }

// Null parameters mean a call without arguments. A list may hold up to 10 parameters; with 11, the
// call throws before anything is created.
Value CoreUtils::newClassInstance(Value classObj, Ref<Array> params)
{
    auto type = classObj.as<Class>();
    if (!type)
        raiseWrongType(classObj, "a class");
    if (!params)
        return type->newInstance();
    if (params->size() > 10)
        throw Error("The number of parameters given exceeds the maximum number this method can handle.");
    return type->newInstance(params->items());
}

// A value that isn't callable gives false, just like a script's closure.
bool CoreUtils::isNativeFunction(Value x) { return x.as<Callable>() && !x.as<SvmFunctionClosure>(); }

Ref<Array> CoreUtils::createArray(int length)
{
    auto array = make<Array>();
    // Don't use resize(), which has no limit: a script could use up all memory.
    array->setReflectedProperty("length", length);
    return array;
}

constexpr int kMostPushed = 1 << 20;

// The limit is checked before the first element is added, so a refused call leaves the list
// unchanged. It applies to one call, not to the list's final length. A size of zero or less adds
// nothing.
Ref<ListBase> CoreUtils::pushElements(Ref<ListBase> vector, Value value, int size)
{
    // Limit the number, so that a script can't use up all memory.
    if (size > kMostPushed)
        throw RangeError(Text::of(size) + " elements are too many for one call");
    while (size-- > 0)
        vector->setValueAt(vector->size(), value);
    return vector;
}
