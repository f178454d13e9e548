#pragma once

#include "common/utils/HostVarsManager.h"

class ApplicationLoginResponseMessage;
class PromotionData;

// What a player gets for a code.
// Not built yet: codes that come by push notification, and the command that carries its calls.
class PromotionPm : public Object {
    CLASS()
public:
    static inline Ref<PromotionPm> instance;

    // Null for none.
    PROPERTY virtual Ref<PromotionData> promotion() { return _promotion; }
    // Whether there is one that the player has not seen.
    bool isPromotionValid() const;
    void claimPromotion();

    virtual Text getPromotionCodeFromRuntimeVars() { return HostVarsManager::getPromotionCode(); }

    // From then on a code that comes is sent by itself.
    bool mobileAppLoginRequested = false;

    HANDLES void onApplicationLoginResponseMessage(Ref<ApplicationLoginResponseMessage> message);

private:
    ON_INIT void init() { instance = this; }
    ON_DESTROY void destroyByContext() { instance = nullptr; }

    Ref<PromotionData> _promotion;
};
