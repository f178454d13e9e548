/*
 * Owns the feature bars of the current screen and passes calls on to them. processView() creates a
 * bar for each location that has a clip in the parent view and fills it with the entries from the
 * login response; features then add, replace or remove entries by view id. Nearly every public
 * operation first asks an aspect, which can take it over or supply the result. The shared instance
 * is created on demand and dropped on restart or by destroy().
 */
#include "ui/featurebar/FeatureBarViewManager.h"

#include "ApplicationRestartHelper.h"
#include "common/geom/Insets.h"
#include "common/gui/StageHelper.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/DestroyUtils.h"
#include "common/utils/ListSearch.h"
#include "data/app/ApplicationLoginResponse.h"
#include "data/dynamiccontent/DynamicAssetKinds.h"
#include "data/featurebar/FeatureBar.h"
#include "starpak/ui/RaraClip.h"
#include "ui/featurebar/FeatureBarView.h"

Ref<FeatureBarViewManager> FeatureBarViewManager::instance()
{
    if (!_instance) {
        _instance = make<FeatureBarViewManager>();
        // Registered once for each instance created, so the next use after a restart starts with
        // no bars.
        ApplicationRestartHelper::onNextRestart(+[] { _instance = nullptr; });
    }
    return _instance;
}

static void addServersEntries(FeatureBarView& bar)
{
    // The login response has to be there before processView() runs, or the bar starts without the
    // server's entries.
    auto login = ApplicationLoginResponse::response;
    if (!login || !login->featureBars)
        return;
    for (auto sent : presentIn(login->featureBars))
        if (sent->featureBarLocation == bar.location())
            for (auto entry : presentIn(sent->entries))
                if (entry->isApplicable())
                    bar.addEntry(entry);
    // Called once after all entries are added, because addEntry() doesn't load anything.
    bar.reloadEntries();
}

void FeatureBarViewManager::processView(Ref<RaraClip> parentView)
{
    if (notifyAspect<"FeatureBarViewManager.processView">(this, parentView))
        return;
    for (auto location : FeatureBarLocation::values())
        if (auto clip = parentView->fishRaraClip("featureBar_" + location->name())) {
            // Bars are added to those of earlier calls, which stay until destroy().
            _bars->push(make<FeatureBarView>(location, clip));
            addServersEntries(*_bars->last());
        }
}

void FeatureBarViewManager::destroy()
{
    if (notifyAspect<"FeatureBarViewManager.destroy">(this))
        return;
    // The member gets a new list before the old bars are destroyed, so code that runs meanwhile
    // finds no half-destroyed bars.
    DestroyUtils::destroyAll(std::exchange(_bars, make<List<Ref<FeatureBarView>>>()));
    // Comes last because it can release the last reference to this object. An instance that has
    // already been replaced leaves its successor alone.
    if (_instance == this)
        _instance = nullptr;
}

void FeatureBarViewManager::addOrReplaceEntry(Ref<IFeatureBarEntry> entry, Text viewId)
{
    if (notifyAspect<"FeatureBarViewManager.addOrReplaceEntry">(this, entry, viewId))
        return;
    // A replacement stays in the bar and position of the old entry, even if its own location or
    // priority differs. A new entry goes to the bar of its location, and is dropped if the screen
    // has no such bar.
    if (auto entryView = findEntryViewByViewId(viewId)) {
        entryView->replaceEntry(entry);
    } else if (auto bar = getFeatureBar(entry->featureBarLocation())) {
        bar->addEntry(entry);
        bar->reloadEntries();
    }
}

void FeatureBarViewManager::removeEntryByViewId(Text viewId)
{
    // The aspect comes before the null check, so it is also notified of calls without an id.
    if (notifyAspect<"FeatureBarViewManager.removeEntryByViewId">(this, viewId) || viewId.isNull())
        return;
    for (auto bar : _bars)
        bar->removeEntryByViewId(viewId);
}

Ref<FeatureBarEntryView> FeatureBarViewManager::findEntryViewByViewId(Text viewId)
{
    if (auto replaced =
            notifyAspect<"FeatureBarViewManager.findEntryViewByViewId", Ref<FeatureBarEntryView>>(this, viewId))
        return *replaced;
    if (viewId.isNull())
        return nullptr;
    for (auto bar : _bars)
        for (auto entryView : bar->entryViews())
            if (entryView->view() && entryView->entry()->viewId() == viewId)
                return entryView;
    return nullptr;
}

Ref<FeatureBarView> FeatureBarViewManager::getFeatureBar(Ref<FeatureBarLocation> location)
{
    if (auto replaced = notifyAspect<"FeatureBarViewManager.getFeatureBar", Ref<FeatureBarView>>(this, location))
        return *replaced;
    return firstIn(_bars, [&](const FeatureBarView& bar) { return bar.location() == location; });
}

Ref<Insets> FeatureBarViewManager::besideBars(Ref<Insets> area) const
{
    // The values are positions on the virtual stage, not margins: `right` is an x coordinate. With
    // a stage 1920 wide, an area from 100 to 1920, and bars 150 wide on the left and 300 on the
    // right, the result runs from 150 to 1620. A bar without visible entries has width 0 and takes
    // no space.
    double left = area->left, right = area->right;
    for (auto bar : _bars) {
        if (bar->location()->name().endsWith("LEFT"))
            left = std::max(left, bar->takenArea().width);
        else
            right = std::min(right, StageHelper::virtualStageWidth() - bar->takenArea().width);
    }
    return make<Insets>(area->top, left, area->bottom, right);
}

void FeatureBarViewManager::adjustSize()
{
    if (notifyAspect<"FeatureBarViewManager.adjustSize">(this))
        return;
    // Only lays out what is loaded, while refresh() also starts loading entries for the current
    // screen.
    for (auto bar : _bars)
        bar->adjustSize();
}

void FeatureBarViewManager::refresh()
{
    if (notifyAspect<"FeatureBarViewManager.refresh">(this))
        return;
    for (auto bar : _bars)
        bar->reloadEntries();
}
