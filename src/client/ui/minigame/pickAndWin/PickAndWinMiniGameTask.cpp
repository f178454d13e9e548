/*
 * Lets the player open boxes until the picks run out, a terminator appears or no box is left, and
 * then pays. Each click goes through onBoxClicked(), which takes the next prize from the data and
 * updates the running picks, win and multiplier. A won mini-game interrupts the picking and
 * returns to it or to the end. finishGame() reveals the other prizes, shows the end panel and
 * leads to pay(). The running sums serve the display, while the credited amount comes from the
 * data.
 */
#include "ui/minigame/pickAndWin/PickAndWinMiniGameTask.h"

#include "common/gui/ContainerUtils.h"
#include "common/gui/TickupHelper.h"
#include "common/gui/dev/DebugMessagePopup.h"
#include "common/gui/tomahawk/CoinsLauncherHelper.h"
#include "common/sound/GameSoundMixerSource.h"
#include "common/tasks/TaskSequence.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/CollectionUtils.h"
#include "common/utils/DestroyUtils.h"
#include "common/utils/ListSearch.h"
#include "common/utils/TimeoutHelper.h"
#include "data/minigame/DecidedMiniGameData.h"
#include "platform/log/Log.h"
#include "ui/minigame/MiniGamePm.h"
#include "ui/minigame/PrizedMiniGamesHelper.h"

static constinit Log logger(PickAndWinMiniGameTask::record);

constexpr double kMusicFadeInSeconds = 0.5;

void PickAndWinMiniGameTask::setMiniGameData(Ref<MiniGameData> data) { _data = as<PickAndWinMiniGameData>(data); }
Ref<MiniGameData> PickAndWinMiniGameTask::gameData() { return _data; }
// Credits the amount from the data, not _winWithoutMultiplier, which is summed up during the picks
// for the labels and the end panel.
void PickAndWinMiniGameTask::grantImpl() { addCoins(_data->winAmount()); }
std::vector<Ref<MiniGameSessionData>> PickAndWinMiniGameTask::wonSessions() { return {_data->wonSession()}; }

void PickAndWinMiniGameTask::initImpl()
{
    _mainView = createMiniGameView("com.orvanta.slot.pickandwin.WinPopup");
    _picksLeft = _data->initialPicks;
    if (_mainView)
        _sounds = make<PickAndWinSounds>(_mainView);
}

bool PickAndWinMiniGameTask::startsBackgroundLate() const
{
    // Chooses one of two starting points for the music: startGameImpl() or showGame(). Both ask
    // this method with opposite conditions, so the loop is not started twice.
    return _mainView->getClientProperty("playBackgroundSoundOnIntroComplete", false).toBoolean();
}

void PickAndWinMiniGameTask::startGameImpl()
{
    silenceGameSoundsIfAsked(GameSoundMixerSource::PickAndWinMiniGame);
    if (_mainView->hasLabel("#ShowIntroduction")) {
        _sounds->play("PopupIsShown");
        if (!startsBackgroundLate())
            _sounds->loop("Background", kMusicFadeInSeconds);
    }
    play(_mainView, "#ShowIntroduction", {this, &PickAndWinMiniGameTask::showGame});
}

// Completes without crediting the coins. This is left to the feature that has awarded the game.
void PickAndWinMiniGameTask::executeWithoutPopupImpl(Ref<ITask>)
{
    auto steps = createSteps();
    steps->appendTask(PrizedMiniGamesHelper::createTaskForPrize(_data->wonSession()));
    steps->appendMethod({this, &PickAndWinMiniGameTask::completeQuietly});
    steps->execute();
}

void PickAndWinMiniGameTask::destroy()
{
    DestroyUtils::destroyAll(_boxes);
    DestroyUtils::destroyAll(arrayOf(_sounds, _idleAnimations, _endPanel, _winTickup));
}

// ---- The boxes' panel ----

void PickAndWinMiniGameTask::showGame()
{
    if (startsBackgroundLate())
        _sounds->loop("Background", kMusicFadeInSeconds);
    // Moves to the frame first, so that "boxesPanel" can be found and filled there before the clip
    // plays on from the same label.
    _mainView->gotoAndStopIfExists("#ShowGame");
    _boxesPanel = _mainView->fishRaraClip("boxesPanel");
    if (_boxesPanel)
        turn([this] { initBoxesPanel(); });
    // Also catches a missing panel, because no boxes have been created then. No end panel exists
    // at this point, so pay() grants and completes at once.
    if (_picksLeft <= 0 || !hasBoxesLeft()) {
        logger.error("The pick-and-win game has no picks or no boxes");
        return pay();
    }
    _mainView->gotoAndPlayIfExists("#ShowGame");
}

