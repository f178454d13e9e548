/*
 * Draws items by weight. Adding an item only marks the total as unknown; the next draw sums the
 * weights again, sorts the list and keeps the total. An index from randomIndex() therefore refers
 * to the sorted list.
 */
#include "common/utils/WeightList.h"

#include "common/utils/CollectionUtils.h"
#include "platform/clock/Clock.h"

WeightList::WeightList(Value list)
{
    if (!list.isNull())
        addItems(list);
}

void WeightList::addItem(Ref<HasWeight> item)
{
    _list->push(item);
    _totalWeight = NaN;
}

void WeightList::addItems(Value items)
{
    for (Value item : valuesIn(items))
        addItem(item.to<Ref<HasWeight>>());
}

double WeightList::totalWeight()
{
    if (!std::isnan(_totalWeight))
        return _totalWeight;
    double total = 0;
    for (auto item : _list) {
        if (item->weight() < 0)
            throw Error("Weight must be > 0");
        total += item->weight();
    }
    _list->sort([](auto& a, auto& b) { return a->weight() < b->weight(); });
    return _totalWeight = total;
}

int WeightList::randomIndex()
{
    double total = totalWeight();
    // A whole number from 1 to the total. With weights 1 and 2, 1 selects the first item, 2 and 3
    // the second. Weight 0 is never selected, and an empty list leads to the error below.
    double drawn = std::floor(Clock::the().random() * total) + 1;
    double sum = 0;
    for (int i = 0; i < _list->size(); ++i) {
        sum += _list[i]->weight();
        if (sum >= drawn)
            return i;
    }
    throw Error("Impossible State - could not choose random object from weights " + CollectionUtils::join(_list)
        + " and totalWeights=" + total);
}

Ref<HasWeight> WeightList::randomValue() { return _list[randomIndex()]; }
