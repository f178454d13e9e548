/*
 * Runs the jackpot panel as a state machine whose state is the frame label of its clip. Polling
 * data arrives in onJackpotPollingDataArrived(), which picks the next step from that label and
 * passes the values on to the prize pool, the score bar and the rows. The player's own gains are
 * held back until onSendStarsToJackpotCompleted() reports that the stars have landed. Signals from
 * the score bar lead on to the win animation and to some of the hints. init() has to run before
 * prepareForJackpot(), which builds the parts that the other methods use.
 */
#include "v00/ui/slot/starjackpot/RaraJackpotDataView.h"

#include "Platform.h"
#include "com/kelvark/CoreUtils.h"
#include "common/gui/ContainerUtils.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/SmartButton.h"
#include "common/gui/TickupHelper.h"
#include "common/utils/ClipUtils.h"
#include "common/utils/CollectionUtils.h"
#include "common/utils/DestroyUtils.h"
#include "common/utils/ListSearch.h"
#include "common/utils/NumberFormatUtils.h"
#include "common/utils/timeout/InvokeLaterInRoom.h"
#include "data/starjackpot/RaraJackpotData.h"
#include "platform/log/Log.h"
#include "pm/RaraJackpotTrackingPm.h"
#include "starpak/RaraPakLibrary.h"
#include "ui/GameTimer.h"
#include "ui/application/layout2/ComponentLayoutConfiguration.h"
#include "ui/raraJackpot/RaraJackpotPopups.h"
#include "v00/ui/application/RoomLayoutManager.h"
#include "v00/ui/slot/SlotRoomManager.h"
#include "v00/ui/slot/starjackpot/RaraJackpotParts.h"
#include "v00/ui/slot/starjackpot/RaraJackpotProfilePicturesHelper.h"
#include "v00/ui/slot/starjackpot/SlotRoomRaraJackpotPm.h"

static constinit Log logger(RaraJackpotDataView::record);

static constexpr const char* kPanel = "com.orvanta.starjackpot.RaraJackpotView";
static constexpr const char *kWaiting = "#Waiting", *kPlaying = "#Playing", *kGameEnded = "#GameEnded";

// The subtraction is done in double, so it can't overflow an int.
static int millisecondsSince(int time) { return toInt32(double(CoreUtils::getTimer2()) - time); }

static Ref<RaraJackpotTrackingPm> tracker() { return RaraJackpotTrackingPm::instance; }

RaraJackpotDataView::RaraJackpotDataView() = default;

// The root exists before any jackpot art does, so the room can hold it from the start. It stays
// hidden until prepareForJackpot() fills it.
void RaraJackpotDataView::init()
{
    _root = GuiUtils::empty();
    _root->setName("_RaraJackpotDataView");
    _root->setVisible(false);
    _model = SlotRoomRaraJackpotPm::instance;
}

bool RaraJackpotDataView::checkArt()
{
    bool isThere = RaraPakLibrary::hasLinkage(kPanel);
    if (!isThere)
        logger.error("The room goes without its rara jackpot: no package has {0}", kPanel);
    return isThere;
}

// Builds the parts in the order in which they depend on each other. The first data may start the
// score bar's count and its sound, so the sounds, the labels, the rows and the bar all have to
// exist before it is displayed.
void RaraJackpotDataView::prepareForJackpot()
{
    _mainClip = GuiUtils::createClip(kPanel);
    jackpotData = _model->getRaraJackpotData();
    RaraJackpotRoomSounds::instance()->init();
    GuiUtils::removeAllAndSet(_root, _mainClip);
    _root->setVisible(true);
    findParts();
    profilePicturesHelper = make<RaraJackpotProfilePicturesHelper>();
    // An active jackpot starts the bar at its present score instead of counting up from 0. With
    // 300 of 1000 stars, the bar opens at 30 percent.
    _scoreBar = make<RaraJackpotScoreBar>(
        _mainClip, jackpotData->gameIsActive() ? jackpotData->currentScore : 0, jackpotData->targetScore);
    scoreBarAnimationComplete->add(this, &RaraJackpotDataView::onScoreBarAnimationComplete);
    scoreBarAnimationUpdate->add(this, &RaraJackpotDataView::onScoreBarAnimationUpdate);
    // The size before the push becomes the row's index, so it equals the row's place in the list
    // and later selects the player to show.
    for (auto clip : _mainClip->fishClipsByIndex("player_"))
        _entries->push(make<RaraJackpotDataEntryView>(_entries->size(), clip, false));
    // The user's own row isn't in _entries and gets its player from appUser(), so its index of -1
    // selects nothing.
    _ownEntry = make<RaraJackpotDataEntryView>(-1, _mainClip->fishRaraClip("player_you"), true);
    _model->raraJackpotDataPollingDataArrived->add(this, &RaraJackpotDataView::onDataArrived);
    GameTimer::instance()->application()->add(this, &RaraJackpotDataView::playRandomHint);
    onJackpotPollingDataArrived(true);
    RoomLayoutManager::instance->addLayoutComponent(this);
}

