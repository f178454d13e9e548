#pragma once

#include "data/dynamiccontent/DynamicAsset.h"

// The content that the server schedules, as far as it suits the way the device is held. There is none yet.
class DynamicAssetsPm : public Object {
    CLASS()
public:
    static inline Ref<DynamicAssetsPm> instance;

    // Of a DynamicAssetType, or all; those that matter most come first.
    virtual Ref<List<Ref<DynamicAsset>>> getDynamicAssets(Value /*type*/ = nullptr)
    {
        return make<List<Ref<DynamicAsset>>>();
    }
    // The first of them.
    virtual Ref<DynamicAsset> getDynamicAsset(Value /*type*/) { return nullptr; }

private:
    ON_INIT void init() { instance = Ref(this); }
    ON_DESTROY void destroyByContext() { instance = nullptr; }
};