void PickAndWinMiniGameTask::initBoxesPanel()
{
    ContainerUtils::updateSmartTextFieldNumber(_mainView, "gameBetLabel", _data->bet);
    // Has to precede updateTotalWinView(), which does nothing without the tickup.
    _winTickup = TickupHelper::fish(_boxesPanel, "winLabel");
    updatePicksLeftView();
    updateMultiplierView();
    updateTotalWinView(false);

    auto panels = make<PickAndWinBonusPanelsHelper>(_boxesPanel);
    // Both settings are on unless the art turns them off.
    auto setting = [&](const char* name) { return _boxesPanel->getClientProperty(name, true).toBoolean(); };
    _data->prizes = allIn(_data->prizes, [](auto&) { return true; });
    for (int i = 0; i < _data->prizes->size(); ++i) {
        auto clip = _boxesPanel->fishRaraClip(Text("box") + i);
        if (!clip)
            DebugMessagePopup::showSmallPopup(Text("Can't find box") + i);
        auto box = make<PickAndWinGiftBox>(
            this, clip, panels, setting("shouldTweenPrizes"), setting("shouldShowPrizeWithKMB"));
        box->init();
        box->emitterActionSignal->add(this, &PickAndWinMiniGameTask::onEmitterAction);
        // A box reports one click at most, so it can't use up a second pick.
        box->boxClickedSignal->addOnce(this, &PickAndWinMiniGameTask::onBoxClicked);
        _boxes->push(box);
    }
    _idleAnimations = make<PickAndWinIdleAnimationManager>(_boxes);
    _idleAnimations->start();
}

void PickAndWinMiniGameTask::updatePicksLeftView()
{
    ContainerUtils::updateSmartTextField(_boxesPanel, "picksLeftLabel", Text::of(_picksLeft));
}

void PickAndWinMiniGameTask::updateMultiplierView()
{
    ContainerUtils::updateSmartTextField(_boxesPanel, "multiplierLabel", Text("X") + _multiplier);
}

void PickAndWinMiniGameTask::updateTotalWinView(bool animate)
{
    // Shows the sum before multiplication; the multiplier has its own label.
    if (_winTickup && animate)
        _winTickup->tickup(_winWithoutMultiplier, 0.5);
    else if (_winTickup)
        _winTickup->clearAndSetValue(_winWithoutMultiplier);
}

void PickAndWinMiniGameTask::onEmitterAction(Ref<EmitterAction> action)
{
    _workingEmitterCount += action == EmitterAction::START ? 1 : -1;
    // The count already includes an emitter that has just started, so reaching the maximum is
    // still allowed and one more turns the property off. It turns on again when enough of them
    // have ended.
    bool canShowEmitter = _workingEmitterCount <= MAX_EMITTER_CONCURRENTLY;
    _mainView->putClientProperty("canShowEmitter", canShowEmitter);
    logger.debug("emitter is on: {0}", action);
    logger.debug("workingEmitterCount: {0}", _workingEmitterCount);
    logger.debug("canShowEmitter: {0}", canShowEmitter);
}

// Switches the clicks and the idle animations together, so that boxes don't invite a click they
// would ignore.
void PickAndWinMiniGameTask::allowPicks(bool allowed)
{
    for (auto box : _boxes)
        box->setResponsive(allowed);
    allowed ? _idleAnimations->start() : _idleAnimations->stop();
}

bool PickAndWinMiniGameTask::hasBoxesLeft() const
{
    return std::ranges::any_of(_boxes->items(), &PickAndWinGiftBox::canBePicked);
}

// ---- A pick ----

void PickAndWinMiniGameTask::onBoxClicked(Ref<PickAndWinGiftBox> box)
{
    --_picksLeft;
    updatePicksLeftView();
    // Prizes are dealt in the order of the picks, whichever box is clicked: the third click gets
    // prizes[2]. There is one box for each prize, so the index stays within the list.
    auto prize = _data->prizes[_picksCount++];
    // Before the box is opened: if it has no animation, it updates the displayed numbers at once.
    bool winsMiniGame = applyPrize(*prize);
    turn([&] { box->showPrize(prize, true); });
    // Judged after the prize is applied, because extra picks can save the game: the last pick
    // lowers the count from 1 to 0, and a prize of 2 picks raises it to 2. It is a field because a
    // mini-game may run before the answer is needed.
    _shouldFinish = _picksLeft <= 0 || prize->isTerminator() || !hasBoxesLeft();
    if (winsMiniGame)
        playPrizedMiniGame();
    else if (_shouldFinish)
        finishGame();
}

bool PickAndWinMiniGameTask::applyPrize(const PickAndWinPrize& prize)
{
    if (prize.isWinOrTerminator())
        _winWithoutMultiplier += prize.amount * _data->bet;
    else if (prize.isMultiplierUp())
        _multiplier = toInt32(_multiplier + prize.amount);
    else if (prize.isPlusPick())
        _picksLeft = toInt32(_picksLeft + prize.amount);
    // Counts mini-game symbols only, as the right side is skipped for other prizes. The comparison
    // is exact, so if 3 symbols are needed, the third one starts the game and a fourth doesn't
    // start it again.
    return prize.isMiniGame() && ++_miniGameSymbolCount == _data->symbolCountToWinMiniGame;
}

