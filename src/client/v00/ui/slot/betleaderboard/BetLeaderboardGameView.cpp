/*
 * Shows the panel of a bet leaderboard in a slot room and switches it between an expanded, a
 * minimized and a next-game view. prepareLeaderboard() builds the views from the leaderboard's
 * package; once the room is fully initialized, the application timer and the model's signal both
 * trigger updateView(), which looks up the leaderboard and picks the view. The views read the
 * leaderboard, configuration and sounds from the panel that owns them. The expanded and minimized
 * views also remember the standings they showed last, to notice when the player moves up.
 * setCurrentView() changes views in a sequence of steps that hides the old one and then shows the
 * new one.
 */
#include "v00/ui/slot/betleaderboard/BetLeaderboardGameView.h"

#include "common/gui/ContainerUtils.h"
#include "common/sound/SoundDefinition.h"
#include "common/tasks/NoOpTask.h"
#include "common/tasks/TaskSequence.h"
#include "common/utils/ClipUtils.h"
#include "common/utils/DestroyUtils.h"
#include "common/utils/ListSearch.h"
#include "common/utils/TimeSpan.h"
#include "data/betleaderboard/BetLeaderboardLogin.h"
#include "platform/log/Log.h"
#include "pm/NewTotalBetManager.h"
#include "starpak/RaraPakLibrary.h"
#include "starpak/definition/RaraPak.h"
#include "starpak/ui/RaraClip.h"
#include "ui/GameTimer.h"
#include "ui/contests/ContestRows.h"
#include "ui/leaderboards/BetLeaderboardInfoPopup.h"
#include "v00/ui/slot/SlotRoomManager.h"
#include "v00/ui/slot/SlotRoomSignals.h"
#include "v00/ui/slot/betleaderboard/SlotRoomBetLeaderboardPm.h"

static constinit Log betLogger(BetLeaderboardGameView::record);

// ---- The views in a bet leaderboard's panel ----

BetLeaderboardSounds::BetLeaderboardSounds(Ref<RaraPak> pak)
{
    // A package may lack some of these sounds. Those without a linkage are left out, and
    // playRole() is silent for them.
    for (Text role : {"LeaderboardAppears", "RankUp", "EndingSoon"})
        if (Text linkage = "com.orvanta.betleaderboard.room.sounds." + role; RaraPakLibrary::hasLinkage(linkage))
            _sounds->push(make<SoundDefinition>(role, linkage, 1, pak));
}

void BetLeaderboardSounds::playRole(Text role)
{
    if (auto sound = firstIn(_sounds, [&](auto& each) { return each.role == role; }))
        sound->play();
}

void BetLeaderboardSounds::destroy()
{
    DestroyUtils::destroyAll(_sounds);
    _sounds->clear();
}

void IBetLeaderboardView::init()
{
    findClip(_panel->viewRaraClip(), _panel->configuration());
    onClick("infoButton", {_panel, &BetLeaderboardGameView::onInfoClicked});
    onClick("minimizeButton", {_panel, &BetLeaderboardGameView::onMinimizedClicked});
    onClick("expandButton", {_panel, &BetLeaderboardGameView::onExpandClicked});
    // The information popup is made from this package, so the button is hidden if there is no
    // address for it.
    ContainerUtils::setVisible(mainClip(), "infoButton", bool(_panel->infoPopupPakUrl()));
}

// The panel must have a leaderboard at this point; it calls this after checking for one. If no
// level matches the current bet, the prize pool shown before stays.
void BetLeaderboardNextGameView::updateView()
{
    setTimeLeft(TimeSpan::computeTimeLeftUntilDate(_panel->leaderboard()->startTime));
    if (auto level = _panel->leaderboardBetLevel())
        showPrizePool(level->prizePool);
}

// Clearing first makes the next update count as the first one, so that progress made while this
// view was hidden doesn't play the "RankUp" sound.
void BetLeaderboardGameFace::initView()
{
    clearView();
    updateView();
}

void BetLeaderboardGameFace::clearView()
{
    _shown = nullptr;
    _shownLevel = nullptr;
    clearStandings();
}

void BetLeaderboardGameFace::updateView()
{
    auto newest = _panel->leaderboard();
    // Times are only compared within one leaderboard, so the data of another one is dropped before
    // the check below.
    if (_shown && _shown->leaderboardId != newest->leaderboardId)
        clearView();
    // Keeps the later data: if time 500 is shown and 480 arrives, 500 stays. Equal times take the
    // new object.
    if (!_shown || _shown->time <= newest->time)
        _shown = newest;
    // The level depends on the current total bet, so a changed bet switches the standings even if
    // no new data has arrived.
    showLevel(_shown->getBetLevelByBetAmount(NewTotalBetManager::instance->totalBet()));
    showTime();
}

