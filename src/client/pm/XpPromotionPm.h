#pragma once

#include "data/dynamiccontent/XpPromotion.h"

class ApplicationLoginResponseMessage;
class SlotRoomLoginResponse;

// A time in which spins bring more experience. It ends by itself.
class XpPromotionPm : public Object {
    CLASS()
public:
    // Null outside the main context.
    static inline Ref<XpPromotionPm> instance;

    ON_INIT void init() { instance = this; }
    ON_DESTROY void destroyByContext();
    // The first keeps the promotion when the answer has none; the second ends it.
    HANDLES void onApplicationLoginResponse(Ref<ApplicationLoginResponseMessage> message);
    HANDLES void onRoomLoginResponse(Ref<SlotRoomLoginResponse> response);

    // Null for none.
    PROPERTY Ref<XpPromotion> xpPromotion() const { return _xpPromotion; }
    void setXpPromotion(Ref<XpPromotion> xpPromotion);
    // "01:02:03"; null without a promotion.
    Text computeTimeLeftForPromotion() const;

    const Ref<Signal<>> xpPromotionDataUpdated = make<Signal<>>();
    // Each second, with that text.
    const Ref<Signal<Text>> xpPromotionTimerUpdated = make<Signal<Text>>();

private:
    void onTick();

    Ref<XpPromotion> _xpPromotion;
};
