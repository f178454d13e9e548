/*
 * Announces a feature, loads the package of its button, places the button and, if asked, opens the
 * feature's popup. The task's activate() calls grant(), which creates the entry and starts its
 * loading; the entry reports back through its activated signal, and onActivated() then shows the
 * popup or completes. A failed load takes the same way back, so the task completes then too. The
 * task and the entry share one data object.
 */
#include "ui/minigame/rewards/FeatureBarMiniGameTask.h"

#include "GameClock.h"
#include "GameSignals.h"
#include "com/kelvark/CoreUtils.h"
#include "common/gui/CountdownTimer.h"
#include "common/gui/LongTouchHelper.h"
#include "common/gui/SmartButton.h"
#include "common/tasks/TaskRace.h"
#include "common/tasks/TaskSequence.h"
#include "common/utils/ColorKeys.h"
#include "data/dynamiccontent/DynamicAsset.h"
#include "data/featurebar/FeatureBar.h"
#include "data/minigame/RewardMiniGameData.h"
#include "gameBase/popups/DynamicAssetPopup.h"
#include "gameBase/popups/WaitingPopup.h"
#include "gpu/RaraPakAvailabilityTask.h"
#include "platform/log/Log.h"
#include "pm/shop/ShopPm.h"
#include "starpak/RaraPakLibrary.h"
#include "starpak/definition/RaraPak.h"
#include "starpak/ui/RaraClip.h"
#include "starpak/utils/NativeStageMessage.h"
#include "ui/application/ApplicationPm.h"
#include "ui/featurebar/FeatureBarEntry2.h"
#include "ui/featurebar/FeatureBarViewManager.h"

static constinit Log logger(FeatureBarMiniGameTask::record);

// The entry asks this to decide whether to load the popup's package, and the task to decide
// whether to show the popup. Keeping the condition in one place makes the two agree.
static bool opensPopup(const FeatureBarMiniGameData& data)
{
    return data.openPopupOnActivation && data.dynamicAsset && isNotBlank(data.dynamicAsset->url);
}

void FeatureBarMiniGameTask::setMiniGameData(Ref<MiniGameData> data) { _data = as<FeatureBarMiniGameData>(data); }
Ref<MiniGameData> FeatureBarMiniGameTask::gameData() { return _data; }
void FeatureBarMiniGameTask::initImpl() { _mainView = createMiniGameView("com.orvanta.miniGame.FeatureBarMiniGame"); }

void FeatureBarMiniGameTask::startGameImpl()
{
    auto steps = createSteps();
    steps->appendClipPlay(_mainView, "#Introduction");
    steps->appendTask(clickOn("claimButton"));
    steps->appendClipPlay(_mainView, "#Outroduction");
    steps->appendMethod({this, &FeatureBarMiniGameTask::activate});
    steps->execute();
}

void FeatureBarMiniGameTask::grantImpl()
{
    // The entry doesn't exist until the grant has run, so activate() must call grant() before it
    // touches _entry.
    _entry = make<FeatureBarMiniGameEntry>(_data);
    if (_data->productOffers)
        ShopPm::instance->addProductOffers(_data->productOffers);
    _entry->activate();
}

void FeatureBarMiniGameTask::activate()
{
    grant();
    // Loading can end inside grant(): a blank package URL fails at once, and the signal is
    // dispatched before there is a listener. Waiting for it then would leave the task open
    // forever, so onActivated() is called directly.
    if (_entry->isLoading())
        _entry->activated->addOnce(this, &FeatureBarMiniGameTask::onActivated);
    else
        onActivated();
}

void FeatureBarMiniGameTask::onActivated()
{
    // If the button could not be loaded, no popup is opened for it either, and the task just
    // completes.
    if (!opensPopup(*_data) || !_entry->isPlaced())
        return dispatchComplete();
    auto popup = make<DynamicAssetPopup>(_data->dynamicAsset);
    popup->getCompleteSignal()->addOnce(this, &FeatureBarMiniGameTask::dispatchComplete);
    popup->show();
}

// ---- The entry ----

