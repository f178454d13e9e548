/*
 * Decides when the sale banner appears in a room, loads its art, shows it for a limited time and
 * hides it again. While no banner is up, a tick listener compares the clocks with randomly drawn
 * waiting times. When one has passed, the listener is switched off, the art is loaded and the view
 * is created. The countdown or the close button then starts the hide animation, and its end takes
 * the view down and switches the ticks on again. Leaving the room cuts this short and draws new
 * times.
 */
#include "ui/topbar/TopBarSaleView.h"

#include "GameClock.h"
#include "GameSignals.h"
#include "common/gui/CountdownTimer.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/SmartButton.h"
#include "common/gui/StageHelper.h"
#include "common/gui/dev/DebugMessagePopup.h"
#include "common/persistent/HostCookieManager.h"
#include "common/tasks/TaskRace.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/ClipUtils.h"
#include "common/utils/DestroyUtils.h"
#include "data/dynamiccontent/DynamicAssetDecorator.h"
#include "data/dynamiccontent/DynamicAssetKinds.h"
#include "data/dynamiccontent/DynamicAssetType.h"
#include "gpu/RaraPakAvailabilityTask.h"
#include "platform/clock/Clock.h"
#include "pm/DynamicAssetsPm.h"
#include "starpak/RaraPakLibrary.h"
#include "ui/GameTimer.h"
#include "ui/rooms/IRoomManager.h"
#include "ui/rooms/SharedRoomManager.h"

// Returns a random time in milliseconds. It is a whole number of seconds from `leastSeconds` up to, but not including,
// `mostSeconds`.
static double drawTime(double leastSeconds, double mostSeconds)
{
    // With bounds of 30 and 60 and a random value of 0.5, this gives (15 + 30) * 1000 = 45000.
    // Equal bounds give that fixed time.
    return (std::trunc(Clock::the().random() * (mostSeconds - leastSeconds)) + leastSeconds) * 1000;
}

static double drawFrequency(const TopBarSaleDynamicAsset& sale)
{
    return drawTime(sale.displayMinFrequencyInSecs, sale.displayMaxFrequencyInSecs);
}

void TopBarSaleView::processTopBar(Ref<RaraClip> topBar)
{
    _holder = topBar->fishRaraClip("applicationAssetHolder");
    if (!_holder) {
        DebugMessagePopup::showSmallPopup("No TopBarSaleHolder in top bar!");
        return;
    }
    // The holder stays hidden until onMediaLoaded, so each early return below leaves an empty
    // place in the bar.
    _holder->setVisible(false);
    _contentHolder = _holder->fishRaraClip("contentHolder");
    if (!_contentHolder) {
        DebugMessagePopup::showSmallPopup("No contentHolder in TopBarHolder in top bar!");
        return;
    }
    _asset = as<TopBarSaleDynamicAsset>(DynamicAssetsPm::instance->getDynamicAsset(DynamicAssetType::TopBarSale));
    if (!_asset)
        return;
    // A sale with no saved time reads as 0.
    _lastDisplayTimeInGame = HostCookieManager::getAppCookie()->read(storeKey(), 0).toNumber();
    StageHelper::onAddedToStage(_holder, {this, &TopBarSaleView::start});
}

void TopBarSaleView::destroy()
{
    endCallbacks(this);
    // Must come before the fields are cleared, as takeDown uses both _holder and _asset.
    takeDown();
    if (auto loading = std::exchange(_mediaTask, nullptr))
        loading->cancel();
    _holder = _contentHolder = nullptr;
    _asset = nullptr;
}

// ---- Timing ----

void TopBarSaleView::start()
{
    if (!_asset)
        return;
    GameSignals::instance->destroyRoom->add(this, &TopBarSaleView::resetForNextRoom);
    resetForNextRoom();
    listenToTick(true);
}

void TopBarSaleView::resetForNextRoom()
{
    hideSale();
    if (auto loading = std::exchange(_mediaTask, nullptr)) {
        // showSale had switched the ticks off for this download, so they are switched on again
        // here. If a banner is up instead, onSaleViewHidden does that after the animation.
        loading->cancel();
        listenToTick(true);
    }
    _lastDisplayTimeInRoom = NaN;
    _firstDisplayMs = drawTime(_asset->firstDisplayMinTimeInSecs, _asset->firstDisplayMaxTimeInSecs);
    _displayIntervalMs = drawFrequency(*_asset);
}

void TopBarSaleView::listenToTick(bool listen)
{
    auto tick = GameTimer::instance()->application();
    Function<void()> listener{this, &TopBarSaleView::onTickWhenHidden};
    listen ? tick->add(listener) : tick->remove(listener);
}

