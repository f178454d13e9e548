/*
 * Forwards each model call to the function of the same name in the wrapped object, and converts
 * the dynamic result to the type that the list expects.
 */
#include "common/gui/scrollpane/entry/ProxyEntryScrollPaneModel.h"

#include "common/geom/Dimension.h"
#include "common/gui/scrollpane/entry/EntryScrollPane.h"
#include "starpak/ui/RaraClip.h"

// Functions are found by name at run time, so the compiler can't notice a name that differs
// between this class and the wrapped object.
Value ProxyEntryScrollPaneModel::call(const Text& operation, std::initializer_list<Value> arguments)
{
    return _proxy->callReflected(operation, arguments);
}

void ProxyEntryScrollPaneModel::attachScrollPane(Ref<EntryScrollPane> scrollPane)
{
    call("attachScrollPane", {scrollPane});
}

int ProxyEntryScrollPaneModel::getEntryCount() { return call("getEntryCount").toInt(); }

Ref<Dimension> ProxyEntryScrollPaneModel::getEntrySize(int index)
{
    return call("getEntrySize", {index}).to<Ref<Dimension>>();
}

Ref<RaraClip> ProxyEntryScrollPaneModel::getEntryRaraClip(int index)
{
    return call("getEntryRaraClip", {index}).to<Ref<RaraClip>>();
}

void ProxyEntryScrollPaneModel::onEntryRemovedFromView(int index, Ref<RaraClip> clip)
{
    call("onEntryRemovedFromView", {index, clip});
}

void ProxyEntryScrollPaneModel::beforeEntryAddedToView(int index, Ref<RaraClip> clip)
{
    call("beforeEntryAddedToView", {index, clip});
}
