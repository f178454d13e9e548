/*
 * Drives the leaderboard panel beside the reels. prepareForLeaderboard() builds three views on one
 * panel clip, subscribes to SlotRoomLeaderboardPm and, if a leaderboard is active, starts the
 * timer. Polled data is only stored on arrival; the next tick takes it, compares the start and
 * expiry times with the clock and selects the countdown, a game face or no view. The game faces
 * read the standings from the model themselves, and hold back a change of the user's own score
 * until the main game is idle or a spin's result has been shown.
 */
#include "v00/ui/slot/leaderboards/SlotLeaderboardDataView.h"

#include "common/gui/GuiUtils.h"
#include "common/utils/ClipUtils.h"
#include "common/utils/DestroyUtils.h"
#include "common/utils/TimeSpan.h"
#include "data/leaderboards/SlotLeaderboardData.h"
#include "platform/log/Log.h"
#include "starpak/ui/RaraClip.h"
#include "ui/GameTimer.h"
#include "ui/contests/ContestRows.h"
#include "ui/leaderboards/BetLeaderboardEndPopup.h"
#include "ui/leaderboards/LeaderboardEndPopup.h"
#include "ui/leaderboards/SlotLeaderboardEndPopup.h"
#include "ui/leaderboards/SlotLeaderboardInfoPopup.h"
#include "v00/ui/slot/SlotRoomManager.h"
#include "v00/ui/slot/leaderboards/SlotRoomLeaderboardPm.h"

static constinit Log logger(SlotLeaderboardDataView::record);

// ---- The views in a leaderboard's panel ----

static void showSlotLeaderboardInfo()
{
    // Looked up at each click, so the popup gets the data of that moment, and a click without a
    // room or leaderboard does nothing.
    if (auto model = SlotRoomLeaderboardPm::instance; model && model->isLeaderboardActive())
        make<SlotLeaderboardInfoPopup>(model->getLeaderboardData())->show();
}

void SlotLeaderboardNextGameView::init(Ref<RaraClip> panel)
{
    findClip(panel);
    onClick("infoButton", &showSlotLeaderboardInfo);
}

void SlotLeaderboardNextGameView::showPrizePoolOf(Ref<SlotLeaderboardData> data) { showPrizePool(data->prizePool); }

SlotLeaderboardGameFace::SlotLeaderboardGameFace(Text name, Ref<SlotLeaderboardDataView> dataView)
    : ISlotLeaderboardView(name), _dataView(dataView)
{
}

void SlotLeaderboardGameFace::init(Ref<RaraClip> panel)
{
    findClip(panel, _dataView->configuration());
    onClick("infoButton", &showSlotLeaderboardInfo);
    onClick("minimizeButton", {_dataView, &SlotLeaderboardDataView::onMinimizedClicked});
    onClick("expandButton", {_dataView, &SlotLeaderboardDataView::onExpandedClicked});
}

void SlotLeaderboardGameFace::clearData()
{
    // This also lifts the hold on the user's score: the next update() has nothing to compare with,
    // so it draws even during a spin.
    _shown = nullptr;
    clearStandings();
}

void SlotLeaderboardGameFace::onLeaderboardPollingDataArrived()
{
    update(SlotRoomManager::instance->isMainGameStateIdle());
}

void SlotLeaderboardGameFace::onVisuallyUpdateAppUserData() { update(true); }

void SlotLeaderboardGameFace::update(bool mayChangeOwnScore)
{
    auto model = SlotRoomLeaderboardPm::instance;
    auto data = model->getLeaderboardData();
    // Compares objects, not contents: new standings must come as a new object, as in
    // SlotRoomLeaderboardPm::take(), or they aren't drawn.
    if (!data || data == _shown)
        return;
    // If 500 is shown and a poll brings 650 during a spin, the whole update waits, other players'
    // rows included. _shown stays at the old data, so update(true) draws the 650 once the result
    // has been shown. A different leaderboard id skips this test. A user without a row counts as
    // 0.
    if (_shown && _shown->id == data->id) {
        auto scoreIn = [](auto& standings) { return standings->appUser() ? standings->appUser()->score : 0; };
        if (scoreIn(data) != scoreIn(_shown) && !mayChangeOwnScore)
            return;
    }
    _shown = data;
    showStandings(Standing::allOf(*data), data->prizePool, data->playerCount);
}