void RaraJackpotDataView::findParts()
{
    if (auto background = _mainClip->fishRaraClip("_raraJackpotBg"))
        background->gotoAndStopIfExists(Platform::current->isMobile() ? "#Mobile" : "#Web");
    _bounds = _mainClip->fish("_raraJackpotBounds");
    GuiUtils::hideObject(_bounds);
    _layoutConfiguration =
        ComponentLayoutConfiguration::fromJson(_mainClip->getClientProperty("json_layoutConfiguration").as<MapBase>(),
            SlotRoomManager::instance->roomUniqueName());
    // Finds the highest hint number from the single character after "#Hint". Labels up to "#Hint3"
    // give 3, and a character that isn't a digit counts as 0. Without such labels maxHintIndex
    // stays -1, which turns the random hints off.
    if ((_infoPanel = _mainClip->fishRaraClip("gameInfoPanel")))
        for (auto label : ClipUtils::collectFrames(_infoPanel, "#Hint")) {
            int digit = label.unitAt(5) - '0';
            maxHintIndex = std::max(maxHintIndex, digit >= 0 && digit <= 9 ? digit : 0);
        }
    // A counter without a label stands in when the art has none, so the other methods can use
    // _prizePool without a null check.
    if (!(_prizePool = TickupHelper::fish(_mainClip, "prizePoolLabel")))
        _prizePool = make<NumberTickupHelper>();
    if ((_infoButton = _mainClip->fishSmartButton("infoButton")))
        _infoButton->clicked()->add(this, &RaraJackpotDataView::onInfoButtonClicked);
}

void RaraJackpotDataView::onInfoButtonClicked()
{
    if (jackpotData->infoPopupPakUrl)
        make<RaraJackpotInfoPopup>(jackpotData->infoPopupPakUrl)->show();
}

void RaraJackpotDataView::setVisible(bool visible) { GuiUtils::setVisible(_root, visible); }

Ref<DisplayObject> RaraJackpotDataView::view() { return _root; }

Rectangle RaraJackpotDataView::viewBounds() { return GuiUtils::bounds(_bounds); }

void RaraJackpotDataView::destroy()
{
    // The root is made by init(), so it has to go even if prepareForJackpot() was never called. In
    // that case nothing else was built, and the method ends at the next test.
    GuiUtils::removeAllAndFromParent(std::exchange(_root, nullptr));
    if (!_mainClip)
        return;
    // Callbacks end before the parts that they use are destroyed.
    endCallbacks(this);
    if (tracker())
        tracker()->clearIgnoreEndedJackpotId();
    // The null _mainClip also marks the panel as closed. Handlers such as clearData() and
    // moveFromPlayingToGameEnded() test it and do nothing, and currentViewState() returns "".
    GuiUtils::removeAllAndFromParent(std::exchange(_mainClip, nullptr));
    DestroyUtils::destroyAll(_entries);
    _ownEntry = DestroyUtils::destroy(_ownEntry);
    _prizePool = DestroyUtils::destroy(_prizePool);
    _scoreBar = DestroyUtils::destroy(_scoreBar);
    _infoButton = DestroyUtils::destroy(_infoButton);
    profilePicturesHelper = DestroyUtils::destroy(profilePicturesHelper);
    RaraJackpotRoomSounds::instance()->destroy();
}

