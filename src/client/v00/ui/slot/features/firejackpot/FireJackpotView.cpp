/*
 * Builds and manages the display of one fire jackpot in a slot room, in two phases. The first
 * creates a view for each reward and, if the package loads lazily, may put a loading animation
 * into the feature bar. The second runs once the package is there: it creates the clip, hands each
 * reward view its part, places the whole and adds the title, small slot machines, buttons and
 * timer. A flag ensures that the second phase succeeds at most once and not after destruction.
 * Most methods can be replaced by scripts through named hooks.
 */
#include "v00/ui/slot/features/firejackpot/FireJackpotView.h"

#include "com/kelvark/CoreUtils.h"
#include "common/gui/CountdownTimer.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/SmartButton.h"
#include "common/gui/dev/DebugMessagePopup.h"
#include "common/sound/SoundDefinition.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/DestroyUtils.h"
#include "common/utils/ListSearch.h"
#include "common/utils/timeout/InvokeLaterInRoom.h"
#include "data/featurebar/FeatureBar.h"
#include "data/firejackpot/FireJackpotLobbyData.h"
#include "gameBase/popups/DynamicAssetPopup.h"
#include "platform/log/Log.h"
#include "starpak/RaraPakLibrary.h"
#include "starpak/definition/RaraPak.h"
#include "starpak/externalCommands/ResponsiveByCommand.h"
#include "starpak/ui/RaraClip.h"
#include "ui/application/layout2/ComponentLayoutConfiguration.h"
#include "ui/featurebar/FeatureBarEntry2.h"
#include "ui/featurebar/FeatureSign.h"
#include "ui/fireJackpot/ApplicationFireJackpotPm.h"
#include "ui/fireJackpot/FireJackpot.h"
#include "v00/ui/application/RoomLayoutManager.h"
#include "v00/ui/slot/ISlotMainStage.h"
#include "v00/ui/slot/SlotRoomManager.h"
#include "v00/ui/slot/features/firejackpot/FireJackpotConfiguration.h"
#include "v00/ui/slot/features/firejackpot/FireJackpotRewardView.h"
#include "v00/ui/slot/features/firejackpot/FireJackpotRewardWinTask.h"
#include "v00/ui/slot/features/firejackpot/FireJackpotRoomLoginPopup.h"
#include "v00/ui/slot/features/firejackpot/dollarBall/DollarBallSlotMachine.h"
#include "v00/ui/slot/tournaments/ContestHelper.h"

static constinit Log logger(FireJackpotView::record);

// ---- The title ----

FireJackpotTitleView::FireJackpotTitleView(Ref<RaraClip> view) : _view(view)
{
    GuiUtils::putViewManager(view, Ref(this));
}

// Without the title clip, no timer is started and the title stays as it was.
void FireJackpotTitleView::init()
{
    _title = _view->fishRaraClip("indicationTitle");
    if (!_title)
        return;
    enabled = true;
    // Without a minimum interval, the animation would restart endlessly.
    _idleIntervalMs =
        std::max(toInt32(_title->getClientProperty("timeBetweenIdleAnimationStarts", 5).toNumber() * 1000), 1);
    moveToFront();
    scheduleIdle();
}

void FireJackpotTitleView::moveToFront() { GuiUtils::moveToFront(_title); }

// Replaces any pending timeout, so at most one is waiting. The default setting of 5 seconds gives
// a delay of 5000 ms, while a setting of 0 or less gives 1 ms.
void FireJackpotTitleView::scheduleIdle()
{
    clearTimeoutInRoom(_timeout);
    _timeout = invokeLaterInRoom({this, &FireJackpotTitleView::playIdle}, _idleIntervalMs);
}

void FireJackpotTitleView::playIdle()
{
    // Scheduled before the check, so the timer keeps running while the title is disabled or a
    // contest is active. The animation then resumes at the next interval without being restarted
    // from outside.
    scheduleIdle();
    if (!enabled || ContestHelper::isContestActive())
        return;
    moveToFront();
    _title->gotoAndPlayIfExists("#PlayIdle");
}

// playIdle() schedules its own successor, so clearing the pending timeout ends the whole chain.
void FireJackpotTitleView::destroy() { _timeout = clearTimeoutInRoom(_timeout); }

// ---- The view, before its package is loaded ----

FireJackpotView::FireJackpotView(Ref<FireJackpot> fireJackpot) : _fireJackpot(fireJackpot) {}

