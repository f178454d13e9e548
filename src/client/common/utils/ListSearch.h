#pragma once

#include "runtime/Runtime.h"

// For the lists of the server's answers: any of them may be missing, and may have nulls in it.

// Those that are there. The list may change while they are gone through.
template <class T> std::vector<Ref<T>> presentIn(const Ref<List<Ref<T>>>& list)
{
    std::vector<Ref<T>> present;
    if (list)
        std::ranges::copy_if(list->items(), std::back_inserter(present), [](auto& item) { return bool(item); });
    return present;
}

// Null when none fits.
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

// A new list of all that fit.
template <class T, class Fits> Ref<List<Ref<T>>> allIn(const Ref<List<Ref<T>>>& list, Fits fits)
{
    auto all = make<List<Ref<T>>>();
    if (list)
        for (auto item : list)
            if (item && fits(*item))
                all->push(item);
    return all;
}

// Those of a list of any kind, such as one in an appendix, that are of the class. Empty for null.
template <class T> Ref<List<Ref<T>>> listOf(const Value& list)
{
    auto all = make<List<Ref<T>>>();
    for (auto value : valuesIn(list))
        if (auto item = value.as<T>())
            all->push(item);
    return all;
}