// ---- States ----

Text RaraJackpotDataView::currentViewState() const { return _mainClip ? _mainClip->currentLabel() : ""; }

void RaraJackpotDataView::onSendStarsToJackpotCompleted()
{
    if (!_model->isJackpotActive())
        return;
    // waitsForStars() reads this flag and lets the player's new score through. It is up only
    // around this one update, so later polls are held back again.
    updateAppUserFlow = true;
    turn([this] { onDataArrived(); });
    updateAppUserFlow = false;
}

// Stores the new data, then acts on the current state. During a transition the label matches none
// of the states, so the data is kept but not displayed, and the next poll after the transition
// picks it up.
void RaraJackpotDataView::onJackpotPollingDataArrived(bool firstTime)
{
    if (!_mainClip)
        return;
    jackpotData = _model->getRaraJackpotData();
    Text state = currentViewState();
    logger.debug("onJackpotPollingDataArrived:: jackpotId={0}, currentViewState={1}, updateAppUserFlow={2}",
        jackpotData->id, state, updateAppUserFlow);
    // The first data jumps straight to a state without a transition. A jackpot that isn't active
    // goes on to the tests below, where one that has already ended gets its requested id cleared.
    if (firstTime) {
        state = jackpotData->gameIsActive() ? kPlaying : kWaiting;
        logger.debug("First Time:: Moving to {0} state", state);
        _mainClip->gotoAndStop(state);
        if (state == kPlaying)
            return startPlaying();
    }
    if (state == kPlaying) {
        updateView();
    } else if (state == kGameEnded) {
        // Polls go on while the clip rests in #GameEnded, so the flag lets the flow run once per
        // jackpot. The flag is set only when the jackpot is closed, so earlier polls don't use it
        // up. clearData() lowers it again.
        if (jackpotData->closed() && !std::exchange(gameEndedFlowExecuted, true))
            executeGameEndedFlow();
    } else if (state == kWaiting && jackpotData->gameIsActive()) {
        logger.debug("Moving from #Waiting to #Playing state of jackpotId={0}", jackpotData->id);
        _mainClip->gotoAndPlay("#WaitingToPlaying");
        startPlaying();
    } else if (state == kWaiting && jackpotData->ended()) {
        _model->clearRequestJackpotId();
    }
}

void RaraJackpotDataView::startPlaying()
{
    // This panel reports the end of the jackpot, so the application's popups have to ignore it.
    tracker()->setIgnoreEndedJackpotId(jackpotData->id);
    // Counts as a hint, so the first random hint comes no sooner than 60 seconds after the start,
    // and the other hints no sooner than 30.
    lastTimeHintPlayed = CoreUtils::getTimer2();
    updateView();
}

void RaraJackpotDataView::onScoreBarAnimationComplete()
{
    // The bar reports the end of its counts during the game too, so this waits for one that finds
    // the jackpot ended. The exchange stands last because it must set the flag only when the other
    // conditions hold.
    if (currentViewState() != kPlaying || !jackpotData->ended() || std::exchange(jackpotWonPlayed, true))
        return;
    logger.debug("Playing ScoreBar Win Jackpot Animation");
    _scoreBar->onJackpotWon({this, &RaraJackpotDataView::moveFromPlayingToGameEnded});
}

// Called back by the win animation. It only starts the transition. The popup follows when a later
// poll finds the clip in #GameEnded and the jackpot closed.
void RaraJackpotDataView::moveFromPlayingToGameEnded()
{
    if (!_mainClip)
        return;
    if (currentViewState() != kPlaying)
        return logger.error(
            "Should had move from Playing To EndGame but current view state is: {0}", currentViewState());
    logger.debug("Moving from #Playing to #EndGame state");
    _mainClip->gotoAndPlay("#PlayingToGameEnded");
}