// Returns false if there is nothing to show: no jackpot or no package for the room. Otherwise the
// result is true, unless a script decides differently.
bool FireJackpotView::init()
{
    if (auto replaced = notifyAspect<"FireJackpotView.init", bool>(this))
        return *replaced;
    if (!_fireJackpot)
        return false;
    logger.debug("FireJackpot (Fire Jackpot) start init. Id: {0}", _fireJackpot->id);
    if (isBlank(_fireJackpot->roomPakUrl))
        return false;
    // Has to come before the package is used, because initRewardIndications() only hands clips to
    // reward views that already exist.
    initRewardIndications_firstPhase();
    // A package that is not lazy is used at once. For a lazy one, the player sees a loading
    // animation, but only if the jackpot belongs in the feature bar.
    if (!_fireJackpot->roomPakLazyLoading)
        initOnPakLoaded();
    else if (_fireJackpot->roomFeatureBarLocation)
        putIntoFeatureBar(FeatureIndicatorLoadingHelper::createLoadingAnimationClip());
    return notifyAspect<"FireJackpotViewManager.afterInit", bool>(this).value_or(true);
}

void FireJackpotView::initRewardIndications_firstPhase()
{
    if (notifyAspect<"FireJackpotView.initRewardIndications_firstPhase">(this))
        return;
    for (auto& reward : presentIn(_fireJackpot->rewards)) {
        // Rewards without a win get no view, and neither do types for which create() returns null.
        // Both are missing from _rewardViews.
        auto rewardView = as<NoWinFireJackpotReward>(reward) ? nullptr : FireJackpotRewardView::create(reward, this);
        if (!rewardView)
            continue;
        rewardView->initFirstPhase();
        rewardView->onAnimationCompleteSignal()->add(this, &FireJackpotView::onAnimationComplete);
        _rewardViews->push(rewardView);
    }
}

// Called with the loading animation first and with the real view later. The old entry is destroyed
// before the new one is made, so the jackpot never has two.
void FireJackpotView::putIntoFeatureBar(Ref<RaraClip> clip)
{
    DestroyUtils::destroy(_featureBarEntry);
    _featureBarEntry = make<FeatureSign>(make<FeatureBarEntry2>(_fireJackpot->roomFeatureBarLocation,
        ApplicationGameViewContext::Room, _fireJackpot->roomFeatureBarPriority, clip, _fireJackpot->getViewId()));
}

// ---- The view, after its package is loaded ----

void FireJackpotView::initOnPakLoaded()
{
    // The hook is raised on each call, even if the view is already initialized.
    if (notifyAspect<"FireJackpotView.initOnPakLoaded">(this) || _initialized)
        return;
    // If a reward is won, its task loads the package and calls this function again.
    if (!(_pak = RaraPakLibrary::getLibrary(_fireJackpot->roomPakUrl))) {
        logger.warn("The package of a fire jackpot is not loaded: {0}", _fireJackpot->roomPakUrl);
        return stopWaitingForPak();
    }
    // Set only after the package was found, so that a failed attempt can be repeated.
    _initialized = true;
    _view = _pak->createRaraClipInstance("com.orvanta.slot.firejackpot.View");
    // A machine can reserve a place for the jackpot with a holder named after its program name.
    // The view then goes there instead of into the feature bar or the layout.
    auto mainClip = SlotRoomManager::instance->slotMainStage()->mainRaraClip();
    auto holder = mainClip->fishRaraClip("fireJackpotViewHolder_" + _fireJackpot->programName);
    if (holder)
        GuiUtils::removeAllAndSet(holder, _view);
    GuiUtils::putViewManager(_view, Ref(this));
    // The settings and sounds are created before the reward views receive their clips.
    _configuration = make<FireJackpotConfiguration>(_view->getClientProperty("json_properties").as<MapBase>());
    _sounds = make<FireJackpotSounds>();
    _sounds->init(_view->pak());
    initRewardIndications();
    validateWinPopupPaksUrl();

    // A hidden jackpot still has its clip, sounds and reward views. It is just not placed and gets
    // no title, small slot machines, login button or timer.
    bool isHidden = _configuration->shouldHideJackpotView();
    // Removes the loading animation, which would otherwise never end.
    if (holder || isHidden)
        _featureBarEntry = DestroyUtils::destroy(_featureBarEntry);
    if (!isHidden) {
        if (!holder)
            place();
        initParts();
    }
    initOpenDynamicAssetPopupButton();
    notifyAspect<"FireJackpotView.initOnPakLoaded.after">(this);
}

// Once the view is initialized, the feature bar entry may contain the view itself, so it is
// removed only before that.
void FireJackpotView::stopWaitingForPak()
{
    if (!_initialized)
        _featureBarEntry = DestroyUtils::destroy(_featureBarEntry);
}

