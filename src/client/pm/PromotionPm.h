#pragma once

#include "common/utils/HostVarsManager.h"

// What a player gets for a code. There are no promotions yet.
class PromotionPm : public Object {
    CLASS()
public:
    virtual Text getPromotionCodeFromRuntimeVars() { return HostVarsManager::getPromotionCode(); }

    // From then on a code that comes is sent by itself.
    bool mobileAppLoginRequested = false;
};