void RaraJackpotDataView::executeGameEndedFlow()
{
    logger.debug("Executing GameEnded Flow");
    // A player who took no part or won nothing sees no popup, and the panel goes straight back to
    // waiting.
    if (auto own = jackpotData->appUser(); !own || !(own->winAmount > 0))
        return moveFromGameEndedToWaiting();
    auto popup = make<RaraJackpotEndedPopup>(jackpotData);
    // The panel keeps the results of the ended jackpot until the popup is done.
    popup->getCompleteSignal()->addOnce(this, &RaraJackpotDataView::moveFromGameEndedToWaiting);
    popup->show();
    tracker()->clearIgnoreEndedJackpotId();
    tracker()->removeRaraJackpotById(jackpotData->id);
}

void RaraJackpotDataView::moveFromGameEndedToWaiting()
{
    if (currentViewState() != kGameEnded)
        return logger.error(
            "Should had move from #GameEnded To #Waiting but current view state is: {0}", currentViewState());
    logger.debug("Moving From #GameEnded to #Waiting state");
    _model->clearRequestJackpotId();
    // The values are cleared by the callback of the transition and not before it, so they don't
    // drop to 0 while the results are still in view.
    ClipUtils::gotoAndPlay(_mainClip, "#GameEndedToWaiting", {this, &RaraJackpotDataView::clearData});
}

void RaraJackpotDataView::clearData()
{
    if (!_mainClip)
        return;
    logger.debug("Clearing data of last jackpot after moving to #GameEnded state");
    isAppUserAnimationsRunning = nullptr;
    jackpotWonPlayed = gameEndedFlowExecuted = false;
    // Without this, the first leaderboard of the next jackpot would be compared with the last one
    // of this jackpot, and could announce a change of first place that never happened.
    lastLeaderboardUpdatejackpotData = nullptr;
    // A value of 0 also tells updatePrizePool() to begin the next pool at half its amount.
    _prizePool->clearAndSetValue(0);
    ContainerUtils::updateSmartTextField(_mainClip, "totalPlayersLabel", "0");
    std::exchange(profilePicturesHelper, make<RaraJackpotProfilePicturesHelper>())->destroy();
    _ownEntry->clearData();
    for (auto entry : _entries)
        entry->clearData();
    _scoreBar->slideDownAndReset(1);
    // Each percentage is erased when the bar reaches it, so the list has to be filled again for
    // the next jackpot.
    scorePercentForStarsHints.assign(std::begin(STARS_PERCENT_HINTS_LIST), std::end(STARS_PERCENT_HINTS_LIST));
}

// ---- Displayed values ----

void RaraJackpotDataView::updateView()
{
    // The number of players and their pictures say nothing about the player's own stars, so they
    // are updated even when the rest is held back.
    ContainerUtils::updateSmartTextField(
        _mainClip, "totalPlayersLabel", NumberFormatUtils::formatNumber(jackpotData->playerCount));
    loadPlayerPictures();
    if (isAppUserAnimationsRunning)
        return logger.debug("Jackpot Polling Data Arrived, BUT isAppUserAnimationsRunning active, aborting");
    // An early return also leaves lastLeaderboardUpdatejackpotData alone, so the next leaderboard
    // is compared with the one last displayed and not with a poll that was skipped.
    if (waitsForStars())
        return;
    updatePrizePool();
    // The last count takes 2 seconds instead of 4, because the win animation waits for it.
    _scoreBar->updateJackpotScore(jackpotData->currentScore, jackpotData->targetScore, jackpotData->ended() ? 2 : 4,
        scoreBarAnimationComplete, scoreBarAnimationUpdate);
    updateLeaderboard();
}

void RaraJackpotDataView::loadPlayerPictures()
{
    constexpr int kEnough = 10;
    auto players = presentIn(jackpotData->players);
    // Players with the highest scoreDelta come first, so their pictures get the few places. Ties
    // keep their order: deltas of 5, 0 and 5 give the first player, the third, then the second.
    std::ranges::stable_sort(players, std::greater(), [](auto& player) { return player->scoreDelta; });
    for (auto& player : players)
        if (profilePicturesHelper->loadedImagesCount() < kEnough && !player->isAppUser())
            profilePicturesHelper->loadImage(player->profileImageUrl);
}

