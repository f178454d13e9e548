/*
 * Shows a fight whose winner is already fixed by isPlayerWin(). After the introduction, showGame()
 * builds one hitter per side, and from then on the main clip's timeline leads: its events start
 * the two shuffles and the opponent's attack. When that attack is over, the hit button is enabled,
 * and the player's click starts the second attack. onGameEnded() then chooses the winning or
 * losing sequence, and both finish in showChallengeOrComplete(). The hitters share the points bar,
 * the upper panel and the sounds, and report back through their complete signals.
 */
#include "ui/minigame/buddy/BattleBonusMiniGameTask.h"
#include "common/gui/ContainerUtils.h"
#include "common/gui/DisplayObjectMover.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/SmartButton.h"
#include "common/sound/GameSoundMixerSource.h"
#include "common/tasks/ITask.h"
#include "common/tasks/SignalBasedTask.h"
#include "common/tasks/TaskRace.h"
#include "common/tasks/TaskSequence.h"
#include "common/utils/ClipUtils.h"
#include "common/utils/CollectionUtils.h"
#include "common/utils/DestroyUtils.h"
#include "data/buddy/Buddy.h"
#include "data/buddy/BuddyTeam.h"
#include "data/minigame/BuddyMiniGameData.h"
#include "data/minigame/MiniGameData.h"
#include "gpu/AvailabilityLevel.h"
#include "gpu/RaraPakAvailabilityTask.h"
#include "platform/log/Log.h"
#include "pm/UserPm.h"
#include "starpak/ui/RaraClip.h"
#include "ui/application/imageCache/RaraClipsImageCache.h"
#include "ui/minigame/MiniGameTaskFactory.h"
#include "ui/mirtaz/BuddyView.h"

static constinit Log logger(BattleBonusMiniGameTask::record);

void BattleBonusMiniGameTask::setMiniGameData(Ref<MiniGameData> data) { _data = as<BattleBonusMiniGameData>(data); }
Ref<MiniGameData> BattleBonusMiniGameTask::gameData() { return _data; }

void BattleBonusMiniGameTask::initImpl()
{
    if (!_data->playerBuddy || !_data->opponentBuddy)
        return;
    _mainView = createMiniGameView("com.orvanta.minigame.BattleBonusMiniGamePopup");
    if (!_mainView)
        return;
    _images = make<RaraClipsImageCache>("Club", 2, 2);
    _sounds = make<BattleBonusSounds>(_mainView);
}

void BattleBonusMiniGameTask::startGameImpl()
{
    // The room may be showing one of these buddies.
    for (auto buddy : {_data->playerBuddy, _data->opponentBuddy})
        if (Buddy::getBuddy(buddy->programName))
            keepLoaded(buddy->animationPakUrl);
    silenceGameSounds(GameSoundMixerSource::BattleBonusMiniGame);
    downloadWinningPaks();
    playIntroduction();
}

// Starts the prize's download while the fight runs; nothing waits for it here.
// performWinSequence() later waits for the same packages at GPU level.
void BattleBonusMiniGameTask::downloadWinningPaks()
{
    if (_data->prizedMiniGame)
        RaraPakAvailabilityTask::getTaskRace(_data->prizedMiniGame->pakUrls(), AvailabilityLevel::Disk, 1)->execute();
}

void BattleBonusMiniGameTask::playIntroduction()
{
    auto steps = createSteps();
    // Stopping on the label also tests whether the art has an introduction. Without one, the fight
    // starts with no click on startButton.
    if (_mainView->gotoAndStopIfExists("#ShowIntroduction")) {
        steps->appendClipPlay(_mainView, "#ShowIntroduction");
        steps->appendTask(clickOn("startButton"));
    }
    steps->appendMethod({this, &BattleBonusMiniGameTask::showGame});
    steps->execute();
}

// ---- The fight ----

void BattleBonusMiniGameTask::showGame()
{
    // The clip has to stand on #Intro before hitButton is looked up, and initGamePanel() relies on
    // this check. onGameEnded() needs no hitters, so the result can be shown without the fight.
    if (!_mainView->gotoAndStopIfExists("#Intro") || !_mainView->fishRaraClip("hitButton")) {
        logger.error("The battle's art can't show the fight, so only the outcome is shown");
        return onGameEnded();
    }
    initGamePanel();
    // The timeline starts only now, after initGamePanel() has added the listeners for its events;
    // an event fired earlier would be lost.
    _mainView->gotoAndPlayIfExists("#Intro");
    _sounds->loop("Background");
}

