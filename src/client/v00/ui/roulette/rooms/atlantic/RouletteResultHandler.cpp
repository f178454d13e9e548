#include "v00/ui/roulette/rooms/atlantic/RouletteResultHandler.h"

#include "common/gui/GuiUtils.h"
#include "common/gui/StageHelper.h"
#include "common/sound/SoundDefinition.h"
#include "common/tasks/ClipPlayTask.h"
#include "common/tweens/TweenUtils.h"
#include "common/utils/AspectHooks.h"
#include "data/roulette/RouletteResponses.h"
#include "pm/CoinLedger.h"
#include "pm/PiggyBankPm.h"
#include "pm/UserPm.h"
#include "runtime/Turn.h"
#include "starpak/definition/starscript/RaraUtils.h"
#include "starpak/ui/RaraClip.h"
#include "ui/levelUp/LevelUpTasks.h"
#include "v00/ui/roulette/RouletteMainStage.h"
#include "v00/ui/roulette/RouletteRoomManager.h"
#include "v00/ui/roulette/RouletteSpinAnimationLinkages.h"
#include "v00/ui/roulette/controls/RouletteBoard.h"
#include "v00/ui/roulette/controls/RoulettePanels.h"
#include "v00/ui/roulette/controls/RoulettePlayersView.h"
#include "v00/ui/roulette/controls/RouletteResultHistoryEntryFactory.h"
#include "v00/ui/roulette/pm/RouletteRoomPm.h"
#include "v00/ui/roulette/rooms/atlantic/RouletteResultTasks.h"
#include "v00/ui/roulette/sound/RouletteSounds.h"
#include "v00/ui/table/ChipStack.h"

// In milliseconds, each before the next step.
static constexpr int kNumberTime = 1100, kFadeTime = 250, kMarkerTime = 600, kSweepTime = 500, kWinsTime = 1100;
static_assert(kNumberTime + kFadeTime + kMarkerTime + kSweepTime > TableLevelUpTask::FULL_BAR_MILLIS,
    "A level-up sets the balance to that before the win, so the win is paid later");

static Ref<IRouletteMainStage> mainStage() { return RouletteRoomManager::instance->rouletteMainStage(); }
static bool isCompleted(const Ref<RouletteGameData>& game) { return game->gameStatus == RouletteGameStatus::Completed; }

void RouletteResultHandler::init()
{
    _signals->betLevelChanged()->add({this, &RouletteResultHandler::onBetLevelChanged});
}

void RouletteResultHandler::destroy()
{
    if (auto run = std::exchange(_run, nullptr)) {
        run->cancel();
        run->destroy();
    }
}

void RouletteResultHandler::onBetLevelChanged()
{
    if (!notifyAspect<"RouletteResultHandler.onBetLevelChanged">())
        destroy();
}

Ref<IRouletteMainStage> RouletteResultHandler::rouletteMainStage() { return mainStage(); }

void RouletteResultHandler::processGameData(Ref<RouletteProcessedObject> processedObject)
{
    if (notifyAspect<"RouletteResultHandler.processGameData.start">(processedObject))
        return;
    auto game = processedObject->gameData();
    auto run = _run = make<TaskSequence>();
    run->setSkipsFailures(true);
    turn([&] { appendSteps(processedObject); });
    run->appendMethod({this, &RouletteResultHandler::endFlow, game});
    if (!notifyAspect<"RouletteResultHandler.processGameData.execute">(game))
        run->execute();
}

void RouletteResultHandler::appendSteps(Ref<RouletteProcessedObject> processedObject)
{
    auto game = processedObject->gameData();
    auto stage = rouletteMainStage();
    auto board = stage->rouletteBoard();
    _run->appendMethod({stage->devDataArea(), &RouletteDevDataArea::update, game});
    _run->appendTask(stage->playersView()->createUpdateSeatsTask(game));
    if (game->appUserReset)
        _run->appendMethod({board->chipPlacingLayer(), &RouletteChipPlacingLayer::resetPlayerView, game->getAppUser()});
    _run->appendTask(board->createUpdateBetsTask(game));
    _run->appendMethod({stage->playersView(), &RoulettePlayersView::showPlayerProfileHintIfPossible});
    _run->appendTask(make<RouletteSendLikesTask>(game));
    if (isCompleted(game)) {
        _run->appendAsyncMethod({this, &RouletteResultHandler::showExperience}, {game});
        _run->appendTask(createRouletteSpinTask());
    }
    _run->appendTask(make<RouletteProcessMetaFeaturesTask>(processedObject));
}

Ref<ITask> RouletteResultHandler::createRouletteSpinTask() { return make<RouletteResultTask>(); }

Ref<ITask> RouletteResultHandler::createLevelUpTask(Ref<RouletteGameData> gameData)
{
    if (notifyAspect<"RouletteResultHandler.createLevelUpTask">(this, gameData))
        return replacedResult<Ref<ITask>>();
    return as<ITask>(RaraUtils::createInstance("com.orvanta.client.ui.levelUp.RouletteLevelUpTask", arrayOf(gameData)));
}