// Returns whether the new data must wait, because it would show the player's gain before the stars
// have reached the bar. If the row shows 120 and a poll brings 150, the change is 30 and the
// update is held back. When the stars land, updateAppUserFlow is true, the result is false, and
// the row goes to 150.
bool RaraJackpotDataView::waitsForStars()
{
    auto changes = make<RaraJackpotPlayerDataChanges>();
    auto own = jackpotData->appUser();
    // An empty row shows 0, so comparing with it would turn the player's first data into a gain.
    // Without hasData both changes keep their initial values.
    if (own && _ownEntry->hasData) {
        changes->scoreChange = own->score - _ownEntry->scoreLabel->value();
        changes->rankChange = own->rank - _ownEntry->rankLabel->value();
    }
    if (updateAppUserFlow) {
        if (changes->scoreChange > 0) {
            // Blocks further polls from changing the pool, bar and rows for 200 milliseconds. The
            // present call has already passed that test in updateView(), so it still displays the
            // new score.
            isAppUserAnimationsRunning = "Score/Rank Update";
            invokeLaterInRoom({this, &RaraJackpotDataView::clearAppUserAnimationsFlag}, 200);
            logger.debug("AppUserUpdate: Score changed to {0}", own->score);
        } else {
            logger.debug("AppUserUpdate: Score is the same as before {0} - simply updating view", own ? own->score : 0);
        }
        return false;
    }
    // If other players have filled the jackpot, the player gets no more stars to wait for.
    bool isOver = jackpotData->ended() && (jackpotData->closed() || changes->scoreChange == 0);
    if (!changes->anyChange() || currentViewState() != kPlaying || isOver)
        return false;
    logger.debug("RaraJackpot Polling Data Arrived, but it contains updated data about the App User - LeaderBoard will "
                 "not be updated until any spins complete {0}",
        changes->toString());
    return true;
}

void RaraJackpotDataView::clearAppUserAnimationsFlag()
{
    logger.debug("Clearing 'App-User Animations' Flag, which is currently {0}", isAppUserAnimationsRunning);
    isAppUserAnimationsRunning = nullptr;
}

void RaraJackpotDataView::updatePrizePool()
{
    double pool = jackpotData->prizePool;
    // A fresh counter starts at half the pool so that it has something to count. A pool of 1000
    // begins at 500 and rises to 1000 in 7 seconds.
    if (_prizePool->value() == 0)
        _prizePool->setValue(pool / 2);
    bool isRunning = currentViewState() == kPlaying || currentViewState() == kGameEnded;
    // During a game the displayed pool never falls. If it shows 1000 and a poll says 900, it stays
    // at 1000. In the other states it may also count down.
    if (!isRunning || _prizePool->value() <= pool)
        _prizePool->tickup(pool, 7);
}

void RaraJackpotDataView::updateLeaderboard()
{
    // Keeps the previously displayed data, against which gains and the change of first place are
    // measured.
    auto before = std::exchange(lastLeaderboardUpdatejackpotData, jackpotData);
    auto show = [&](const Ref<RaraJackpotDataEntryView>& entry, const Ref<RaraJackpotPlayer>& player) {
        entry->updateEntry(player, player && before ? before->getPlayer(player->userId) : nullptr);
    };
    show(_ownEntry, jackpotData->appUser());
    auto players = presentIn(jackpotData->players);
    // Rows beyond the number of players get null, which empties them. With four players, the rows
    // with index 4 and 5 are cleared.
    for (auto entry : _entries)
        show(entry, entry->index < std::ssize(players) ? players[size_t(entry->index)] : nullptr);

    auto earlier = presentIn(before ? before->players : nullptr);
    // The first leaderboard of a jackpot has nothing before it, so it gives no hint. The new
    // leader is passed along, so the delayed hint names this player even if another poll arrives
    // within the second.
    if (!_entries->isEmpty() && !players.empty() && !earlier.empty() && earlier[0]->userId != players[0]->userId)
        invokeLaterInRoom({this, &RaraJackpotDataView::playFirstPlaceChangedHint, players[0]}, 1000);
    // The rows move to their playing look together, once there is a player for each of them.
    if (std::ssize(players) < _entries->size())
        return;
    _ownEntry->moveStateToPlaying();
    for (auto entry : _entries)
        entry->moveStateToPlaying();
}

