// The panels of slot leaderboards and bet leaderboards, and their faces.
#include "common/gui/ContainerUtils.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/SmartButton.h"
#include "common/gui/TextFieldWrapper.h"
#include "common/gui/TickupHelper.h"
#include "common/sound/SoundDefinition.h"
#include "common/tasks/NoOpTask.h"
#include "common/tasks/TaskSequence.h"
#include "common/utils/ClipUtils.h"
#include "common/utils/DestroyUtils.h"
#include "common/utils/ListSearch.h"
#include "common/utils/TimeSpan.h"
#include "data/betleaderboard/BetLeaderboardLogin.h"
#include "data/leaderboards/SlotLeaderboardData.h"
#include "platform/log/Log.h"
#include "pm/NewTotalBetManager.h"
#include "starpak/RaraPakLibrary.h"
#include "starpak/definition/RaraPak.h"
#include "starpak/ui/RaraClip.h"
#include "ui/GameTimer.h"
#include "ui/contests/ContestRows.h"
#include "ui/leaderboards/LeaderboardPopups.h"
#include "v00/ui/slot/SlotRoomManager.h"
#include "v00/ui/slot/SlotRoomSignals.h"
#include "v00/ui/slot/betleaderboard/BetLeaderboardGameView.h"
#include "v00/ui/slot/betleaderboard/BetLeaderboardGameViewManager.h"
#include "v00/ui/slot/betleaderboard/SlotRoomBetLeaderboardPm.h"
#include "v00/ui/slot/leaderboards/SlotLeaderboardDataView.h"
#include "v00/ui/slot/leaderboards/SlotRoomLeaderboardPm.h"

static constinit Log logger(SlotLeaderboardDataView::record);
static constinit Log betLogger(BetLeaderboardGameView::record);

// ---- Any face ----

void LeaderboardFace::findClip(Ref<RaraClip> panel, Ref<Record> configuration)
{
    _mainClip = panel->fishRaraClip(_name);
    if (!_mainClip)
        throw Error(panel->getFullyQualifiedName() + " has no face " + _name);
    _configuration = configuration;
    _rows = make<ContestRows>(_mainClip);
    _prizePool = TickupHelper::fish(_mainClip, "prizePoolLabel");
    ClipUtils::gotoVisible(_mainClip, false, false);
}

void LeaderboardFace::onClick(Text buttonName, Function<void()> action)
{
    if (auto button = _mainClip->fishSmartButton(buttonName))
        button->clicked()->add(action);
}

void LeaderboardFace::setTimeLeft(Ref<TimeSpan> timeLeft)
{
    if (auto label = as<ITextField>(_mainClip->fishSmartTextField("timeLeftLabel")))
        (timeLeft ? timeLeft : make<TimeSpan>())->formatTextField(label);
}

void LeaderboardFace::showStandings(const std::vector<Standing>& standings, double prizePool, int playersCount)
{
    _rows->show(standings);
    // The configuration is read only for the user's row. A face that calls findClip() without one,
    // such as the next game face, must therefore not show standings with the user in them.
    for (auto row : _rows->rows())
        for (auto [label, key] :
            {std::pair{"rankLabel", "appUserRankLabelColor"}, {"nameLabel", "appUserPlayerNameLabelColor"}})
            colour(row->mainClip(), label, row->isAppUser() ? _configuration->get(key) : Value(nullptr));
    showPrizePool(prizePool);
    ContainerUtils::updateSmartTextFieldWithSingleParam(_mainClip, "playersCountLabel", playersCount);
}

void LeaderboardFace::showPrizePool(double prizePool)
{
    if (!_prizePool)
        return;
    // After clearStandings() the value is 0, so the next amount appears at once instead of rolling
    // up from the old one.
    if (_prizePool->value() > 0 && _prizePool->value() < prizePool)
        _prizePool->tickup(prizePool, 0.5);
    else
        _prizePool->clearAndSetValue(prizePool);
}

void LeaderboardFace::clearStandings()
{
    _rows->clear();
    showPrizePool(0);
}

void LeaderboardFace::colour(Ref<RaraClip> clip, Text labelName, Value colour)
{
    auto label = as<TextFieldWrapper>(clip->fishSmartTextField(labelName));
    if (!label)
        return;
    Text own = "__ownColorOf_" + labelName;
    if (!clip->containsClientProperty(own))
        clip->putClientProperty(own, label->color());
    label->setColor(colour.isNull() ? clip->getClientProperty(own) : colour);
}

