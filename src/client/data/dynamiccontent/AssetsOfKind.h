#pragma once

#include "data/dynamiccontent/DynamicAsset.h"

// Returns those assets that are of the class Kind and for which fits() returns true.
template <class Kind, class Fits> Ref<List<Ref<Kind>>> assetsOfKind(Ref<List<Ref<DynamicAsset>>> assets, Fits fits)
{
    auto picked = make<List<Ref<Kind>>>();
    for (auto any : assets)
        if (auto asset = as<Kind>(any); asset && fits(*asset))
            picked->push(asset);
    return picked;
}