// ---- The panel ----

void SlotLeaderboardDataView::init()
{
    createHolder("_SlotLeaderboardDataView");
    // Copied once, so the model's init() must have run before this.
    _slotRoomLeaderboardPm = SlotRoomLeaderboardPm::instance;
    _countdownTimerInstalled = false;
}

void SlotLeaderboardDataView::prepareForLeaderboard()
{
    Text linkage = "com.orvanta.leaderboard.room.SlotLeaderboardView";
    auto panel = GuiUtils::createClipIfExists(linkage);
    if (!panel)
        return logger.error("The room goes without its leaderboard: no package has {0}", linkage);
    // Must come before the game faces' init(), which passes configuration() to findClip().
    readConfiguration(panel, {{"appUserRankLabelColor", "0x000000"}, {"appUserPlayerNameLabelColor", "0x000000"}});
    dock(panel);
    (_expandedView = make<SlotLeaderboardDataViewExpanded>(this))->init(panel);
    (_minimizedView = make<SlotLeaderboardDataViewMinimized>(this))->init(panel);
    (_nextGameView = make<SlotLeaderboardNextGameView>())->init(panel);
    _currentView = nullptr;

    auto model = _slotRoomLeaderboardPm;
    model->leaderboardDataPollingDataArrived->add(this, &SlotLeaderboardDataView::onLeaderboardPollingDataArrived);
    model->visuallyUpdateAppUserDataSignal->add(this, &SlotLeaderboardDataView::onVisuallyUpdateAppUserData);
    // Without the timer no view is ever selected, so the leaderboard must be set in the model
    // before this method runs.
    if (!model->isLeaderboardActive())
        return;
    onVisuallyUpdateAppUserData();
    logger.debug("Installing Countdown Timer");
    _countdownTimerInstalled = true;
    GameTimer::instance()->application()->add(this, &SlotLeaderboardDataView::onTimerTick);
    onTimerTick();
}

void SlotLeaderboardDataView::destroy()
{
    logger.debug("## Destroying");
    if (std::exchange(_countdownTimerInstalled, false))
        logger.debug("Uninstalling Countdown Timer");
    _expandedView = DestroyUtils::destroy(_expandedView);
    _minimizedView = DestroyUtils::destroy(_minimizedView);
    _nextGameView = DestroyUtils::destroy(_nextGameView);
    // The constructor overwrites `instance`, so a newer panel may already be registered here and
    // must stay.
    if (instance == this)
        instance = nullptr;
}

void SlotLeaderboardDataView::setVisible(bool visible)
{
    if (_mainSprite)
        _mainSprite->setVisible(visible);
}

void SlotLeaderboardDataView::setCurrentView(Ref<ISlotLeaderboardView> view, bool animate)
{
    if (view == _currentView)
        return;
    if (auto old = std::exchange(_currentView, view)) {
        logger.debug("Hiding View {0}", old->name());
        ClipUtils::gotoVisible(old->mainClip(), false, animate);
    }
    if (view) {
        logger.debug("Showing View {0}", view->name());
        ClipUtils::gotoVisible(view->mainClip(), true, animate);
    }
}

bool SlotLeaderboardDataView::showsGame() const
{
    // The null test matters before the views are made, when all these fields are null and would
    // compare equal.
    return _currentView && (_currentView == _expandedView || _currentView == _minimizedView);
}

// A view that is disappearing at the end of the game can still be touched.
void SlotLeaderboardDataView::onMinimizedClicked()
{
    if (showsGame())
        setCurrentView(_minimizedView, true);
}

void SlotLeaderboardDataView::onExpandedClicked()
{
    if (showsGame())
        setCurrentView(_expandedView, true);
}

void SlotLeaderboardDataView::onLeaderboardPollingDataArrived()
{
    _lastPolledData = _slotRoomLeaderboardPm->getLeaderboardData();
}

void SlotLeaderboardDataView::onVisuallyUpdateAppUserData()
{
    _expandedView->onVisuallyUpdateAppUserData();
    _minimizedView->onVisuallyUpdateAppUserData();
}

