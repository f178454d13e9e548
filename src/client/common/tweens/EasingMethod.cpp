/*
 * Picks a curve by the constant's ordinal, so the array must keep the order of the constants'
 * declaration.
 */
#include "common/tweens/EasingMethod.h"

Easing::Curve* EasingMethod::tweenFunction() const
{
    static constexpr Easing::Curve* curves[] = {Easing::sineIn, Easing::sineOut, Easing::sineInOut, Easing::backIn,
        Easing::backOut, Easing::backInOut, Easing::elasticIn, Easing::elasticOut, Easing::elasticInOut,
        Easing::linear};
    return curves[ordinal()];
}
