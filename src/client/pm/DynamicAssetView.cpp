/*
 * Loads the package of a dynamic asset under a private name and puts a clip from it into the
 * placeholder's "holder". The constructor picks one of three ways: without an asset it shows the
 * unknown state, a clip with "onStageView" is decorated directly, and otherwise load() starts a
 * task that ends in onLoadCompleted() or onLoadError(). _hasLeft and _loadTask decide who releases
 * the package: onRemovedFromStage() if loading has ended, otherwise the handler that ends the
 * load.
 */
#include "pm/DynamicAssetView.h"

#include "common/gui/GuiUtils.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/TimeoutHelper.h"
#include "data/dynamiccontent/AssetDecoration.h"
#include "data/dynamiccontent/DynamicAsset.h"
#include "gpu/RaraPakAvailabilityTask.h"
#include "platform/log/Log.h"
#include "pm/DynamicAssetsPm.h"
#include "starpak/RaraPakLibrary.h"
#include "starpak/ui/RaraClip.h"

static constinit Log logger(DynamicAssetView::record);

DynamicAssetView::DynamicAssetView(Ref<RaraClip> clip, Ref<DynamicAsset> dynamicAsset, Text linkageName)
    : _clip(std::move(clip)), _dynamicAsset(std::move(dynamicAsset)), _linkageName(std::move(linkageName))
{
    GuiUtils::putViewManager(_clip, Ref(this));
    // A hook that returns true takes over here, before the asset is looked up and before the
    // listeners are added.
    if (notifyAspect<"DynamicAssetView.ctor">(this))
        return;
    if (!_dynamicAsset)
        _dynamicAsset =
            DynamicAssetsPm::instance->getDynamicAssetByProgramName(_clip->getClientProperty("programName").to<Text>());

    if (!_dynamicAsset)
        showUnknown();
    else if (_clip->getClientProperty("onStageView", false).toBoolean())
        decorateAssetView(_dynamicAsset, _clip);
    else {
        _clip->addEventListener("removedFromStage", {this, &DynamicAssetView::onRemovedFromStage});
        _clip->addEventListener("addedToStage", {this, &DynamicAssetView::onAddedToStage});
        load();
    }
}

void DynamicAssetView::showUnknown()
{
    _clip->gotoAndStopIfExists("#UnknownDynamicAsset");
    if (_clip->getClientProperty("hideOnUnknownDynamicAsset", true).toBoolean())
        _clip->setVisible(false);
}

void DynamicAssetView::load()
{
    // The number keeps the names apart when two placeholders show the same url, for example
    // "DynamicAssetView_0" and "DynamicAssetView_1", so releasing one package leaves the other
    // registered. Each reload takes a new number too.
    _privatePakName =
        RaraPakAvailabilityTask::createPrivatePakName(_dynamicAsset->url, Text("DynamicAssetView_") + _runningNumber++);
    _clip->gotoAndPlayIfExists("#Loading");
    _loadTask = make<RaraPakAvailabilityTask>(_privatePakName, AvailabilityLevel::GPU);
    // Both signals are connected before execute(), so that a task that ends at once is still
    // noticed.
    _loadTask->getCompleteSignal()->addOnce(this, &DynamicAssetView::onLoadCompleted);
    _loadTask->getErrorSignal()->addOnce(this, &DynamicAssetView::onLoadError);
    if (!notifyAspect<"DynamicAssetView.ctor.after">(this))
        _loadTask->execute();
}

void DynamicAssetView::onLoadCompleted()
{
    // This comes before the early return, because a task that is still set means "loading":
    // onRemovedFromStage() wouldn't release the package, and comeBack() wouldn't load it again.
    _loadTask = nullptr;
    if (_hasLeft)
        return RaraPakLibrary::unregisterLibrary(_privatePakName);
    if (notifyAspect<"DynamicAssetView.onLoadCompleted">(this))
        return;
    Text linkage = _clip->getClientProperty("viewLinkage", _linkageName).to<Text>();
    auto pak = RaraPakLibrary::getLibrary(_privatePakName);
    if (!pak->containsLinkageItem(linkage))
        return onLoadError("its package has no clip " + linkage);
    auto symbol = pak->createRaraClipInstance(linkage);
    decorateAssetView(_dynamicAsset, symbol);
    // The clip goes to "#Show" before "holder" is looked up, and plays on only when the holder is
    // filled.
    _clip->gotoAndStopIfExists("#Show");
    GuiUtils::removeAllAndSet(_clip->fishRaraClip("holder"), symbol);
    _clip->gotoAndPlayIfExists("#Show");
    notifyAspect<"DynamicAssetView.onLoadCompleted.after">(this);
}

// Replaces the loading animation, which would otherwise never end.
void DynamicAssetView::onLoadError(Text failure)
{
    _loadTask = nullptr;
    if (_hasLeft)
        return RaraPakLibrary::unregisterLibrary(_privatePakName);
    // After a failure the placeholder doesn't try again when it comes back. The listener for the
    // removal stays, so a package that was loaded but lacks the clip is still released then.
    _clip->removeEventListener("addedToStage", {this, &DynamicAssetView::onAddedToStage});
    logger.error("The content '{0}' can't be shown: {1}", _dynamicAsset->name, failure);
    showUnknown();
}

void DynamicAssetView::onRemovedFromStage()
{
    _hasLeft = true;
    // If the package is still loading, it is removed after it was loaded.
    if (!_loadTask)
        RaraPakLibrary::unregisterLibrary(_privatePakName);
}

// A page can be removed and added again, for example when the player changes between tabs.
void DynamicAssetView::onAddedToStage()
{
    // This is delayed because the stage is still notifying the clip's children.
    if (_hasLeft)
        TimeoutHelper::invokeLater({this, &DynamicAssetView::comeBack}, 0);
}

void DynamicAssetView::comeBack()
{
    // The order of these tests matters. If the clip has left again, _hasLeft stays true for the
    // next return. If two calls were queued, the first resets _hasLeft and the second stops. If
    // the old load is still running, resetting _hasLeft lets its handler show the result, and no
    // second load starts.
    if (!_clip->stage() || !std::exchange(_hasLeft, false) || _loadTask)
        return;
    GuiUtils::removeAll(_clip->fishRaraClip("holder"));
    load();
}