void BattleBonusMiniGameTask::initGamePanel()
{
    _hitButton = _mainView->fishSmartButton("hitButton");
    _hitButton->clicked()->addOnce(this, &BattleBonusMiniGameTask::onHitClicked);
    _hitButton->setEnabled(false);
    auto bar = make<BattleBonusPointsBar>(_mainView);
    auto panel = make<BattleBonusUpperPanel>(_mainView);
    auto [playerBrick, opponentBrick] = calculateLastBrickIndices();

    panel->showPlayer("player", "YOU", UserPm::instance->user->imageUrl, _images);
    auto own = BuddyTeam::team ? BuddyTeam::team->unlockedMirtazProgramNames() : nullptr;
    _player = make<BattleBonusHitter>("player", _mainView, _data->playerBuddy, own, _data->playerBuddy->attackPower,
        playerBrick, bar, panel, _sounds);
    panel->showPlayer("opponent", _data->opponentName, _data->opponentImageUrl, _images);
    _opponent = make<BattleBonusHitter>("opponent", _mainView, _data->opponentBuddy, _data->opponentMirtazProgramNames,
        getOpponentAttackPower(), opponentBrick, bar, panel, _sounds);

    _hitHint = _mainView->fishRaraClip("hitHint");
    _mainView->addEventListener("start_player_shuffle", {this, &BattleBonusMiniGameTask::startPlayerShuffle});
    _mainView->addEventListener("start_opponent_shuffle", {this, &BattleBonusMiniGameTask::startOpponentShuffle});
    _mainView->addEventListener("opponent_hit", {this, &BattleBonusMiniGameTask::onOpponentHit});
}

// The winner's last brick is drawn first, from 6 to 9, and the loser's lies one or two below it,
// so the rows can't tie and both fit into brick_0 to brick_9. Draws of 2 and 1, for example, give
// 8 for the winner and 8 - 1 - 1 = 6 for the loser.
std::pair<int, int> BattleBonusMiniGameTask::calculateLastBrickIndices() const
{
    int winner = 6 + CollectionUtils::randomIndex(4), loser = winner - 1 - CollectionUtils::randomIndex(2);
    return _data->isPlayerWin() ? std::pair(winner, loser) : std::pair(loser, winner);
}

// Different powers are shown as they are. Equal ones would look like a draw, so the opponent's is
// shifted by 5 percent and rounded away from the player's: 50 becomes floor(47.5) = 47 if there
// are no consolation coins, and ceil(52.5) = 53 if there are.
double BattleBonusMiniGameTask::getOpponentAttackPower() const
{
    double power = _data->opponentBuddy->attackPower;
    if (power != _data->playerBuddy->attackPower)
        return power;
    return _data->consolationCoins == 0 ? std::floor(power * 0.95) : std::ceil(power * 1.05);
}

void BattleBonusMiniGameTask::startPlayerShuffle() { _player->startShuffle(); }

void BattleBonusMiniGameTask::startOpponentShuffle()
{
    // The signal is connected first, because with an empty line-up the shuffle has no delays and
    // may finish within startShuffle().
    _opponent->shuffleCompleteSignal->addOnce(this, [this] { _mainView->gotoAndPlayIfExists("#MoveToGame"); });
    _opponent->startShuffle();
}

void BattleBonusMiniGameTask::onOpponentHit()
{
    _opponent->attackCompleteSignal->addOnce(this, [this] {
        ClipUtils::gotoAndPlay(_hitHint, "#Show");
        _hitButton->setEnabled(true);
    });
    _opponent->createHitAnimation()->execute();
}

void BattleBonusMiniGameTask::onHitClicked()
{
    _mainView->gotoAndPlayIfExists("#Tap");
    ClipUtils::gotoAndPlay(_hitHint, "#Hide");
    _hitButton->setEnabled(false);
    auto steps = createSteps();
    // The wait for the player's attack has to be running before the attack starts, or its signal
    // could be missed. When celebrate() runs, both hitters have their view: the opponent's attack
    // came before the click, and the player's has just ended.
    steps->appendTask(make<SignalBasedTask>(_player->attackCompleteSignal));
    steps->appendMethod({_data->isPlayerWin() ? _player : _opponent, &BattleBonusHitter::celebrate});
    steps->appendFrameDelay(1000);
    steps->appendMethod({this, &BattleBonusMiniGameTask::onGameEnded});
    steps->execute();
    _player->createHitAnimation()->execute();
}

// ---- The end ----

void BattleBonusMiniGameTask::onGameEnded()
{
    if (_data->isPlayerWin())
        return performWinSequence();
    _sounds->stop("Background");
    performLoseSequence();
}

