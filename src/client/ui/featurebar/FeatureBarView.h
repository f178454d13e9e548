#pragma once

#include "common/gui/Destroyable.h"
#include "ui/featurebar/IFeatureBarEntry.h"

class Container;
class ITask;

// The place of one entry in a feature bar (a group of buttons in a corner of the screen). The origin of the entry's
// view is in the middle of the place.
class FeatureBarEntryView : public Object, public virtual Destroyable {
    CLASS()
public:
    explicit FeatureBarEntryView(Ref<IFeatureBarEntry> entry);

    PROPERTY Ref<IFeatureBarEntry> entry() const { return _entry; }
    // The entry's view. Null until load() was called and the art is there.
    PROPERTY Ref<RaraClip> view() const { return _view; }
    PROPERTY Ref<Container> place() const { return _place; }
    // Dispatched when the view has been created, or when another entry has replaced this one.
    const Ref<Signal<>> changed = make<Signal<>>();

    // Creates the entry's view, after loading its package if necessary. If loading fails, the next call tries it again.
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

// A feature bar, which shows indicators in columns at one side of the screen, down from its clip or up from the lower
// edge. It only shows the entries that belong on the current screen, and shrinks them a little before it begins another
// column. Its clip has the client properties "entry_size", and "bottom_margin" for the space that a bar at the bottom
// needs.
class FeatureBarView : public Object, public virtual Destroyable {
    CLASS()
public:
    FeatureBarView(Ref<FeatureBarLocation> location, Ref<RaraClip> clip);

    PROPERTY Ref<FeatureBarLocation> location() const { return _location; }
    // The places of the entries, sorted by their distance from the corner: first the entries whose place the server has
    // set, then the others by priority.
    PROPERTY Ref<List<Ref<FeatureBarEntryView>>> entryViews() const { return _entryViews; }

    // Adds an entry to this bar. It appears after the next call of reloadEntries().
    void addEntry(Ref<IFeatureBarEntry> entry);
    void removeEntryByViewId(Text viewId);
    void reloadEntries();
    void adjustSize();
    // The rectangle of the virtual stage that the entries cover. Empty if there are none.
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
