#pragma once

#include "common/gui/Destroyable.h"
#include "common/gui/scrollpane/entry/AbstractEntryScrollPaneModel.h"

class Dimension;
class EntryScrollPane;
class RaraClip;

// Says which item the player has selected in a SimpleList.
class SimpleListSelectionEvent : public Object {
    CLASS()
public:
    explicit SimpleListSelectionEvent(Value item) : item(item) {}

    const Value item;
};

// A scrolling list that shows a copy of the clip "entry" for each item. An item is selected by clicking its entry, if
// that is a button, or else the button "selectButton" or "button" in it. The list's clip must be made like that of an
// EntryScrollPane, and holds a reference to the list.
class SimpleList : public AbstractEntryScrollPaneModel, public virtual Destroyable {
    CLASS()
public:
    // Fills the clip of an entry with the data of its item.
    using Renderer = Function<void(Ref<RaraClip>, Value)>;
    using Selected = Signal<Ref<SimpleListSelectionEvent>>;

    // Creates a list in this clip with an entry for each item. `items` may be any kind of list; null is an empty one.
    SimpleList(Ref<RaraClip> listClip, Value items, Renderer renderer = nullptr);
    static Ref<SimpleList> init(Ref<RaraClip> listClip, Value items, Text labelField, Selected::Listener onSelected);

    // Changes the items, and updates the list on the screen. setRenderer() does the same with the function that fills
    // the clips of the items.
    PROPERTY void setItems(Value items);
    PROPERTY void setRenderer(Renderer renderer);
    // Shows the member `name` of each item in the text field "label" of its entry.
    Ref<SimpleList> displayNameProperty(Text name);
    void refresh();
    void destroy() override;

    const Ref<Selected> selected = make<Selected>();
    PROPERTY Ref<RaraClip> view() const { return _view; }
    PROPERTY Ref<EntryScrollPane> entryScrollPane() const { return _pane; }

    int getEntryCount() override { return _items->size(); }
    Ref<Dimension> getEntrySize(int) override { return _entrySize; }
    Ref<RaraClip> getEntryRaraClip(int index) override;

private:
    const Ref<RaraClip> _view;
    Ref<Array> _items = make<Array>();
    Renderer _renderer;
    Text _labelField;
    Ref<EntryScrollPane> _pane;
    Ref<Dimension> _entrySize;
};
