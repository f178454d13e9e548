/*
 * Stores its values as the keys of a map in which each key leads to true, so adding a value twice
 * leaves one entry.
 */
#include "common/utils/HashSet2.h"

#include "common/ApplicationRestartSignal.h"

Ref<HashSet2> HashSet2::values(Rest items)
{
    auto set = make<HashSet2>();
    set->addItems(items);
    return set;
}

void HashSet2::addItems(Value items)
{
    for (Value item : valuesIn(items))
        add(item);
}

Ref<ListBase> HashSet2::toVector(Ref<ListBase> vector) const
{
    // Writing at the index equal to the size appends to the list, and the size is read anew for
    // each item.
    for (Value item : items())
        vector->setValueAt(vector->size(), item);
    return vector;
}

Text HashSet2::toString() const
{
    Text texts = "";
    // The comma comes before an item once there is text, so 1 and 2 give "[1,2]" and an empty set
    // "[]".
    for (Value item : items())
        texts = texts + (texts.isEmpty() ? "" : ",") + item.toText();
    return "[" + texts + "]";
}

Ref<HashSet2> HashSet2::clearOnApplicationRestart()
{
    ApplicationRestartSignal::signal()->add(this, &HashSet2::clear);
    return this;
}
