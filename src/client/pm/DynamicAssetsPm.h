#pragma once

#include "data/dynamiccontent/DynamicAsset.h"
#include "data/dynamiccontent/DynamicAssetType.h"

// The content that the server schedules, as far as it suits the way the device is held. There is none yet.
class DynamicAssetsPm : public Object {
    CLASS()
public:
    static inline Ref<DynamicAssetsPm> instance;

    // Of the type, or all; those that matter most come first.
    virtual Ref<List<Ref<DynamicAsset>>> getDynamicAssets(Ref<DynamicAssetType> = nullptr)
    {
        return make<List<Ref<DynamicAsset>>>();
    }
    // The first of them.
    virtual Ref<DynamicAsset> getDynamicAsset(Ref<DynamicAssetType>) { return nullptr; }

private:
    ON_INIT void init() { instance = Ref(this); }
    ON_DESTROY void destroyByContext() { instance = nullptr; }
};