void FeatureBarMiniGameEntry::activate()
{
    // Set before the first possible failure, because endLoading() resets it on every way out.
    _isLoading = true;
    if (isBlank(_data->featureBarEntryPakUrl))
        return onLoadError("it has no package");
    auto loading = make<TaskRace>();
    loading->appendTask(make<RaraPakAvailabilityTask>(_data->featureBarEntryPakUrl, AvailabilityLevel::GPU));
    if (opensPopup(*_data)) {
        loading->appendTask(make<RaraPakAvailabilityTask>(_data->dynamicAsset->url, AvailabilityLevel::GPU));
        // The player only has to wait if a popup is about to open. Otherwise the button loads
        // without covering the screen.
        _waitingPopup = make<WaitingPopup>();
        _waitingPopup->show();
    }
    loading->getCompleteSignal()->addOnce(this, &FeatureBarMiniGameEntry::onLoaded);
    loading->getErrorSignal()->addOnce(this, &FeatureBarMiniGameEntry::onLoadError);
    loading->execute();
}

void FeatureBarMiniGameEntry::onLoaded()
{
    // The button has to be in place before endLoading() dispatches the signal, since onActivated()
    // checks isPlaced().
    turn([this] { place(); });
    endLoading();
}

// The failure goes to the log and not to the task, which learns of it from isPlaced() being false.
void FeatureBarMiniGameEntry::onLoadError(Text failure)
{
    logger.error("The entry of a feature bar could not be loaded: {0}", failure);
    endLoading();
}

void FeatureBarMiniGameEntry::endLoading()
{
    _isLoading = false;
    // Empties the field before the popup is closed, so a repeated call can't close it twice. The
    // loading flag is already false when the listeners run.
    if (auto waiting = std::exchange(_waitingPopup, nullptr))
        waiting->popupCloseRequest();
    activated->dispatch();
}

void FeatureBarMiniGameEntry::place()
{
    _clip = RaraPakLibrary::getLibrary(_data->featureBarEntryPakUrl)->createRaraClipInstance("FeatureBarEntry");
    // The duration counts from the placing of the button: placed at 1,000,000 with 60,000 to go,
    // it expires at 1,060,000. Zero or less means no timer, and the asset's expiration date stays
    // as it was.
    if (_data->durationMillis > 0) {
        double expiry = GameClock::instance->nowTime() + _data->durationMillis;
        // The popup is made from this same asset, so it gets the same expiry as the button.
        if (_data->dynamicAsset)
            _data->dynamicAsset->expirationDate = expiry;
        if (auto label = _clip->fishSmartTextField("expiryTimerTextField"))
            CountdownTimer::install(label, expiry, {_clip, &RaraClip::removeAll});
    }
    if (auto button = _clip->fishSmartButton("openPopupButton")) {
        button->clicked()->add(this, &FeatureBarMiniGameEntry::openPopup);
        // For developers and test players, a long touch removes the button again.
        if (ApplicationPm::isDevModeOrTestPlayer()) {
            button->longTouchHelper()->timeout = 1000;
            button->longTouchHelper()->longTouched()->addOnce(this, &FeatureBarMiniGameEntry::uninstall);
        }
    }
    // The same id marks the clip and the entry and is the key for replacing, so a later button
    // finds and replaces this one.
    _clip->putClientProperty("FeatureBarEntry.ViewId", VIEW_ID);
    FeatureBarViewManager::instance()->addOrReplaceEntry(
        make<FeatureBarEntry2>(_data->location, ApplicationGameViewContext::Both, 1, _clip, VIEW_ID), VIEW_ID);
}

void FeatureBarMiniGameEntry::openPopup()
{
    // A button without an asset stays on the bar, but a click on it does nothing.
    if (_data->dynamicAsset)
        make<DynamicAssetPopup>(_data->dynamicAsset)->show();
}

void FeatureBarMiniGameEntry::uninstall()
{
    NativeStageMessage::showNotification("Uninstalled feature bar by long-touch", ColorKeys::blue, 1000);
    _clip->removeFromParent();
    // Also asks for the package to be deleted from the cache, so that it isn't simply reused from
    // there next time.
    GameSignals::instance->deletePakFromCacheRequest->dispatch(_data->featureBarEntryPakUrl);
}
