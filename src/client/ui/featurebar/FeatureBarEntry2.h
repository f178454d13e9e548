#pragma once

#include "ui/featurebar/IFeatureBarEntry.h"

// An entry for a feature bar (a group of buttons in a corner of the screen). The feature itself has created the entry's
// view.
class FeatureBarEntry2 : public Object, public virtual IFeatureBarEntry {
    CLASS()
public:
    FeatureBarEntry2(Ref<FeatureBarLocation> location, Ref<ApplicationGameViewContext> context, double priority,
        Ref<RaraClip> view, Text viewId = nullptr);
    // Creates an entry that shows this clip. The clip's client properties "feature_bar_location" and
    // "feature_bar_priority" can set its place; otherwise the two fallback values are used.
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

// Creates the animation that a feature bar shows until the art of an entry is loaded.
class FeatureIndicatorLoadingHelper : public Object {
    CLASS()
public:
    static Ref<RaraClip> createLoadingAnimationClip();
};
