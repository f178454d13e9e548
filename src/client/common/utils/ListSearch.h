#pragma once

#include "runtime/Runtime.h"

// The functions in this file search lists from the server's responses, which can be missing or contain nulls.

// Returns the elements that aren't null. The list may change while the caller uses the result.
template <class T> std::vector<Ref<T>> presentIn(const Ref<List<Ref<T>>>& list)
{
    std::vector<Ref<T>> present;
    if (list)
        std::ranges::copy_if(list->items(), std::back_inserter(present), [](auto& item) { return bool(item); });
    return present;
}

// Returns the first element for which `fits` returns true, or null if there is none.
//
//     return firstIn(rooms, [&](const Room& room) { return room.id == id; });
template <class T, class Fits> Ref<T> firstIn(const Ref<List<Ref<T>>>& list, Fits fits)
{
    if (list)
        for (auto item : list)
            if (item && fits(*item))
                return item;
    return nullptr;
}

// Returns a new list of all elements for which `fits` returns true.
template <class T, class Fits> Ref<List<Ref<T>>> allIn(const Ref<List<Ref<T>>>& list, Fits fits)
{
    auto all = make<List<Ref<T>>>();
    if (list)
        for (auto item : list)
            if (item && fits(*item))
                all->push(item);
    return all;
}

// Returns the elements that are of this class. Accepts any kind of list, or null.
template <class T> Ref<List<Ref<T>>> listOf(const Value& list)
{
    auto all = make<List<Ref<T>>>();
    for (auto value : valuesIn(list))
        if (auto item = value.as<T>())
            all->push(item);
    return all;
}
