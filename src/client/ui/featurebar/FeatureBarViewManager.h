#pragma once

#include "common/gui/Destroyable.h"
#include "ui/featurebar/FeatureBarEntry2.h"

class FeatureBarEntryView;
class FeatureBarView;
class Insets;

// Manages the feature bars in the four corners of the top bar's clip, where running features show their indicators.
// When the top bar gets a new clip, for example because the device was rotated, the bars lose their entries. An entry
// is ignored if the clip has no bar for it.
class FeatureBarViewManager : public Object, public virtual Destroyable {
    CLASS()
public:
    // The manager of the current top bar. If there is none yet, this is a manager without bars.
    PROPERTY static Ref<FeatureBarViewManager> instance();

    void processView(Ref<RaraClip> parentView);
    void destroy() override;

    // Replaces the entry with this view id, whichever bar it is in, or adds a new entry.
    void addOrReplaceEntry(Ref<IFeatureBarEntry> entry, Text viewId = nullptr);
    void removeEntryByViewId(Text viewId);
    // Returns the entry with this view id, or null if there is none or its view hasn't been created.
    Ref<FeatureBarEntryView> findEntryViewByViewId(Text viewId);
    Ref<FeatureBarView> getFeatureBar(Ref<FeatureBarLocation> location);
    PROPERTY Ref<List<Ref<FeatureBarView>>> featureBarViews() const { return _bars; }

    // Returns the part of an area of the virtual stage that is between the entries on the left and those on the right.
    Ref<Insets> besideBars(Ref<Insets> area) const;
    void adjustSize();
    void refresh();

private:
    static inline Ref<FeatureBarViewManager> _instance;
    Ref<List<Ref<FeatureBarView>>> _bars = make<List<Ref<FeatureBarView>>>();
};