void BetLeaderboardGameFace::showLevel(Ref<BetLeaderboardBetLevel> level)
{
    // Compares the objects themselves: as long as the data and the bet are the same, a tick has no
    // standings to rebuild. If no level fits the bet, the last one stays on display.
    if (!level || level == _shownLevel)
        return;
    auto before = std::exchange(_shownLevel, level);
    // Going from rank 5 with 100 points to rank 3 with 140 plays the sound. A better rank with an
    // unchanged score doesn't, and neither does a move to another bet level, where the two ranks
    // can't be compared.
    if (!before || before->betLevelId != level->betLevelId)
        clearStandings();
    else if (auto was = before->getAppUser(), is = level->getAppUser();
        was && is && is->score > was->score && is->rank < was->rank && mainClip()->parent()->visible())
        _panel->sounds()->playRole("RankUp");
    showStandings(Standing::allOf(level->appUserList), level->prizePool, level->playersCount);
    ContainerUtils::updateSmartTextFieldWithSingleParam(mainClip(), "minBetLabel", level->minBet);
}

void BetLeaderboardGameFace::showTime()
{
    auto settings = _panel->configuration();
    auto timeLeft = TimeSpan::computeTimeLeftUntilDate(_shown->endTime);
    // If there is no time left object, this counts as 0 seconds.
    int seconds = timeLeft ? timeLeft->totalSeconds() : 0;
    setTimeLeft(timeLeft);
    // The comparison is strict: with a setting of 60, the colour changes at 59 seconds.
    bool endsSoon = seconds < settings->get("timerEndingSoonTimeInSecs").toNumber();
    colour(mainClip(), "timeLeftLabel", endsSoon ? settings->get("timerEndingSoonColor") : Value(nullptr));

    // With a setting of 3, the sound plays at 2, 1 and 0 seconds. Updates can also come from the
    // model's signal, so the last second is remembered to keep the sound from playing twice in it.
    // The exchange stands last, so that a second is recorded only if the other conditions hold.
    if (seconds < settings->get("timerEndingSoonSoundTimeInSecs").toNumber() && _panel->viewRaraClip()->visible()
        && std::exchange(_lastSoundedSecond, seconds) != seconds)
        _panel->sounds()->playRole("EndingSoon");
}

// ---- The panel ----

BetLeaderboardGameView::BetLeaderboardGameView(Ref<SlotRoomBetLeaderboardData> data)
    : _definitionId(data->definitionId), _roomPakUrl(data->roomPakUrl), _endPopupPakUrl(data->endPopupPakUrl),
      _infoPopupPakUrl(data->infoPopupPakUrl), _leaderboardId(data->leaderboardId)
{
}

void BetLeaderboardGameView::prepareLeaderboard()
{
    auto pak = _roomPakUrl ? RaraPakLibrary::getLibrary(_roomPakUrl) : nullptr;
    // Without the package, the method returns before it adds any listener. The panel then stays
    // without a clip and isn't updated.
    if (!pak)
        return betLogger.warn("The bet leaderboard {0} has no panel: no package {1}", _definitionId, _roomPakUrl);
    _view = pak->createRaraClipInstance("com.orvanta.betleaderboard.room.BetLeaderboardView");
    _sounds = make<BetLeaderboardSounds>(pak);
    dock(_view);
    // Must come before the views are created, because their init() reads the panel's clip and
    // configuration.
    readConfiguration(_view,
        {{"appUserRankLabelColor", "0x000000"}, {"appUserPlayerNameLabelColor", "0x000000"},
            {"timerEndingSoonColor", "0xFF0000"}, {"timerEndingSoonTimeInSecs", 60},
            {"timerEndingSoonSoundTimeInSecs", 3}});
    (_expandedView = make<BetLeaderboardExpandedGameView>(this))->init();
    (_minimizedView = make<BetLeaderboardMinimizedGameView>(this))->init();
    (_nextGameView = make<BetLeaderboardNextGameView>(this))->init();
    SlotRoomManager::instance->signals()->roomFullyInitialized()->addOnce(
        this, &BetLeaderboardGameView::onRoomFullyInitialized);
}

void BetLeaderboardGameView::onRoomFullyInitialized()
{
    GameTimer::instance()->application()->add(this, &BetLeaderboardGameView::updateView);
    SlotRoomBetLeaderboardPm::instance->updateView()->add(this, &BetLeaderboardGameView::updateView);
    updateView();
}

void BetLeaderboardGameView::destroy()
{
    // Comes before the views are destroyed, so that a tick can't reach them afterwards.
    endCallbacks(this);
    _expandedView = DestroyUtils::destroy(_expandedView);
    _minimizedView = DestroyUtils::destroy(_minimizedView);
    _nextGameView = DestroyUtils::destroy(_nextGameView);
    _sounds = DestroyUtils::destroy(_sounds);
}

