#pragma once

#include "ui/featurebar/IFeatureBarEntry.h"

// The entry of a feature that has made its view itself.
class FeatureBarEntry2 : public Object, public virtual IFeatureBarEntry {
    CLASS()
public:
    FeatureBarEntry2(Ref<FeatureBarLocation> location, Ref<ApplicationGameViewContext> context, double priority,
        Ref<RaraClip> view, Text viewId = nullptr);
    // For a clip that may say itself where it belongs: "feature_bar_location", "feature_bar_priority".
    static Ref<FeatureBarEntry2> createFromView(Ref<RaraClip> view, Ref<ApplicationGameViewContext> context,
        Ref<FeatureBarLocation> fallbackLocation, double fallbackPriority = 0);

    Ref<RaraClip> view;

    PROPERTY Ref<FeatureBarLocation> featureBarLocation() override { return _location; }
    PROPERTY void setFeatureBarLocation(Ref<FeatureBarLocation> location) { _location = location; }
    PROPERTY Ref<ApplicationGameViewContext> applicationGameViewContext() override { return _context; }
    PROPERTY void setFeatureBarEntryContext(Ref<ApplicationGameViewContext> context) { _context = context; }
    PROPERTY_AS(priority) double entryPriority() override { return _priority; }
    PROPERTY_AS(priority) void setPriority(double priority) { _priority = priority; }
    PROPERTY int ordering() override { return -1; }
    bool canCreateView() override { return true; }
    Ref<RaraClip> getOrCreateView() override { return view; }
    PROPERTY Text pakUrl() override { return nullptr; }
    PROPERTY Text viewId() override { return _viewId; }

private:
    Ref<FeatureBarLocation> _location;
    Ref<ApplicationGameViewContext> _context;
    double _priority;
    Text _viewId;
};

class FeatureIndicatorLoadingHelper : public Object {
    CLASS()
public:
    // Holds the place of an entry whose art is still on its way.
    static Ref<RaraClip> createLoadingAnimationClip();
};
