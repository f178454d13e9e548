#pragma once

#include "common/gui/Destroyable.h"
#include "common/gui/scrollpane/entry/AbstractEntryScrollPaneModel.h"

class Dimension;
class EntryScrollPane;
class RaraClip;

class SimpleListSelectionEvent : public Object {
    CLASS()
public:
    explicit SimpleListSelectionEvent(Value item) : item(item) {}

    const Value item;
};

// A scrolling list with a copy of the pattern "entry" for each item. An entry that is a button, or has a
// "selectButton" or a "button", selects its item. The clip is that of an EntryScrollPane, and keeps the list.
class SimpleList : public AbstractEntryScrollPaneModel, public virtual Destroyable {
    CLASS()
public:
    // Fills an entry for an item.
    using Renderer = Function<void(Ref<RaraClip>, Value)>;
    using Selected = Signal<Ref<SimpleListSelectionEvent>>;

    // No list is an empty one.
    SimpleList(Ref<RaraClip> listClip, Value items, Renderer renderer = nullptr);
    static Ref<SimpleList> init(Ref<RaraClip> listClip, Value items, Text labelField, Selected::Listener onSelected);

    // Each of these shows the list anew.
    PROPERTY void setItems(Value items);
    PROPERTY void setRenderer(Renderer renderer);
    // The text "label" of each entry shows that member of its item.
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
