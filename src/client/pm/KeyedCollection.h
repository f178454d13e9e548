#pragma once

#include "common/utils/ListSearch.h"

// For the models that hold a list of the server's records, each known by a field. The list may be null.

// Null when none has it.
//
//     return firstWith(_banks, &PiggyBank::id, id);
template <class T, class Key>
Ref<T> firstWith(const Ref<List<Ref<T>>>& list, Key T::* field, const std::type_identity_t<Key>& key)
{
    return firstIn(list, [&](const T& item) { return item.*field == key; });
}

// In the place of the first one with the same key, else at the end.
template <class T, class Key> void replaceOrAppend(Ref<List<Ref<T>>>& list, const Ref<T>& item, Key T::* field)
{
    if (!list)
        list = make<List<Ref<T>>>();
    if (auto held = firstWith(list, field, (*item).*field))
        list[list->indexOf(held)] = item;
    else
        list->push(item);
}