void PickAndWinMiniGameTask::playPrizedMiniGame()
{
    // Keeps the player from opening further boxes while the mini-game and its clips are running.
    allowPicks(false);
    auto games = PrizedMiniGamesHelper::createTaskForPrize(_data->prizedMiniGameSessionData, _mainView);
    auto steps = createSteps();
    steps->appendClipPlay(_mainView, "#BeforeMiniGame");
    steps->appendTask(games);
    // Runs after the games have ended, and uses the same helper object to read what was won.
    steps->appendMethod({this, &PickAndWinMiniGameTask::addWinOf, games});
    steps->appendClipPlay(_mainView, "#AfterMiniGame");
    steps->appendMethod({this, [this] { _shouldFinish ? finishGame() : allowPicks(true); }});
    steps->execute();
}

void PickAndWinMiniGameTask::addWinOf(Ref<PrizedMiniGamesHelper> games)
{
    // A game without a coin win leaves the sum and its label untouched.
    if (double win = MiniGameTaskUtils::winAmountOf(games->firstMiniGameData()); win > 0) {
        _winWithoutMultiplier += win;
        updateTotalWinView(true);
    }
}

// ---- The end ----

void PickAndWinMiniGameTask::finishGame()
{
    auto steps = createSteps();
    steps->appendMethod({this, &PickAndWinMiniGameTask::allowPicks, false});
    steps->appendFrameDelay(2000);
    if (_picksCount < BOXES_VISUAL_COUNT) {
        steps->appendMethod({_sounds, &MiniGameSounds::play}, {"NonPicked"});
        // Made only when reached, because building this task cuts the list of prizes down to the
        // picked ones.
        steps->appendTask(madeLater({this, &PickAndWinMiniGameTask::showNonPickedBoxes}));
        // The property is in seconds and the delay in milliseconds, so the default of 2 becomes
        // 2000.
        steps->appendFrameDelay(toInt32(_boxesPanel->getClientProperty("delayAfterLastPick", 2).toNumber() * 1000));
    }
    steps->appendClipPlay(_mainView, "#HideGame");
    steps->appendAsyncMethod({this, &PickAndWinMiniGameTask::showEndPanel});
    // Payment hangs on the completion of the whole chain, so it waits until showEndPanel() has
    // signalled that it is done.
    steps->getCompleteSignal()->addOnce(this, &PickAndWinMiniGameTask::pay);
    // A hook that returns true takes over, and the chain is not started here.
    if (!notifyAspect<"PickAndWinMiniGameTask.finishPickAndWinTask.before.execute">(this))
        steps->execute();
}

Ref<ITask> PickAndWinMiniGameTask::showNonPickedBoxes()
{
    // The rest must be copied before the list is shortened. With 9 prizes and 4 picks, rest gets
    // the prizes 4 to 8 and the list keeps 0 to 3.
    auto rest = _data->prizes->slice(_picksCount);
    _data->prizes->resize(_picksCount);
    int interval = _boxesPanel->getClientProperty("show_non_picked_interval_duration_ms", 0).toInt();
    // With an interval the boxes open one by one, so their order is mixed. Without one they open
    // with no delay between them, and the order is kept.
    if (interval > 0)
        CollectionUtils::shuffleVector(_boxes);
    auto tasks = make<TaskSequence>(interval > 0 ? "PickAndWinMiniGameTask.showNonPickedBoxes.tasks" : nullptr);
    for (auto box : _boxes) {
        if (box->picked())
            continue;
        // shift() runs while the sequence is built, so each unpicked box is tied to its own prize
        // before the first one opens.
        tasks->appendMethod({box, &PickAndWinGiftBox::showPrize, rest->shift(), false});
        if (interval > 0)
            tasks->appendFrameDelay(interval);
    }
    return tasks;
}

void PickAndWinMiniGameTask::showEndPanel(Ref<Signal<>> done)
{
    // Art without an end panel finishes here. _endPanel stays null, which makes pay() grant
    // without flying coins.
    if (!_mainView->gotoAndStopIfExists("#ShowEndPanel"))
        return done->dispatch();
    _endPanel = make<PickAndWinGiftEndPanel>(_mainView);
    _endPanel->init();
    _sounds->play("EndPanel");
    _endPanel->show(_winWithoutMultiplier, _multiplier, done);
    // With a claim button, the view just plays and completion is left to the end panel, which has
    // received the signal. Otherwise the end of the clip dispatches it.
    if (_endPanel->shouldWaitForClaimButton())
        _mainView->gotoAndPlay("#ShowEndPanel");
    else
        play(_mainView, "#ShowEndPanel", {this, [done] { done->dispatch(); }});
}

void PickAndWinMiniGameTask::pay()
{
    if (!_endPanel) {
        grant();
        return completeQuietly();
    }
    // Credits first, then lets the coins fly from the end panel. Completion is put off by 750 ms
    // to leave time for the flight.
    grantUnseen();
    TimeoutHelper::invokeLater({this, &PickAndWinMiniGameTask::completeQuietly}, 750);
    CoinsLauncherHelper::moveCoinsToTopBar(_endPanel->coinsOrigin());
}
