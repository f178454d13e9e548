/*
 * Supplies defaults that do nothing or return null. They suit a count of 0, for which the list
 * requests no size or clip; a subclass that reports entries must override both.
 */
#include "common/gui/scrollpane/entry/AbstractEntryScrollPaneModel.h"

#include "common/geom/Dimension.h"
#include "common/gui/scrollpane/entry/EntryScrollPane.h"
#include "starpak/ui/RaraClip.h"

void AbstractEntryScrollPaneModel::attachScrollPane(Ref<EntryScrollPane>) {}
Ref<Dimension> AbstractEntryScrollPaneModel::getEntrySize(int) { return nullptr; }
Ref<RaraClip> AbstractEntryScrollPaneModel::getEntryRaraClip(int) { return nullptr; }
void AbstractEntryScrollPaneModel::onEntryRemovedFromView(int, Ref<RaraClip>) {}
void AbstractEntryScrollPaneModel::beforeEntryAddedToView(int, Ref<RaraClip>) {}