void FireJackpotView::initRewardIndications()
{
    if (notifyAspect<"FireJackpotView.initRewardIndications">(this))
        return;
    // Clips are matched by name: a reward with the program name "mini" needs a clip
    // "indication_mini". A reward view without a clip is not initialized any further.
    for (auto rewardView : _rewardViews)
        if (auto clip = _view->fishRaraClip("indication_" + rewardView->reward()->programName))
            rewardView->initViewOnPakLoaded(clip);
}

// Warns developers about art that lacks a win popup. A popup contained in the package serves all
// rewards, and the art can also declare that it has none.
void FireJackpotView::validateWinPopupPaksUrl()
{
    if (notifyAspect<"FireJackpotView.validateWinPopupPaksUrl">(this))
        return;
    if (_view->getClientProperty("hasNoWinPopup", false).toBoolean()
        || _pak->containsLinkageItem(FireJackpot::WIN_POPUP_FQDN))
        return;
    // Only progressive rewards are checked, because only their win sequence contains the win
    // popup.
    for (auto& reward : presentIn(_fireJackpot->rewards))
        if (as<ProgressiveFireJackpotReward>(reward) && !hasAnyWinPopup(reward))
            DebugMessagePopup::showSmallPopup(
                "Reward '" + reward->programName + "' has no Win Popup Pak Url and there is no default one");
}

bool FireJackpotView::hasAnyWinPopup(Ref<FireJackpotReward> reward)
{
    if (auto replaced = notifyAspect<"FireJackpotView.hasAnyWinPopup", bool>(this, reward))
        return *replaced;
    return !isBlank(reward->winPopupPakUrl) || !isBlank(_fireJackpot->winPopupPakUrl);
}

// Chooses the place for a view that has no holder. The feature bar takes precedence over the
// room's layout, and with neither of them the view is not attached here.
void FireJackpotView::place()
{
    if (_fireJackpot->roomFeatureBarLocation)
        return putIntoFeatureBar(_view);
    _layoutConfiguration =
        ComponentLayoutConfiguration::fromJson(_view->getClientProperty("json_layoutConfiguration").as<MapBase>(),
            SlotRoomManager::instance->roomUniqueName());
    if (!_layoutConfiguration)
        return;
    // "indicationBounds" takes precedence over "bounds", so the art can have the layout measure a
    // different area.
    _bounds = _view->getChildByName("indicationBounds");
    if (!_bounds)
        _bounds = _view->getChildByName("bounds");
    // Layout is impossible without this object, because viewBounds() measures it.
    if (!_bounds)
        throw Error(Text("Fire Jackpot ") + _fireJackpot->id + " > Missing 'bounds' in view");
    // The object only marks an area to measure and is not meant to be seen.
    _bounds->setVisible(false);
    RoomLayoutManager::instance->addLayoutComponent(this);
}

// Leaves space for the feature buttons on both sides.
void FireJackpotView::prepareLayoutComponent() { _layoutConfiguration->keepWithin(0.84, viewBounds().width); }

void FireJackpotView::initParts()
{
    _titleView = make<FireJackpotTitleView>(_view);
    _titleView->init();
    // Whether a contest is active is checked once, at this point.
    setVisibility(!(ContestHelper::isContestActive() && _configuration->shouldHideJackpotDuringContest()));
    initDollarBallViews();
    initLoginPopupButton();
    initTimer();
}

void FireJackpotView::initDollarBallViews()
{
    if (notifyAspect<"FireJackpotView.initDollarBallViews">(this))
        return;
    // At most 100 machines are created, however many clips the art contains.
    for (auto clip : _view->fishClipsByIndex("dollarBall_")->slice(0, 100))
        _dollarBallViews->push(make<DollarBallSlotMachine>(this, clip));
}

void FireJackpotView::initLoginPopupButton()
{
    if (notifyAspect<"FireJackpotView.initLoginPopupButton">(this))
        return;
    if ((_loginPopupButton = _view->fishSmartButton("loginPopupButton")))
        _loginPopupButton->clicked()->add(this, &FireJackpotView::onLoginPopupButtonClicked);
}

void FireJackpotView::onLoginPopupButtonClicked()
{
    if (notifyAspect<"FireJackpotView.onLoginPopupButtonClicked">(this))
        return;
    // A new popup is created for each click. If the jackpot has no package for it, the click has
    // no effect.
    if (auto popup = make<FireJackpotRoomLoginPopup>(_fireJackpot); popup->wantsToStart())
        popup->execute();
}

void FireJackpotView::initTimer()
{
    if (notifyAspect<"FireJackpotView.initTimer">(this))
        return;
    // The holder's name differs from the one in the login popup: here it is "endInHolder", there
    // "endsInHolder".
    _countdown = FireJackpotRoomLoginPopup::createCountdown(_view->fishRaraClip("endInHolder"), _fireJackpot);
    if (!_countdown)
        return;
    _countdown->completeSignal()->addOnce(this, &FireJackpotView::onTimerReached);
    _countdown->start();
}