void LeaderboardFace::destroy()
{
    _rows = DestroyUtils::destroy(_rows);
    _prizePool = DestroyUtils::destroy(_prizePool);
}

// ---- The faces of a slot leaderboard ----

static void showSlotLeaderboardInfo()
{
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
    _shown = nullptr;
    clearStandings();
}

void SlotLeaderboardGameFace::onLeaderboardPollingDataArrived()
{
    // While the main game isn't idle, a new score of the user is held back until
    // onVisuallyUpdateAppUserData() or until a later call finds the game idle.
    update(SlotRoomManager::instance->isMainGameStateIdle());
}

void SlotLeaderboardGameFace::onVisuallyUpdateAppUserData() { update(true); }

// Shows the model's data unless it is already shown. Within one leaderboard, data that changes the
// user's score is refused as a whole when the score may not change: with 100 shown and 150
// arriving, rows, prize pool and _shown stay as they are, so a later call still sees the
// difference. If the score is still 100, the other players' rows are updated at once. Data with
// another id is not held back.
void SlotLeaderboardGameFace::update(bool mayChangeOwnScore)
{
    auto model = SlotRoomLeaderboardPm::instance;
    auto data = model->getLeaderboardData();
    if (!data || data == _shown)
        return;
    if (_shown && _shown->id == data->id) {
        auto scoreIn = [](auto& standings) { return standings->appUser() ? standings->appUser()->score : 0; };
        if (scoreIn(data) != scoreIn(_shown) && !mayChangeOwnScore)
            return;
    }
    _shown = data;
    showStandings(Standing::allOf(*data), data->prizePool, data->playerCount);
}

// ---- Its panel ----

void SlotLeaderboardDataView::init()
{
    createHolder("_SlotLeaderboardDataView");
    _slotRoomLeaderboardPm = SlotRoomLeaderboardPm::instance;
    _countdownTimerInstalled = false;
}

// Builds the panel and its faces and connects them to the model. The configuration must be read
// before the faces are made ready, because the game faces take it in init(). If there is no clip
// for the panel, the faces stay null, and nothing is connected that would call them.
void SlotLeaderboardDataView::prepareForLeaderboard()
{
    Text linkage = "com.orvanta.leaderboard.room.SlotLeaderboardView";
    auto panel = GuiUtils::createClipIfExists(linkage);
    if (!panel)
        return logger.error("The room goes without its leaderboard: no package has {0}", linkage);
    readConfiguration(panel, {{"appUserRankLabelColor", "0x000000"}, {"appUserPlayerNameLabelColor", "0x000000"}});
    dock(panel);
    (_expandedView = make<SlotLeaderboardDataViewExpanded>(this))->init(panel);
    (_minimizedView = make<SlotLeaderboardDataViewMinimized>(this))->init(panel);
    (_nextGameView = make<SlotLeaderboardNextGameView>())->init(panel);
    _currentView = nullptr;

    auto model = _slotRoomLeaderboardPm;
    model->leaderboardDataPollingDataArrived->add({this, &SlotLeaderboardDataView::onLeaderboardPollingDataArrived});
    model->visuallyUpdateAppUserDataSignal->add({this, &SlotLeaderboardDataView::onVisuallyUpdateAppUserData});
    if (!model->isLeaderboardActive())
        return;
    onVisuallyUpdateAppUserData();
    logger.debug("Installing Countdown Timer");
    _countdownTimerInstalled = true;
    GameTimer::instance()->application()->add({this, &SlotLeaderboardDataView::onTimerTick});
    onTimerTick();
}

void SlotLeaderboardDataView::destroy()
{
    logger.debug("## Destroying");
    if (std::exchange(_countdownTimerInstalled, false))
        logger.debug("Uninstalling Countdown Timer");
    // The callbacks were connected only if the panel was built. They must end before the faces are
    // destroyed, because both the signals and the timer use the faces.
    if (_expandedView)
        endCallbacks(this);
    _mainSprite = nullptr;
    _expandedView = DestroyUtils::destroy(_expandedView);
    _minimizedView = DestroyUtils::destroy(_minimizedView);
    _nextGameView = DestroyUtils::destroy(_nextGameView);
    _slotRoomLeaderboardPm = nullptr;
    _currentView = nullptr;
    _lastPolledData = nullptr;
    _configuration = nullptr;
    // Another view may have taken the place already, and its entry must stay.
    if (instance == this)
        instance = nullptr;
}

