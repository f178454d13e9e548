#pragma once

#include "common/gui/Destroyable.h"
#include "ui/featurebar/FeatureBarEntry2.h"

class FeatureBarEntryView;
class FeatureBarView;
class Insets;

// The four bars in the corners of the top bar's clip, in which running features put up their indicators. They end with
// that clip: an entry doesn't outlast a turn of the device. What has no place here is passed over in silence.
class FeatureBarViewManager : public Object, public virtual Destroyable {
    CLASS()
public:
    // An empty one when there is none.
    PROPERTY static Ref<FeatureBarViewManager> instance();

    void processView(Ref<RaraClip> parentView);
    void destroy() override;

    // Takes the place of the entry with that id, in whichever bar that is.
    void addOrReplaceEntry(Ref<IFeatureBarEntry> entry, Text viewId = nullptr);
    void removeEntryByViewId(Text viewId);
    // Only one that has its view.
    Ref<FeatureBarEntryView> findEntryViewByViewId(Text viewId);
    Ref<FeatureBarView> getFeatureBar(Ref<FeatureBarLocation> location);
    PROPERTY Ref<List<Ref<FeatureBarView>>> featureBarViews() const { return _bars; }

    // What its entries leave free of an area of the virtual stage.
    Ref<Insets> besideBars(Ref<Insets> area) const;
    void adjustSize();
    void refresh();

private:
    static inline Ref<FeatureBarViewManager> _instance;
    Ref<List<Ref<FeatureBarView>>> _bars = make<List<Ref<FeatureBarView>>>();
};