void SlotLeaderboardDataView::onTimerTick()
{
    try {
        // Returns before _lastPolledData is taken, so data that arrives while the panel is hidden
        // is kept for the first visible tick.
        if (!_mainSprite->visible())
            return;
        bool isPolled = bool(_lastPolledData);
        // Taking the data clears the field, so isPolled is true for one tick per arrival. If
        // several polls arrive between ticks, just the latest counts.
        auto data = isPolled ? std::exchange(_lastPolledData, nullptr) : _slotRoomLeaderboardPm->getLeaderboardData();
        Text action = data->isPending() ? tickWhilePending(data) : tickWhileStarted(data, isPolled);
        if (logger.isDebugEnabled())
            logTick(data, isPolled, action ? action : "just ticking");
    } catch (const std::exception& thrown) {
        auto error = Error::from(thrown);
        logger.error("Exception in onTimerTick. message={0}\n\nstacktrace={1}", error.message(), error.stackText());
    }
}

Text SlotLeaderboardDataView::tickWhilePending(Ref<SlotLeaderboardData> data)
{
    _nextGameView->setTimeLeft(TimeSpan::computeTimeLeftUntilDate(data->startTime));
    _nextGameView->showPrizePoolOf(data);
    // With 1400 ms left the countdown stays; a tick one second later sees 400 and switches. The
    // game view thus appears slightly early rather than late. A start time already past gives a
    // negative value and switches too.
    if (TimeSpan::computeMillisLeft(data->startTime) < 1000) {
        beginGame();
        _expandedView->setTimeLeft(TimeSpan::computeTimeLeftUntilDate(data->expiryTime));
        return "In Waiting Mode - Waiting Time is Over, switching to 'Expand' View";
    }
    if (_currentView == _nextGameView)
        return nullptr;
    setCurrentView(_nextGameView, true);
    return "In Waiting Mode - 'Next Game' View is not active, switching to it";
}

Text SlotLeaderboardDataView::tickWhileStarted(Ref<SlotLeaderboardData> data, bool isPolled)
{
    auto timeLeft = TimeSpan::computeTimeLeftUntilDate(data->expiryTime);
    _expandedView->setTimeLeft(timeLeft);
    _minimizedView->setTimeLeft(timeLeft);
    if (TimeSpan::computeMillisLeft(data->expiryTime) < 1000) {
        // Hiding the views makes showsGame() false, so later ticks stop here. Without this early
        // return, the code below would open the game view again.
        if (!showsGame())
            return nullptr;
        setCurrentView(nullptr, true);
        return "In Leaderboard Game - Game Time is Over, hiding all views and showing 'End Popup'";
    }

    Text action;
    if (!showsGame()) {
        beginGame();
        action = "In Leaderboard Game - Current view is NOT the game view, showing 'Expanded' view";
    }
    // If beginGame() has just run in this tick, this second refresh draws nothing, because the
    // faces already show the model's data.
    if (isPolled) {
        refreshGameFaces();
        action = "In Leaderboard Game - Polling Data arrived - updating";
    }
    return action;
}

void SlotLeaderboardDataView::beginGame()
{
    // Clear before refreshing: otherwise a face could keep its old standings because the user's
    // score differs during a spin.
    _expandedView->clearData();
    _minimizedView->clearData();
    refreshGameFaces();
    setCurrentView(_expandedView, true);
}

void SlotLeaderboardDataView::refreshGameFaces()
{
    _expandedView->onLeaderboardPollingDataArrived();
    _minimizedView->onLeaderboardPollingDataArrived();
}

void SlotLeaderboardDataView::logTick(Ref<SlotLeaderboardData> data, bool isPolled, Text action) const
{
    auto until = [](double time) {
        double millis = TimeSpan::computeMillisLeft(time);
        return TimeSpan::formatTimeLeftUntilDate(time) + " (" + (millis < 0 ? "< 0" : Text::of(millis)) + " millis)";
    };
    logger.debug(".\n==> On Timer Tick - Updating View , id={0}, Polled Data={1}, Current View={2}, Pending={3}, "
                 "Start Time={4}, Expiry Time={5}\n==> On Timer Tick - {6}\n.\n",
        data->id, isPolled, _currentView ? _currentView->name() : "NULL", data->isPending(), until(data->startTime),
        until(data->expiryTime), action);
}