void BattleBonusMiniGameTask::performWinSequence()
{
    auto steps = createSteps();
    if (auto prize = _data->prizedMiniGame) {
        // The label is shown first so that youWonMessage can be found in its frame. Once moved to
        // the stage, the message no longer belongs to the main view, which is why the last step of
        // this branch and destroy() remove it explicitly.
        _mainView->gotoAndStopIfExists("#BeforeMiniGame");
        if ((_youWonMessage = _mainView->fishRaraClip("youWonMessage"))) {
            _youWonMessage->setTouchable(false);
            DisplayObjectMover::moveToStage(_youWonMessage);
        }
        steps->appendTask(RaraPakAvailabilityTask::getTaskRace(prize->pakUrls(), AvailabilityLevel::GPU, 2));
        steps->appendMethod({this, [this] { ClipUtils::gotoAndPlay(_youWonMessage, "#Play"); }});
        steps->appendClipPlay(_mainView, "#BeforeMiniGame");
        // The flag is set only when the prize game is about to start. If the battle is closed
        // before this step, grantImpl() still hands the prize over as unplayed.
        steps->appendAsyncTask({this, [this, prize] {
                                    _isPrizePlayed = true;
                                    return MiniGameTaskFactory::createMiniGamePopupOrTask("BattleBonus", prize);
                                }});
        steps->appendClipPlay(_mainView, "#AfterMiniGame");
        steps->appendMethod(GuiUtils::removeFromParentFunction(_youWonMessage));
    }
    steps->appendMethod({this, &BattleBonusMiniGameTask::showChallengeOrComplete});
    steps->execute();
}

void BattleBonusMiniGameTask::performLoseSequence()
{
    auto steps = createSteps();
    if (_mainView->gotoAndStopIfExists("#ShowEndPanel")) {
        _endPanel = make<BattleBonusEndPanel>(_mainView, _sounds, _data->consolationCoins, _data->opponentName);
        _mainView->gotoAndPlay("#ShowEndPanel");
        steps->appendAsyncMethod({this, [this](Ref<Signal<>> done) { _endPanel->show({done, &Signal<>::dispatch}); }});
    }
    steps->appendMethod({this, [this] {
                             grantUnseen();
                             fly(coinsSourceOr("collectButton"), _data->consolationCoins);
                         }});
    steps->appendClipPlay(_mainView, "#Outroduction");
    steps->appendMethod({this, &BattleBonusMiniGameTask::showChallengeOrComplete});
    steps->execute();
}

// After a defeat the coins are credited. After a win, the prize is kept for prizedMiniGameData()
// only if its game was not started, so that it isn't handed out a second time.
void BattleBonusMiniGameTask::grantImpl()
{
    if (!_data->isPlayerWin())
        addCoins(_data->consolationCoins);
    else if (!_isPrizePlayed)
        _unplayedPrize = _data->prizedMiniGame;
}

void BattleBonusMiniGameTask::destroy()
{
    GuiUtils::removeFromParent(std::exchange(_youWonMessage, nullptr));
    DestroyUtils::destroyAll(arrayOf(_sounds, _player, _opponent, _images));
}

// ---- The views ----

BattleBonusPointsBar::BattleBonusPointsBar(Ref<RaraClip> mainView) : _mainView(mainView) {}

void BattleBonusPointsBar::light(Text side, int brick)
{
    if (auto bricks = _mainView->fishRaraClip(side + "Bricks"))
        ClipUtils::fishAndPlay(bricks, Text("brick_") + brick, "#On");
}

BattleBonusUpperPanel::BattleBonusUpperPanel(Ref<RaraClip> mainView) : _mainView(mainView) {}

void BattleBonusUpperPanel::showPlayer(Text side, Text name, Text imageUrl, Ref<RaraClipsImageCache> images)
{
    auto panel = _mainView->fishRaraClip(side + "Panel");
    if (!panel)
        return;
    ContainerUtils::updateSmartTextField(panel, "nameLabel", name);
    if (auto holder = panel->fishRaraClip("profileImage"))
        images->setOrLoad(holder, imageUrl);
}

void BattleBonusUpperPanel::showPower(Text side, double power)
{
    if (auto panel = _mainView->fishRaraClip(side + "Panel"))
        ContainerUtils::updateSmartTextFieldNumber(panel, "powerLabel", power);
}