void BetLeaderboardGameView::setVisible(bool visible)
{
    // The clip is null if the package was missing.
    if (_view)
        _view->setVisible(visible);
}

Ref<BetLeaderboardBetLevel> BetLeaderboardGameView::leaderboardBetLevel() const
{
    return _leaderboard ? _leaderboard->getBetLevelByBetAmount(NewTotalBetManager::instance->totalBet()) : nullptr;
}

Ref<BetLeaderboardGameFace> BetLeaderboardGameView::chosenView() const
{
    return _showExpandedView ? _expandedView : _minimizedView;
}

void BetLeaderboardGameView::updateView()
{
    auto model = SlotRoomBetLeaderboardPm::instance;
    // Until a leaderboard is known, it is looked up by its definition. From then on its id is
    // followed, so the panel stays with this game until it ends.
    _leaderboard = _leaderboardId != 0 ? model->getLeaderboard(_leaderboardId)
                                       : model->getLeaderboardByDefinitionId(_definitionId);
    if (!_leaderboard || _leaderboard->ended()) {
        // The faces are cleared after the old view has been hidden, so that their standings don't
        // vanish while they are still visible. If nothing is shown already, setCurrentView()
        // returns at once, and further ticks don't start new steps.
        setCurrentView(nullptr, true, {this, &BetLeaderboardGameView::clearHiddenViews});
        // With the id reset to 0, the next update searches by definition again and can find the
        // following game.
        _leaderboardId = 0;
        return model->removeLeaderboardForDefinitionId(_definitionId);
    }
    _leaderboardId = _leaderboard->leaderboardId;
    if (_leaderboard->active())
        return updateActiveView();
    // The leaderboard hasn't ended but isn't active, so the panel counts down to its start. The
    // view is filled before it appears.
    _nextGameView->updateView();
    setCurrentView(_nextGameView, true);
}

void BetLeaderboardGameView::updateActiveView()
{
    if (_currentView == chosenView())
        return chosenView()->updateView();
    // Runs after the steps of the change. By then the player may have minimized the panel or the
    // panel may be hidden, so both are checked again before the sound plays.
    auto onShown = [this] {
        if (_currentView == _expandedView && _view->visible())
            _sounds->playRole("LeaderboardAppears");
    };
    chosenView()->initView();
    setCurrentView(chosenView(), true, {this, onShown});
}

void BetLeaderboardGameView::choose(bool expanded)
{
    // The choice is stored even if no view can be changed now, and updateActiveView() applies it
    // when the next game is active.
    _showExpandedView = expanded;
    // A view that is disappearing at the end of the game can still be touched.
    if (!_leaderboard || !_leaderboard->active() || _currentView == chosenView())
        return;
    chosenView()->initView();
    setCurrentView(chosenView(), true, {this, &BetLeaderboardGameView::clearHiddenViews});
}

void BetLeaderboardGameView::clearHiddenViews()
{
    // Compares with the view that is current when this runs, since the player may have switched
    // back during the animation.
    for (auto& face : {_expandedView, _minimizedView})
        if (face != _currentView)
            face->clearView();
}

void BetLeaderboardGameView::setCurrentView(Ref<IBetLeaderboardView> view, bool animate, Function<void()> func)
{
    // The function isn't called in this case, because nothing changes.
    if (view == _currentView)
        return;
    // Evaluated when the step is executed, because another view may have been chosen by then.
    auto turnOf = [this, animate](Ref<IBetLeaderboardView> face) {
        return AnyFunction(this, [this, animate, face] {
            return ClipUtils::getVisibilityTaskIfNeeded(face->view(), face == _currentView, animate, make<NoOpTask>());
        });
    };
    auto steps = make<TaskSequence>();
    // The field changes before the steps run. If the player switches from expanded to minimized
    // and quickly back, a step of the first change that is still waiting finds the expanded view
    // current again and doesn't hide it.
    if (auto old = std::exchange(_currentView, view)) {
        betLogger.debug("Hiding View {0}", old->name());
        steps->appendAsyncTask(turnOf(old));
    }
    if (view) {
        betLogger.debug("Showing View {0}", view->name());
        steps->appendAsyncTask(turnOf(view));
    }
    if (func)
        steps->appendMethod(func);
    steps->execute();
}

void BetLeaderboardGameView::onInfoClicked()
{
    // A level can only be found if there is a leaderboard, so the id can be read without another
    // check. If no level fits the current bet, the click has no effect.
    if (auto level = leaderboardBetLevel())
        make<BetLeaderboardInfoPopup>(_infoPopupPakUrl, _leaderboard->leaderboardId, level)->show();
}
