#pragma once

#include "common/gui/Destroyable.h"
#include "ui/featurebar/IFeatureBarEntry.h"

class Container;
class ITask;

// The place of one entry in a bar. The origin of the entry's view is the middle of that place.
class FeatureBarEntryView : public Object, public virtual Destroyable {
    CLASS()
public:
    explicit FeatureBarEntryView(Ref<IFeatureBarEntry> entry);

    PROPERTY Ref<IFeatureBarEntry> entry() const { return _entry; }
    // Null until it was wanted and its art is there.
    PROPERTY Ref<RaraClip> view() const { return _view; }
    PROPERTY Ref<Container> place() const { return _place; }
    // When its view has come, or another entry has taken its place.
    const Ref<Signal<>> changed = make<Signal<>>();

    // Takes the entry's view, loading its package first if need be. One that can't be had is not asked for again.
    void load();
    void replaceEntry(Ref<IFeatureBarEntry> entry);
    void destroy() override;

private:
    void clear();
    void showView();

    Ref<IFeatureBarEntry> _entry;
    Ref<Container> _place;
    Ref<RaraClip> _view;
    Ref<ITask> _loading;
};

// Columns of indicators at one side of the screen: down from its clip, or up from the lower edge. It shows those that
// belong where the player is, and shrinks them a little before it begins another column. Its clip's client properties:
// "entry_size", and "bottom_margin" for what a lower bar leaves free.
class FeatureBarView : public Object, public virtual Destroyable {
    CLASS()
public:
    FeatureBarView(Ref<FeatureBarLocation> location, Ref<RaraClip> clip);

    PROPERTY Ref<FeatureBarLocation> location() const { return _location; }
    // From the corner on: those with a place that the server demands, then by priority.
    PROPERTY Ref<List<Ref<FeatureBarEntryView>>> entryViews() const { return _entryViews; }

    // It is shown by the next reload.
    void addEntry(Ref<IFeatureBarEntry> entry);
    void removeEntryByViewId(Text viewId);
    void reloadEntries();
    void adjustSize();
    // The part of the virtual stage that its entries cover; empty without any.
    PROPERTY Rectangle takenArea() const { return _takenArea; }
    // Dispatched when the taken area of any bar has changed.
    PROPERTY static Ref<Signal<>> takenAreaChanged();
    void destroy() override;

private:
    void setTakenArea(Rectangle area);

    Rectangle _takenArea;
    Ref<FeatureBarLocation> _location;
    Ref<RaraClip> _clip;
    Ref<List<Ref<FeatureBarEntryView>>> _entryViews = make<List<Ref<FeatureBarEntryView>>>();
};
