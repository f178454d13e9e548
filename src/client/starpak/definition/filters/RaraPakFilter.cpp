/*
 * Turns filters from a package into text effects. A null list stays null, while a list whose
 * filters all have no effect gives an empty one.
 */
#include "starpak/definition/filters/RaraPakFilter.h"

#include <numbers>

Ref<List<Ref<TextEffect>>> RaraPakFilter::toHostFilterArray(Ref<List<Ref<RaraPakFilter>>> filters)
{
    if (!filters)
        return nullptr;
    auto effects = make<List<Ref<TextEffect>>>();
    for (auto filter : filters)
        if (auto effect = filter->toHostFilter())
            effects->push(effect);
    return effects;
}

Ref<TextEffect> RaraPakFilter::toHostFilter() const
{
    // Written as a negation so that a NaN would be rejected too.
    if (!(alpha > 0 && strength > 0))
        return nullptr;
    auto effect = make<TextEffect>();
    effect->blur = blur;
    effect->strength = strength;
    effect->color = color;
    effect->alpha = alpha;
    return effect;
}

Ref<TextEffect> RaraDropShadowFilter::toHostFilter() const
{
    auto effect = RaraPakFilter::toHostFilter();
    if (effect) {
        effect->distance = distance;
        // Converts degrees to radians: 90 becomes about 1.571.
        effect->angle = angle * std::numbers::pi / 180;
    }
    return effect;
}