BattleBonusHitter::BattleBonusHitter(Text side, Ref<RaraClip> mainView, Ref<Buddy> buddy, Ref<List<Text>> lineUp,
    double attackPower, int lastBrickIndex, Ref<BattleBonusPointsBar> pointsBar, Ref<BattleBonusUpperPanel> upperPanel,
    Ref<BattleBonusSounds> sounds)
    : _side(side), _mainView(mainView), _buddy(buddy), _lineUp(lineUp), _attackPower(attackPower),
      _lastBrickIndex(lastBrickIndex), _pointsBar(pointsBar), _upperPanel(upperPanel), _sounds(sounds)
{
}

void BattleBonusHitter::startShuffle()
{
    constexpr int kTurns = 10;
    _running = make<TaskSequence>();
    // A missing or empty line-up skips the loop, which also keeps showCandidate() from a modulo by
    // zero; the buddy and the signal still follow. The delays grow from 60 to 186, 1230 in all.
    for (int turn = 0; _lineUp && !_lineUp->isEmpty() && turn < kTurns; ++turn) {
        _running->appendMethod({this, &BattleBonusHitter::showCandidate, turn});
        // The shuffle slows down.
        _running->appendFrameDelay(60 + 14 * turn);
    }
    _running->appendMethod({this, &BattleBonusHitter::showBuddy});
    _running->appendMethod({shuffleCompleteSignal, &Signal<>::dispatch});
    _running->execute();
}

void BattleBonusHitter::showCandidate(int turn)
{
    if (auto holder = _mainView->fishRaraClip(_side + "Shuffle"))
        GuiUtils::removeAllAndSet(holder, Buddy::createProfilePhotoForBuddy(_lineUp[turn % _lineUp->size()]));
    _sounds->play("Shuffle");
}

// Runs at the end of the shuffle and again at the start of the attack; the check of _view makes
// the second call do nothing. If the art has no place for the buddy, GuiUtils::empty() stands in,
// so that _view exists for the later animations.
void BattleBonusHitter::showBuddy()
{
    if (_view)
        return;
    ContainerUtils::hideObject(_mainView, _side + "Shuffle");
    _view = make<BuddyView>(_buddy);
    auto place = _mainView->fishRaraClip(_side + "Buddy");
    _view->init(place ? place : GuiUtils::empty());
}

// Builds the attack but leaves execute() to the caller, who can connect attackCompleteSignal
// first. A shuffle that is still running is cancelled so that it shows no more candidates during
// the attack; showBuddy() then puts the fighter in place.
Ref<ITask> BattleBonusHitter::createHitAnimation()
{
    if (_running)
        _running->cancel();
    _running = make<TaskSequence>();
    _running->appendMethod({this, [this] {
                                showBuddy();
                                _view->playAnimationTaskAndIdle("Attack");
                                _sounds->play("Hit");
                            }});
    // The last index is included: with 6, seven bricks light up, after pauses that grow from 100
    // to 196.
    for (int brick = 0; brick <= _lastBrickIndex; ++brick) {
        _running->appendFrameDelay(100 + 16 * brick);
        _running->appendMethod({this, &BattleBonusHitter::lightBrick, brick});
    }
    _running->appendMethod({attackCompleteSignal, &Signal<>::dispatch});
    return _running;
}

void BattleBonusHitter::lightBrick(int brick)
{
    _pointsBar->light(_side, brick);
    // The power climbs in step with the bricks and ends at the full value. With power 50 and last
    // index 6, brick 0 shows round(50 * 1 / 7) = 7 and brick 6 shows 50.
    _upperPanel->showPower(_side, std::round(_attackPower * (brick + 1) / (_lastBrickIndex + 1)));
    _sounds->play("Brick");
}

void BattleBonusHitter::celebrate() { _view->playAnimationTaskAndIdle("BigWin"); }

void BattleBonusHitter::destroy()
{
    endCallbacks(this);
    if (auto running = std::exchange(_running, nullptr))
        running->cancel();
}

BattleBonusEndPanel::BattleBonusEndPanel(
    Ref<RaraClip> mainView, Ref<BattleBonusSounds> sounds, double coins, Text opponentName)
    : _mainView(mainView), _sounds(sounds)
{
    ContainerUtils::updateSmartTextFieldWithSingleParam(mainView, "winnerLabel", opponentName);
    ContainerUtils::updateSmartTextFieldNumber(mainView, "consolationCoinsLabel", coins);
    ContainerUtils::setVisible(mainView, "consolation", coins > 0);
}

void BattleBonusEndPanel::show(Function<void()> onDone)
{
    _sounds->play("Lose");
    // Without a collect button there is nothing to click, so onDone is called at once; otherwise
    // the losing sequence would never get past this step.
    if (!_mainView->fishSmartButton("collectButton", onDone))
        onDone();
}
