/*
 * Holds the values in one list and searches it before each push, which keeps them unique and in
 * order. The functions that add values all end in addIfAbsent(); a value pushed straight into
 * items() skips that check.
 */
#include "common/utils/HashSet.h"

#include "common/ApplicationRestartSignal.h"
#include "platform/clock/Clock.h"

HashSet::HashSet(Ref<HashSet> xset)
{
    if (xset)
        addAll(xset);
}

bool HashSet::addIfAbsent(Value key)
{
    if (contains(key))
        return false;
    _items->push(key);
    return true;
}

void HashSet::addAll(Ref<HashSet> xset)
{
    for (Value item : xset->items())
        add(item);
}

void HashSet::addIfNotBlank(Text string)
{
    // Only the test uses the trimmed text; " a " is added with its spaces.
    if (string && string.trim())
        add(string);
}

Ref<List<Text>> HashSet::toStringVector() const
{
    auto texts = make<List<Text>>();
    for (Value item : _items)
        texts->push(item.toText());
    return texts;
}

Value HashSet::randomValue() const
{
    // Scales a random fraction to an index: with 4 values, 0.6 gives 2.4 and so element 2.
    return isEmpty() ? Value(nullptr) : (*_items)[toInt32(Clock::the().random() * length())];
}

Ref<HashSet> HashSet::clearOnApplicationRestart()
{
    ApplicationRestartSignal::signal()->add(this, &HashSet::clear);
    return this;
}
