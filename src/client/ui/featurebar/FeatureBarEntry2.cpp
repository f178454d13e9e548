/*
 * Wraps a finished clip as an entry for a feature bar, with its place taken from the clip's client
 * properties or from the caller's fallbacks. It also supplies a loading animation.
 */
#include "ui/featurebar/FeatureBarEntry2.h"

#include "common/gui/GuiUtils.h"
#include "common/utils/AspectHooks.h"
#include "data/featurebar/FeatureBar.h"
#include "starpak/ui/RaraClip.h"

FeatureBarEntry2::FeatureBarEntry2(Ref<FeatureBarLocation> location, Ref<ApplicationGameViewContext> context,
    double priority, Ref<RaraClip> view, Text viewId)
    : view(view), _location(location), _context(context), _priority(priority), _viewId(viewId)
{
}

Ref<FeatureBarEntry2> FeatureBarEntry2::createFromView(Ref<RaraClip> view, Ref<ApplicationGameViewContext> context,
    Ref<FeatureBarLocation> fallbackLocation, double fallbackPriority)
{
    // An aspect's answer is returned as it is, even if it is null.
    if (auto replaced = notifyAspect<"FeatureBarEntry.createFromView", Ref<FeatureBarEntry2>>(
            view, context, fallbackLocation, fallbackPriority))
        return *replaced;
    auto location = view->containsClientProperty("feature_bar_location")
        ? FeatureBarLocation::fromString(view->getClientProperty("feature_bar_location").to<Text>())
        : fallbackLocation;
    // No view id is passed, so viewId() is null and the entry can't be found or removed by id
    // through FeatureBarViewManager.
    auto entry = make<FeatureBarEntry2>(
        location, context, view->getClientProperty("feature_bar_priority", fallbackPriority).toNumber(), view);
    return notifyAspect<"FeatureBarEntry.createFromView.after", Ref<FeatureBarEntry2>>(
        view, context, fallbackLocation, fallbackPriority, entry)
        .value_or(entry);
}

Ref<RaraClip> FeatureIndicatorLoadingHelper::createLoadingAnimationClip()
{
    // Falls back to an empty clip, so that callers needn't handle missing art.
    auto clip = GuiUtils::createClipIfExists("com.orvanta.FeatureBarLoadingAnimation");
    return clip ? clip : GuiUtils::empty();
}