void RouletteResultHandler::showExperience(Ref<Signal<>> completeSignal, Ref<RouletteGameData> gameData)
{
    if (_roomPm->isLevelAdvancedOnCompletedGame()) {
        auto levelUp = as<AbstractTask>(createLevelUpTask(gameData));
        levelUp->setCompleteSignal(completeSignal);
        levelUp->getErrorSignal()->addOnce({completeSignal, &Signal<>::dispatch});
        levelUp->execute();
        return;
    }
    if (auto user = gameData->getAppUser()->user) {
        _userPm->updateUserData(user->score, _userPm->userBalanceModel(), false, false);
        _userPm->updateVisualUserScore(false, false);
    }
    completeSignal->dispatch();
}

// Only the run that has shown a result acknowledges it.
void RouletteResultHandler::endFlow(Ref<RouletteGameData> gameData)
{
    auto current = _roomPm->currentGameData();
    if (!isCompleted(current))
        _roomPm->scheduleNextPollOrBet();
    else if (current == gameData)
        _roomPm->ackGame();
}

// ---- Steps ----

void RouletteSendLikesTask::executeImpl(Ref<ExecutionContext>)
{
    auto model = RouletteRoomPm::instance;
    for (auto likes = _gameData->likes; likes && model->likesCount() < likes->size();) {
        auto like = likes[model->likesCount()];
        model->setLikesCount(model->likesCount() + 1);
        if (like)
            mainStage()->playersView()->showLike(like->targetUserId);
    }
    dispatchComplete();
}

void RouletteProcessMetaFeaturesTask::executeImpl(Ref<ExecutionContext>)
{
    if (auto piggyBanks = PiggyBankPm::instance)
        piggyBanks->updateOnResponse(_answer->piggyBanks());
    dispatchComplete();
}

RouletteResultTask::RouletteResultTask() : _gameData(RouletteRoomPm::instance->currentGameData())
{
    using Chips = RouletteChipPlacingLayer;
    auto chips = mainStage()->rouletteBoard()->chipPlacingLayer();
    auto resultDisplayed = RouletteRoomPm::instance->signals->resultDisplayedOnScreen();
    setSkipsFailures(true);
    appendAsyncTask({this, &RouletteResultTask::spinWheel});
    appendMethod({this, &RouletteResultTask::showNumber});
    appendFrameDelay(kNumberTime);
    appendMethod({this, &RouletteResultTask::removeWheel});
    appendFrameDelay(kFadeTime);
    appendMethod({this, [this, resultDisplayed] { resultDisplayed->dispatch(_gameData); }});
    appendFrameDelay(kMarkerTime);
    appendMethod({chips, &Chips::sweepLostBets, _gameData});
    appendFrameDelay(kSweepTime);
    if (Chips::hasWinners(_gameData)) {
        appendMethod({chips, &Chips::addWins, _gameData});
        appendFrameDelay(kWinsTime);
        appendMethod({chips, &Chips::returnToPlayers});
        appendFrameDelay(ChipStack::FLIGHT_MILLIS);
    }
    appendMethod({this, &RouletteResultTask::pay});
}

void RouletteResultTask::cancel()
{
    TaskSequence::cancel();
    if (_rolling)
        _rolling->stop();
    if (auto wheel = std::exchange(_wheel, nullptr)) {
        wheel->stop();
        wheel->removeFromParent();
        if (_table)
            _table->gotoAndPlayIfExists("#Back");
    }
}

Ref<ITask> RouletteResultTask::spinWheel()
{
    using Linkages = RouletteSpinAnimationLinkages;
    auto wheel = GuiUtils::createClip(Text(Linkages::ANIMATION_LINKAGE) + Linkages::instance->getNextLinkageIndex());
    auto pockets = TableView::part(wheel, "pockets");
    auto order = pockets->getClientProperty("order").toText().split(",");
    auto pocket = std::ranges::find(order, Text::of(_gameData->winningNumber));
    if (pocket == order.end())
        throw Error(Text("The wheel has no number ") + _gameData->winningNumber);
    pockets->setRotation(GuiUtils::deg2rad(-360. * double(pocket - order.begin()) / double(order.size())));

    _wheel = wheel;
    TableView::part(mainStage()->mainMC(), "wheelHolder")->addChild(wheel);
    // An upright screen has room for both.
    bool isWide = StageHelper::virtualStageWidth() > StageHelper::virtualStageHeight();
    _table = isWide ? mainStage()->mainMC()->fishRaraClip("table") : nullptr;
    if (_table)
        _table->gotoAndPlayIfExists("#Aside");
    TweenUtils::show(wheel, kFadeTime / 1000.);
    _rolling = RouletteSounds::instance->playRole("WheelSpin");
    return make<ClipPlayTask>(wheel);
}

void RouletteResultTask::showNumber()
{
    if (_wheel)
        TableView::part(_wheel, "numberHolder")
            ->addChild(RouletteResultHistoryEntryFactory::instance->create(_gameData->winningNumber));
}

void RouletteResultTask::removeWheel()
{
    TweenUtils::dispose(std::exchange(_wheel, nullptr), kFadeTime / 1000.);
    if (_table)
        _table->gotoAndPlayIfExists("#Back");
}

void RouletteResultTask::pay()
{
    CoinLedger::showOutcome();
    CoinLedger::takeBalance(_gameData->getAppUser()->balance, _gameData);
    mainStage()->playersView()->showBalancesAfterGame(_gameData);
}
