#pragma once

#include "common/utils/ListSearch.h"
#include "rpc/CrossedAnswers.h"

// These functions are for models that keep a list of records from the server. One field of the records is the key. The
// list may be null.

// Returns the first record of the list whose field has this value, or null.
//
//     return firstWith(_banks, &PiggyBank::id, id);
template <class T, class Key>
Ref<T> firstWith(const Ref<List<Ref<T>>>& list, Key T::* field, const std::type_identity_t<Key>& key)
{
    return firstIn(list, [&](const T& item) { return item.*field == key; });
}

// Replaces the first item of the list that has the same value in `field` as the new item. If there is none, adds the
// new item at the end. If the answers of two calls have crossed, the item of the later call stays.
template <class T, class Key> void replaceOrAppend(Ref<List<Ref<T>>>& list, const Ref<T>& item, Key T::* field)
{
    if (!list)
        list = make<List<Ref<T>>>();
    auto held = firstWith(list, field, (*item).*field);
    if (!held)
        list->push(item);
    else if (!isFromEarlierCall(*item, *held))
        list[list->indexOf(held)] = item;
}
