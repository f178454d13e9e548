#pragma once

#include "data/dynamiccontent/DynamicAsset.h"

// Returns the assets of the class Kind for which fits() returns true.
template <class Kind, class Fits> Ref<List<Ref<Kind>>> assetsOfKind(Ref<List<Ref<DynamicAsset>>> assets, Fits fits)
{
    auto picked = make<List<Ref<Kind>>>();
    for (auto any : assets)
        if (auto asset = as<Kind>(any); asset && fits(*asset))
            picked->push(asset);
    return picked;
}