void SlotLeaderboardDataView::setVisible(bool visible)
{
    if (_mainSprite)
        _mainSprite->setVisible(visible);
}

// Makes one face the visible one, or none if `view` is null. The ticks can ask for the same face
// repeatedly, since that changes nothing.
void SlotLeaderboardDataView::setCurrentView(Ref<ISlotLeaderboardView> view, bool animate)
{
    if (view == _currentView)
        return;
    if (auto old = std::exchange(_currentView, view)) {
        logger.debug("Hiding View " + old->name());
        ClipUtils::gotoVisible(old->mainClip(), false, animate);
    }
    if (view) {
        logger.debug("Showing View " + view->name());
        ClipUtils::gotoVisible(view->mainClip(), true, animate);
    }
}

bool SlotLeaderboardDataView::showsGame() const
{
    // Without the first check, a null view would equal faces that don't exist.
    return _currentView && (_currentView == _expandedView || _currentView == _minimizedView);
}

// A face that goes at the end can still be touched.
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

// Chooses the face for the leaderboard's phase and updates it. An exception is logged here and
// doesn't reach the timer.
void SlotLeaderboardDataView::onTimerTick()
{
    try {
        // A hidden panel skips the tick before it takes the polled data, which therefore waits
        // until the panel is visible again.
        if (!_mainSprite->visible())
            return;
        bool isPolled = bool(_lastPolledData);
        // Taking the polled data out of the field makes it count for one tick only. The ticks in
        // between use the model's data and don't refresh standings that are already shown.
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
    // Less than a second counts as over: with 1500 ms left the next game face stays, with 900 ms
    // the expanded face comes.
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
    // In the last second the game faces go. From then on showsGame() is false, so later ticks
    // don't hide them again, and a click can't bring a face back.
    if (TimeSpan::computeMillisLeft(data->expiryTime) < 1000) {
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
    if (isPolled) {
        refreshGameFaces();
        action = "In Leaderboard Game - Polling Data arrived - updating";
    }
    return action;
}

// Starts both game faces from nothing, so no rows of an earlier leaderboard remain. Since
// clearData() also drops the shown data, the user's score appears here even during a spin. The
// faces are filled before the expanded one becomes visible.
void SlotLeaderboardDataView::beginGame()
{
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

// ---- The faces of a bet leaderboard ----

BetLeaderboardSounds::BetLeaderboardSounds(Ref<RaraPak> pak)
{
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
    ContainerUtils::setVisible(mainClip(), "infoButton", bool(_panel->infoPopupPakUrl()));
}

void BetLeaderboardNextGameView::updateView()
{
    setTimeLeft(TimeSpan::computeTimeLeftUntilDate(_panel->leaderboard()->startTime));
    if (auto level = _panel->leaderboardBetLevel())
        showPrizePool(level->prizePool);
}

void BetLeaderboardGameFace::initView()
{
    // Clearing first makes the face appear with fresh values: the prize pool doesn't roll up, and
    // "RankUp" can't play, because there is no earlier level to compare with.
    clearView();
    updateView();
}

void BetLeaderboardGameFace::clearView()
{
    _shown = nullptr;
    _shownLevel = nullptr;
    clearStandings();
}

// Brings the face to the newest data of the panel's leaderboard. The level is looked up each time,
// because the bet may have changed while the data stayed the same.
void BetLeaderboardGameFace::updateView()
{
    auto newest = _panel->leaderboard();
    // The times of two leaderboards can't be compared. Without this, an old leaderboard with a
    // later time would keep the new one away.
    if (_shown && _shown->leaderboardId != newest->leaderboardId)
        clearView();
    // Older data doesn't replace newer: with time 20 shown, data of time 15 is ignored and data of
    // time 20 is taken.
    if (!_shown || _shown->time <= newest->time)
        _shown = newest;
    showLevel(_shown->getBetLevelByBetAmount(NewTotalBetManager::instance->totalBet()));
    showTime();
}

// Shows a level unless it is missing or already shown. Another bet level starts from empty rows.
// Within the same level, "RankUp" plays only if the user's score and rank both improve: from rank
// 5 with 100 points to rank 3 with 150 it plays, but not if the user moves up with the same score.
// The lower rank is the better one.
void BetLeaderboardGameFace::showLevel(Ref<BetLeaderboardBetLevel> level)
{
    if (!level || level == _shownLevel)
        return;
    auto before = std::exchange(_shownLevel, level);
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
    int seconds = timeLeft ? timeLeft->totalSeconds() : 0;
    setTimeLeft(timeLeft);
    // With a limit of 60, the colour changes at 59 seconds, not at 60. Null gives the label its
    // own colour back when more time is left again, as for a new leaderboard.
    bool endsSoon = seconds < settings->get("timerEndingSoonTimeInSecs").toNumber();
    colour(mainClip(), "timeLeftLabel", endsSoon ? settings->get("timerEndingSoonColor") : Value(nullptr));

    // With a limit of 3, the sound can play at 2, 1 and 0 seconds. updateView() can run several
    // times within a second, so the last second with a sound is remembered. That check comes last,
    // because it changes the field, and a hidden panel must not use a second up.
    if (seconds < settings->get("timerEndingSoonSoundTimeInSecs").toNumber() && _panel->viewRaraClip()->visible()
        && std::exchange(_lastSoundedSecond, seconds) != seconds)
        _panel->sounds()->playRole("EndingSoon");
}

// ---- Its panel ----

BetLeaderboardGameView::BetLeaderboardGameView(Ref<SlotRoomBetLeaderboardData> data)
    : _definitionId(data->definitionId), _roomPakUrl(data->roomPakUrl), _endPopupPakUrl(data->endPopupPakUrl),
      _infoPopupPakUrl(data->infoPopupPakUrl), _leaderboardId(data->leaderboardId)
{
}

// Builds the panel from its package. The order matters: the faces' init() needs the clip and the
// configuration. Without the package the method returns before it connects anything, and `_view`
// stays null, which setVisible() allows for.
void BetLeaderboardGameView::prepareLeaderboard()
{
    auto pak = _roomPakUrl ? RaraPakLibrary::getLibrary(_roomPakUrl) : nullptr;
    if (!pak)
        return betLogger.warn("The bet leaderboard {0} has no panel: no package {1}", _definitionId, _roomPakUrl);
    _view = pak->createRaraClipInstance("com.orvanta.betleaderboard.room.BetLeaderboardView");
    _sounds = make<BetLeaderboardSounds>(pak);
    dock(_view);
    readConfiguration(_view,
        {{"appUserRankLabelColor", "0x000000"}, {"appUserPlayerNameLabelColor", "0x000000"},
            {"timerEndingSoonColor", "0xFF0000"}, {"timerEndingSoonTimeInSecs", 60},
            {"timerEndingSoonSoundTimeInSecs", 3}});
    (_expandedView = make<BetLeaderboardExpandedGameView>(this))->init();
    (_minimizedView = make<BetLeaderboardMinimizedGameView>(this))->init();
    (_nextGameView = make<BetLeaderboardNextGameView>(this))->init();
    SlotRoomManager::instance->signals()->roomFullyInitialized()->addOnce(
        {this, &BetLeaderboardGameView::onRoomFullyInitialized});
}

void BetLeaderboardGameView::onRoomFullyInitialized()
{
    GameTimer::instance()->application()->add({this, &BetLeaderboardGameView::updateView});
    SlotRoomBetLeaderboardPm::instance->updateView()->add({this, &BetLeaderboardGameView::updateView});
    updateView();
}

void BetLeaderboardGameView::destroy()
{
    // Comes first, so that no tick or signal reaches a face that is already destroyed.
    endCallbacks(this);
    _expandedView = DestroyUtils::destroy(_expandedView);
    _minimizedView = DestroyUtils::destroy(_minimizedView);
    _nextGameView = DestroyUtils::destroy(_nextGameView);
    _sounds = DestroyUtils::destroy(_sounds);
    _currentView = nullptr;
}

void BetLeaderboardGameView::setVisible(bool visible)
{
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

// Decides which face is right: the chosen game face while the leaderboard is active, the next game
// face before that, and none when it has ended or is gone.
void BetLeaderboardGameView::updateView()
{
    auto model = SlotRoomBetLeaderboardPm::instance;
    // An id of 0 means that no particular leaderboard is known yet, so it is found by its
    // definition. After that the panel stays with its id until it ends.
    _leaderboard = _leaderboardId != 0 ? model->getLeaderboard(_leaderboardId)
                                       : model->getLeaderboardByDefinitionId(_definitionId);
    if (!_leaderboard || _leaderboard->ended()) {
        // setCurrentView() ignores a repeated null, so the faces are cleared once, after the last
        // one has gone.
        setCurrentView(nullptr, true, {this, &BetLeaderboardGameView::clearHiddenViews});
        // Back to 0, so that a later leaderboard with the same definition can be found.
        _leaderboardId = 0;
        return model->removeLeaderboardForDefinitionId(_definitionId);
    }
    _leaderboardId = _leaderboard->leaderboardId;
    if (_leaderboard->active())
        return updateActiveView();
    _nextGameView->updateView();
    setCurrentView(_nextGameView, true);
}

void BetLeaderboardGameView::updateActiveView()
{
    // Only the chosen face is updated. The other one gets fresh values from initView() when it is
    // chosen.
    if (_currentView == chosenView())
        return chosenView()->updateView();
    auto onShown = [this] {
        // Runs after the step that shows the face. By then the player may have minimized it or the
        // panel may be hidden, and the sound would no longer fit.
        if (_currentView == _expandedView && _view->visible())
            _sounds->playRole("LeaderboardAppears");
    };
    chosenView()->initView();
    setCurrentView(chosenView(), true, {this, onShown});
}

// The choice is kept even if no game face can be shown now, and updateActiveView() uses it when
// the leaderboard becomes active.
void BetLeaderboardGameView::choose(bool expanded)
{
    _showExpandedView = expanded;
    // A face that goes at the end can still be touched.
    if (!_leaderboard || !_leaderboard->active() || _currentView == chosenView())
        return;
    chosenView()->initView();
    // The old face is cleared only after the change, so it doesn't turn empty while it is still
    // going away.
    setCurrentView(chosenView(), true, {this, &BetLeaderboardGameView::clearHiddenViews});
}

void BetLeaderboardGameView::clearHiddenViews()
{
    for (auto& face : {_expandedView, _minimizedView})
        if (face != _currentView)
            face->clearView();
}

// Hides the old face, then shows the new one, then calls `func`, each step after the one before.
// If the view is already current, nothing happens and `func` isn't called.
void BetLeaderboardGameView::setCurrentView(Ref<IBetLeaderboardView> view, bool animate, Function<void()> func)
{
    if (view == _currentView)
        return;
    // Asked when its turn comes: by then another face may have been chosen.
    auto turnOf = [this, animate](Ref<IBetLeaderboardView> face) {
        // Example: the player minimizes and expands again at once. When the first sequence comes
        // to the minimized face, the expanded one is current again, so this asks for the minimized
        // face to be hidden, not shown.
        return AnyFunction(this, [this, animate, face] {
            return ClipUtils::getVisibilityTaskIfNeeded(face->view(), face == _currentView, animate, make<NoOpTask>());
        });
    };
    auto steps = make<TaskSequence>();
    if (auto old = std::exchange(_currentView, view)) {
        betLogger.debug("Hiding View " + old->name());
        steps->appendAsyncTask(turnOf(old));
    }
    if (view) {
        betLogger.debug("Showing View " + view->name());
        steps->appendAsyncTask(turnOf(view));
    }
    if (func)
        steps->appendMethod(func);
    steps->execute();
}

void BetLeaderboardGameView::onInfoClicked()
{
    if (auto level = leaderboardBetLevel())
        make<BetLeaderboardInfoPopup>(_infoPopupPakUrl, _leaderboard->leaderboardId, level)->show();
}

// ---- All of a room ----

void BetLeaderboardGameViewManager::processClip(Ref<RaraClip>)
{
    if (!_views)
        return;
    // Makes one panel for each leaderboard of the room, but not its clip yet.
    // prepareLeaderboards() does that, and it reaches only the panels made here, so it must come
    // later.
    for (auto& entry : presentIn(SlotRoomBetLeaderboardPm::instance->leaderboardDatas())) {
        _views->push(make<BetLeaderboardGameView>(entry));
        _views->last()->init();
    }
}

void BetLeaderboardGameViewManager::prepareLeaderboards()
{
    for (auto& view : presentIn(_views))
        view->prepareLeaderboard();
}

void BetLeaderboardGameViewManager::setVisible(bool visible)
{
    for (auto& view : presentIn(_views))
        view->setVisible(visible);
}

void BetLeaderboardGameViewManager::destroy() { _views = DestroyUtils::destroyAll(_views); }