// At the jackpot's end, hides the whole view but does not destroy it, so the reward views can
// still be found.
void FireJackpotView::onTimerReached()
{
    if (notifyAspect<"FireJackpotView.onTimerReached">(this))
        return;
    GuiUtils::hideObject(_view->fishRaraClip("endInHolder"));
    _countdown->stop();
    setVisibility(false);
}

void FireJackpotView::initOpenDynamicAssetPopupButton()
{
    if (notifyAspect<"FireJackpotView.initOpenDynamicAssetPopupButton">(this))
        return;
    if (auto button = _dynamicAssetButton = _view->fishSmartButton("openDynamicAssetPopupButton")) {
        if (button->raraClip()->getClientProperty("is_responsive_by_main", true).toBoolean())
            ResponsiveByCommand::listenToResponsiveMain(button->raraClip());
        auto lobbyData = ApplicationFireJackpotPm::instance->getJackpotById(_fireJackpot->id);
        auto asset = lobbyData ? lobbyData->dynamicAsset : nullptr;
        // The button is shown only if the lobby's data for this jackpot has an asset to open.
        button->setVisible(bool(asset));
        if (asset)
            button->clicked()->add(this, [asset] { make<DynamicAssetPopup>(asset)->show(); });
    }
    notifyAspect<"FireJackpotView.initOpenDynamicAssetPopupButton.after">(this);
}

// A reward's animation may bring its clip to the front, so the title is put back on top
// afterwards. A hidden jackpot has no title.
void FireJackpotView::onAnimationComplete()
{
    if (!notifyAspect<"FireJackpotView.onAnimationComplete">(this) && _titleView)
        _titleView->moveToFront();
}

// Before the clip exists, a call has no effect and is not remembered.
void FireJackpotView::setVisibility(bool visible)
{
    if (!notifyAspect<"FireJackpotView.setVisibility">(this, visible) && _view)
        _view->setVisible(visible);
}

Ref<FireJackpotRewardView> FireJackpotView::findRewardViewByProgramName(Text programName)
{
    if (auto replaced =
            notifyAspect<"FireJackpotView.findRewardViewByProgramName", Ref<FireJackpotRewardView>>(this, programName))
        return *replaced;
    return firstIn(_rewardViews, [&](auto& view) { return view.reward()->programName == programName; });
}

Ref<IDollarBallView> FireJackpotView::findDollarBallView(Text programName)
{
    if (auto replaced = notifyAspect<"FireJackpotView.findDollarBallView", Ref<IDollarBallView>>(this, programName))
        return *replaced;
    return firstIn(_dollarBallViews, [&](auto& machine) { return machine.isRewardSupportedInView(programName); });
}

Ref<DisplayObject> FireJackpotView::view() { return _view; }

// The measured object is set only when place() uses the room's layout, not for a holder or the
// feature bar.
Rectangle FireJackpotView::viewBounds()
{
    if (auto replaced = notifyAspect<"FireJackpotView.viewBounds", Rectangle>(this))
        return *replaced;
    return GuiUtils::bounds(_bounds);
}

Ref<IOrvixLayoutConfiguration> FireJackpotView::layoutConfiguration()
{
    return notifyAspect<"FireJackpotView.layoutConfiguration", Ref<IOrvixLayoutConfiguration>>(this).value_or(
        _layoutConfiguration);
}

void FireJackpotView::destroy()
{
    if (notifyAspect<"FireJackpotView.destroy">(this))
        return;
    // Makes a later initOnPakLoaded() return early, so a package that arrives after this point
    // does not rebuild the view.
    _initialized = true;
    _featureBarEntry = DestroyUtils::destroy(_featureBarEntry);
    _countdown = DestroyUtils::destroy(_countdown);
    _titleView = DestroyUtils::destroy(_titleView);
    _loginPopupButton = DestroyUtils::destroy(_loginPopupButton);
    _dynamicAssetButton = DestroyUtils::destroy(_dynamicAssetButton);
    _sounds = DestroyUtils::destroy(_sounds);
    DestroyUtils::destroyAll(_dollarBallViews);
    // The lists are emptied as well, so that later lookups by program name do not return destroyed
    // objects.
    _dollarBallViews->clear();
    DestroyUtils::destroyAll(_rewardViews);
    _rewardViews->clear();
    GuiUtils::removeFromParent(std::exchange(_view, nullptr));
    // The package is unregistered last, after everything created from it has been destroyed or
    // removed. If it was never loaded, there is nothing to unregister.
    if (auto pak = std::exchange(_pak, nullptr))
        RaraPakLibrary::unregisterLibrary(pak->name());
}