void TopBarSaleView::onTickWhenHidden()
{
    if (notifyAspect<"TopBarSaleView.onTickWhenHidden">(this) || !SharedRoomManager::instance)
        return;
    double leastGap = _asset->minDurationBetweenDisplaysInSecs * 1000.;
    // This gap applies across rooms and restarts, since the time is read from the saved cookie.
    // With a gap of 600 seconds, ticks are ignored until 600000 ms after the last display. A gap
    // of 0 turns the check off.
    if (leastGap > 0 && _lastDisplayTimeInGame + leastGap > GameClock::availableNow())
        return;

    if (std::isnan(_lastDisplayTimeInRoom)) {
        int loaded = SharedRoomManager::instance->loadingCompleteTime();
        // The first wait counts from the end of the room's loading; a time of 0 or less means that
        // there is no such end yet. Loaded at 20000 with a wait of 45000, the banner is due at the
        // first tick from 65000 on.
        if (loaded > 0 && Clock::the().uptime() - loaded >= _firstDisplayMs)
            showSale();
    } else if (Clock::the().uptime() - _lastDisplayTimeInRoom >= _displayIntervalMs) {
        // A new interval is drawn for each repeat, so the banner doesn't return in a fixed rhythm.
        _displayIntervalMs = drawFrequency(*_asset);
        showSale();
    }
}

void TopBarSaleView::updateLastDisplayTimes()
{
    // Called when the banner appears and again when it has gone. The second call makes the waits
    // count from its disappearance; the first makes sure that a display is recorded even if the
    // application ends while the banner is up.
    _lastDisplayTimeInRoom = Clock::the().uptime();
    _lastDisplayTimeInGame = GameClock::availableNow();
    HostCookieManager::getAppCookie()->write(storeKey(), _lastDisplayTimeInGame);
}

// The asset's id is part of the key, so a different sale isn't held back by the time of the
// previous one.
Text TopBarSaleView::storeKey() const { return Text("topBarSale.lastDisplayTime.") + _asset->id; }

// ---- Showing and hiding the banner ----

void TopBarSaleView::showSale()
{
    if (notifyAspect<"TopBarSaleView.showSale">(this))
        return;
    // Further ticks would otherwise start a second download while this one runs or the banner is
    // up.
    listenToTick(false);
    auto loading = RaraPakAvailabilityTask::getTaskRace(_asset->pakNames(), AvailabilityLevel::GPU);
    _mediaTask = loading;
    loading->getCompleteSignal()->addOnce(this, &TopBarSaleView::onMediaLoaded);
    loading->getErrorSignal()->addOnce(this, [this] { _mediaTask = nullptr; });
    loading->execute();
}

void TopBarSaleView::onMediaLoaded()
{
    // Cleared at once, so that resetForNextRoom doesn't take the finished download for a running
    // one and switch the ticks on under a visible banner.
    _mediaTask = nullptr;
    createView();
    _holder->setVisible(true);
    _holder->gotoAndPlayIfExists("#Show");
    DynamicAssetDecorator::fromClip(_view)->purchaseSession()->logPlayerSaw(ApplicationAssetActivityType::UserSaw);
    updateLastDisplayTimes();

    // A duration of 20 seconds puts the end 20000 ms after the present server time. Reaching it
    // calls hideSale, just as the close button does.
    double endsOn = GameClock::availableNow() + _asset->displayDurationInSecs * 1000.;
    _countdown = make<CountdownTimer>(_view->fishSmartTextField("endsInTextField"), endsOn, false);
    _countdown->completeSignal()->addOnce(this, &TopBarSaleView::hideSale);
    _countdown->start();
}

void TopBarSaleView::createView()
{
    _view = _asset->createRaraClip("TopBarSale");
    GuiUtils::putViewManager(_view, Ref(this));
    ClipUtils::addOffsetLocation(_view);
    ClipUtils::setScaleByFrame(_view);
    _closeButton = _view->fishSmartButton("closeButton", {this, &TopBarSaleView::hideSale});
    // The view has to be in the display tree before the panels are moved, because virtualToLocal
    // converts through their parents.
    GuiUtils::removeAllAndSet(_contentHolder, _view);
    // Pins the side panels to the screen's edges, virtual x 0 and the full virtual width, wherever
    // the holder is. Art may lack either panel.
    for (auto [name, edge] : {std::pair{"leftPanel", 0}, {"rightPanel", StageHelper::virtualStageWidth()}})
        if (auto panel = _view->fish(name))
            panel->setX(StageHelper::virtualToLocal(panel->parent(), {double(edge), 0}).x);
}

void TopBarSaleView::hideSale()
{
    // The order of the tests matters. _hiding is set only if there is a view, because takeDown
    // resets it only then; a flag left on would keep the next banner from being hidden. A second
    // call during the animation ends here.
    if (notifyAspect<"TopBarSaleView.hideSale">(this) || !_view || std::exchange(_hiding, true))
        return;
    if (_closeButton)
        _closeButton->clicked()->removeAll();
    if (_countdown)
        _countdown->stop();
    ClipUtils::gotoAndPlay(_holder, "#Hide", {this, &TopBarSaleView::onSaleViewHidden});
}

void TopBarSaleView::onSaleViewHidden()
{
    // _asset is null if the view was destroyed during the animation.
    if (!_asset || notifyAspect<"TopBarSaleView.onSaleViewHidden">(this))
        return;
    takeDown();
    listenToTick(true);
    updateLastDisplayTimes();
}

void TopBarSaleView::takeDown()
{
    if (!_view)
        return;
    _hiding = false;
    _holder->setVisible(false);
    GuiUtils::removeFromParent(std::exchange(_view, nullptr));
    _closeButton = DestroyUtils::destroy(_closeButton);
    _countdown = DestroyUtils::destroy(_countdown);
    // The art is released after each display, so showSale asks for it again every time.
    RaraPakLibrary::disposeLibraryMedia(_asset->url);
}
