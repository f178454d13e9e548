#pragma once

#include "data/dynamiccontent/XpPromotion.h"

// A time in which spins bring more experience.
// Not built yet: taking it from the logins, and its countdown.
class XpPromotionPm : public Object {
    CLASS()
public:
    static inline Ref<XpPromotionPm> instance;
    ON_INIT void init() { instance = this; }
    ON_DESTROY void destroy() { instance = nullptr; }

    // Null for none.
    PROPERTY Ref<XpPromotion> xpPromotion() const { return _xpPromotion; }
    PROPERTY void setXpPromotion(Ref<XpPromotion> promotion) { _xpPromotion = std::move(promotion); }

private:
    Ref<XpPromotion> _xpPromotion;
};
