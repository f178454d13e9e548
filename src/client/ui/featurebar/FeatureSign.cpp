/*
 * Registers the entry at construction and checks again one turn after its view leaves the stage,
 * adding it only if no view with its id is found.
 */
#include "ui/featurebar/FeatureSign.h"

#include "common/utils/TimeoutHelper.h"
#include "starpak/ui/RaraClip.h"
#include "ui/featurebar/FeatureBarViewManager.h"

FeatureSign::FeatureSign(Ref<FeatureBarEntry2> entry) : _entry(std::move(entry))
{
    addEntryIfMissing();
    // The new feature bars exist in the next turn.
    _entry->view->addEventListener(
        "removedFromStage", {this, [this] { TimeoutHelper::invokeLater({this, &FeatureSign::addEntryIfMissing}, 1); }});
}

void FeatureSign::addEntryIfMissing()
{
    auto bars = FeatureBarViewManager::instance();
    if (!bars->findEntryViewByViewId(_entry->viewId()))
        bars->addOrReplaceEntry(_entry, _entry->viewId());
}

void FeatureSign::destroy()
{
    // Callbacks end first, so that this removal can't schedule the entry to be added again.
    endCallbacks(this);
    FeatureBarViewManager::instance()->removeEntryByViewId(_entry->viewId());
}