void RaraJackpotDataView::onScoreBarAnimationUpdate()
{
    if (currentViewState() != kPlaying || jackpotData->ended() || !(jackpotData->currentScore > 0))
        return;
    // A new picture waits until the badge has finished its last move and a loaded picture is at
    // hand.
    if (_scoreBar->isCanPlayNewPlayerImage() && profilePicturesHelper->hasLoadedImages()
        && millisecondsSince(lastTimePlayerImagePlayedOnScoreBar) > MIN_TIME_BETWEEN_PLAYER_IMAGES_ON_SCOREBAR) {
        _scoreBar->replaceAndMovePlayerImage(profilePicturesHelper->popFirstImage());
        lastTimePlayerImagePlayedOnScoreBar = CoreUtils::getTimer2();
    }
    // std::erase() returns how many entries it removed, so each percentage triggers at most once
    // per jackpot, although the bar may report it in many steps. At 70 percent the fraction is
    // 0.7, and with a target of 1000 the hint says that about 300 stars are left. The percentage
    // is used up even if canHint() refuses the hint.
    if (int percent = _scoreBar->visualProgressPercent(); std::erase(scorePercentForStarsHints, percent))
        playStarsLeftHint(percent * 0.01);
}

// ---- Hints ----

bool RaraJackpotDataView::canHint(int afterMilliseconds) const
{
    // The info panel rests on "#Players" between hints, so this test keeps a new hint from cutting
    // off one that is still playing.
    return currentViewState() == kPlaying && _infoPanel && _infoPanel->currentLabel() == "#Players"
        && millisecondsSince(lastTimeHintPlayed) > afterMilliseconds;
}

void RaraJackpotDataView::playHint(Text label)
{
    _infoPanel->gotoAndPlayIfExists(label);
    lastTimeHintPlayed = CoreUtils::getTimer2();
}

void RaraJackpotDataView::playRandomHint()
{
    if (maxHintIndex < 0 || !canHint(TIME_BETWEEN_HINT_DISPLAY_IN_MS))
        return;
    int index = maxHintIndex > 0 ? CollectionUtils::randomIndex(maxHintIndex) : 0;
    // Avoids the same hint twice in a row by taking the next one. If the highest index is 3 and
    // hint 3 comes up again, (3 + 1) % 4 gives hint 0. With a single hint, 1 % 1 gives 0, so that
    // hint repeats.
    lastPlayedHintIndex = index == lastPlayedHintIndex ? (index + 1) % (maxHintIndex + 1) : index;
    playHint(Text("#Hint") + lastPlayedHintIndex);
}

void RaraJackpotDataView::playStarsLeftHint(double fraction)
{
    // Hints about the course of the game may follow another hint after 30 seconds, half the wait
    // of the random ones. The label is filled before the hint plays, and if that fails there is no
    // hint.
    if (canHint(TIME_BETWEEN_HINT_DISPLAY_IN_MS / 2)
        && ContainerUtils::updateSmartTextField(
            _infoPanel, "starsLabel", NumberFormatUtils::formatNumber(jackpotData->targetScore * (1 - fraction))))
        playHint("#StarsLeftHint");
}

void RaraJackpotDataView::playFirstPlaceChangedHint(Ref<RaraJackpotPlayer> player)
{
    // Besides the 30 seconds after any hint, this one keeps 60 seconds from its own last showing,
    // so two players who keep overtaking each other don't fill the panel. The name is written
    // last, when nothing else can refuse the hint.
    if (!canHint(TIME_BETWEEN_HINT_DISPLAY_IN_MS / 2) || !_infoPanel->fishRaraClip("playerImage")
        || millisecondsSince(lastTimeFirstPlaceChangedHintPlayed) <= TIME_BETWEEN_HINT_DISPLAY_IN_MS
        || !ContainerUtils::updateSmartTextField(_infoPanel, "playerNameLabel", player->fullName))
        return;
    playHint("#FirstPlaceChangedHint");
    // playHint() has just set lastTimeHintPlayed, so both times are the same moment.
    lastTimeFirstPlaceChangedHintPlayed = lastTimeHintPlayed;
}
