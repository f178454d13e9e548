#pragma once

#include "common/utils/HostVarsManager.h"

class PromotionData;

// What a player gets for a code.
// Not built yet: the promotions; there is never one.
class PromotionPm : public Object {
    CLASS()
public:
    static inline Ref<PromotionPm> instance;
    ON_INIT void init() { instance = this; }
    ON_DESTROY void destroyByContext() { instance = nullptr; }

    // Null for none.
    PROPERTY virtual Ref<PromotionData> promotion() { return nullptr; }
    virtual Text getPromotionCodeFromRuntimeVars() { return HostVarsManager::getPromotionCode(); }

    // From then on a code that comes is sent by itself.
    bool mobileAppLoginRequested = false;
};
