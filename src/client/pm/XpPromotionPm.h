#pragma once

#include "data/dynamiccontent/XpPromotion.h"

class ApplicationLoginResponseMessage;
class SlotRoomLoginResponse;

// A period in which spins bring more experience. It ends automatically.
class XpPromotionPm : public Object {
    CLASS()
public:
    // The shared instance, or null if the application's context doesn't exist.
    static inline Ref<XpPromotionPm> instance;

    ON_INIT void init() { instance = this; }
    ON_DESTROY void destroyByContext() { instance = nullptr; }
    // Starts the promotion that a login brings. If it brings none, the application login keeps the current promotion,
    // and the room login ends it.
    HANDLES void onApplicationLoginResponse(Ref<ApplicationLoginResponseMessage> message);
    HANDLES void onRoomLoginResponse(Ref<SlotRoomLoginResponse> response);

    // The current promotion, or null if there is none.
    PROPERTY Ref<XpPromotion> xpPromotion() const { return _xpPromotion; }
    void setXpPromotion(Ref<XpPromotion> xpPromotion);
    // Returns the remaining time of the promotion as a text such as "01:02:03", or null if there is no promotion.
    Text computeTimeLeftForPromotion() const;

    const Ref<Signal<>> xpPromotionDataUpdated = make<Signal<>>();
    // Dispatched every second with the text for the remaining time.
    const Ref<Signal<Text>> xpPromotionTimerUpdated = make<Signal<Text>>();

private:
    void onTick();

    Ref<XpPromotion> _xpPromotion;
};
