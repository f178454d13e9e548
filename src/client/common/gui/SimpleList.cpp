/*
 * Shows items as entries of a scroll pane and reports the item whose button is clicked. The list
 * gives itself to the pane and creates the clip for an index in getEntryRaraClip(). A change of
 * the items, the renderer or the label field discards the entries and refreshes the pane.
 */
#include "common/gui/SimpleList.h"
#include "common/gui/ContainerUtils.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/SmartButton.h"
#include "common/gui/scrollpane/ScrollBar.h"
#include "common/gui/scrollpane/entry/EntryScrollPane.h"
#include "common/utils/DestroyUtils.h"
#include "starpak/definition/starclip/RaraClipDefinition.h"
#include "starpak/ui/RaraClip.h"

SimpleList::SimpleList(Ref<RaraClip> listClip, Value items, Renderer renderer) : _view(listClip), _renderer(renderer)
{
    // The pane must exist before setItems(), which refreshes it.
    _pane = make<EntryScrollPane>(listClip, Ref(this));
    _entrySize = _pane->getEntryRaraClipSize("entry");
    GuiUtils::putViewManager(listClip, Ref(this));
    setItems(items);
}

Ref<SimpleList> SimpleList::init(Ref<RaraClip> listClip, Value items, Text labelField, Selected::Listener onSelected)
{
    auto list = make<SimpleList>(listClip, items)->displayNameProperty(labelField);
    list->selected->add(onSelected);
    return list;
}

void SimpleList::setItems(Value items)
{
    _items = valuesIn(items);
    refresh();
}

void SimpleList::setRenderer(Renderer renderer)
{
    _renderer = renderer;
    refresh();
}

Ref<SimpleList> SimpleList::displayNameProperty(Text name)
{
    _labelField = name;
    refresh();
    return this;
}

void SimpleList::refresh()
{
    // The label and the renderer are applied only when an entry is created, so existing entries
    // can't be kept.
    _pane->removeAllIEntries();
    _pane->refreshContent();
}

void SimpleList::destroy()
{
    // The scroll bar is reached through the pane, so it goes first.
    DestroyUtils::destroy(_pane->scrollBar());
    _pane->destroy();
    selected->removeAll();
}

Ref<RaraClip> SimpleList::getEntryRaraClip(int index)
{
    Value item = _items[index];
    auto entry = _pane->getEntryRaraClipDefinition("entry")->createRaraClip();
    ContainerUtils::hideObject(entry, "bounds");
    if (_labelField)
        ContainerUtils::updateSmartTextField(
            entry, "label", item.toObject()->getReflectedProperty(_labelField).toText());
    // Runs after the label is set, so it can change the label too.
    if (_renderer)
        _renderer(entry, item);
    // The entry itself is preferred as the button, then its child "selectButton", then "button".
    // Without any of them, the entry can't be selected.
    auto button =
        SmartButton::isSmartButtonReady(entry) ? SmartButton::fromClip(entry) : entry->fishSmartButton("selectButton");
    if (!button)
        button = entry->fishSmartButton("button");
    // The item is captured, not its index, so the event carries the right one even if the items
    // have changed since.
    if (button)
        button->clicked()->add(this, [this, item] { selected->dispatch(make<SimpleListSelectionEvent>(item)); });
    return entry;
}
