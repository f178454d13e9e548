/*
 * Shows the end of a roulette game and, in two small tasks that complete at once, hands out likes
 * and piggy bank data. The result task builds its whole sequence in its constructor. Most of its
 * steps only start an animation, and the delay appended after such a step gives it time to run.
 * The wheel, the table and the rolling sound stay in fields, so that later steps and cancel() can
 * put the stage back.
 */
#include "v00/ui/roulette/rooms/atlantic/RouletteResultTasks.h"

#include "common/gui/GuiUtils.h"
#include "common/gui/StageHelper.h"
#include "common/sound/SoundDefinition.h"
#include "common/tasks/ClipPlayTask.h"
#include "common/tweens/TweenUtils.h"
#include "data/roulette/RouletteResponses.h"
#include "pm/CoinLedger.h"
#include "pm/PiggyBankPm.h"
#include "starpak/ui/RaraClip.h"
#include "ui/levelUp/LevelUpTasks.h"
#include "v00/ui/roulette/RouletteMainStage.h"
#include "v00/ui/roulette/RouletteRoomManager.h"
#include "v00/ui/roulette/RouletteSpinAnimationLinkages.h"
#include "v00/ui/roulette/controls/RouletteBoard.h"
#include "v00/ui/roulette/controls/RoulettePlayersView.h"
#include "v00/ui/roulette/controls/RouletteResultHistoryEntryFactory.h"
#include "v00/ui/roulette/pm/RouletteRoomPm.h"
#include "v00/ui/roulette/rooms/atlantic/RouletteResultHandler.h"
#include "v00/ui/roulette/sound/RouletteSounds.h"
#include "v00/ui/table/ChipStack.h"

// How long each step takes before the next one begins.
static constexpr int kNumberMs = 1100, kFadeMs = 250, kMarkerMs = 600, kSweepMs = 500, kWinsMs = 1100;
// Adds up only the delays that run in every game: 1100 + 250 + 600 + 500 = 2450 ms. Without
// winners, nothing else separates the number from pay().
static_assert(kNumberMs + kFadeMs + kMarkerMs + kSweepMs > TableLevelUpTask::FULL_BAR_MILLIS,
    "A level-up sets the balance to that before the win, so the win is paid later");

static Ref<IRouletteMainStage> mainStage() { return RouletteRoomManager::instance->rouletteMainStage(); }

void RouletteSendLikesTask::executeImpl(Ref<ExecutionContext>)
{
    auto model = RouletteRoomPm::instance;
    // The model counts the likes already shown. With 3 shown and 5 in the list, the entries at 3
    // and 4 follow; a null list shows nothing.
    for (auto likes = _gameData->likes; likes && model->likesCount() < likes->size();) {
        auto like = likes[model->likesCount()];
        // Counted before it is shown, so a null entry is passed over and the loop always moves on.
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

// Takes the game data right here, so the model must already hold the finished game. Later steps
// keep to that game even if the model moves on.
RouletteResultTask::RouletteResultTask() : _gameData(RouletteRoomPm::instance->currentGameData())
{
    using Chips = RouletteChipPlacingLayer;
    auto chips = mainStage()->rouletteBoard()->chipPlacingLayer();
    auto resultDisplayed = RouletteRoomPm::instance->signals->resultDisplayedOnScreen();
    // An error, such as the one thrown by spinWheel(), must not keep the sequence from reaching
    // pay().
    setSkipsFailures(true);
    appendAsyncTask({this, &RouletteResultTask::spinWheel});
    appendMethod({this, &RouletteResultTask::showNumber});
    appendFrameDelay(kNumberMs);
    appendMethod({this, &RouletteResultTask::removeWheel});
    appendFrameDelay(kFadeMs);
    appendMethod({this, [this, resultDisplayed] { resultDisplayed->dispatch(_gameData); }});
    appendFrameDelay(kMarkerMs);
    appendMethod({chips, &Chips::sweepLostBets, _gameData});
    appendFrameDelay(kSweepMs);
    // Decided while the sequence is built: a game without winners goes straight from the sweep to
    // pay().
    if (Chips::hasWinners(_gameData)) {
        appendMethod({chips, &Chips::addWins, _gameData});
        appendFrameDelay(kWinsMs);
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
    // The field is empty once removeWheel() has run, so the wheel and the table are not sent away
    // twice.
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
    // Thrown before the stage is touched, so a failed spin leaves no wheel behind.
    if (pocket == order.end())
        throw Error(Text("The wheel has no number ") + _gameData->winningNumber);
    // Turns the winning pocket back to the top. With 38 numbers, the one at index 19 lies half a
    // turn away: -360 * 19 / 38 = -180 degrees.
    pockets->setRotation(GuiUtils::deg2rad(-360. * double(pocket - order.begin()) / double(order.size())));

    _wheel = wheel;
    TableView::part(mainStage()->mainMC(), "wheelHolder")->addChild(wheel);
    // An upright screen has room for both.
    bool isWide = StageHelper::virtualStageWidth() > StageHelper::virtualStageHeight();
    _table = isWide ? mainStage()->mainMC()->fishRaraClip("table") : nullptr;
    if (_table)
        _table->gotoAndPlayIfExists("#Aside");
    TweenUtils::show(wheel, kFadeMs / 1000.);
    _rolling = RouletteSounds::instance->playRole("WheelSpin");
    return make<ClipPlayTask>(wheel);
}

void RouletteResultTask::showNumber()
{
    // There is no wheel if spinWheel() failed.
    if (_wheel)
        TableView::part(_wheel, "numberHolder")
            ->addChild(RouletteResultHistoryEntryFactory::instance->create(_gameData->winningNumber));
}

void RouletteResultTask::removeWheel()
{
    // Clears the field before the fade, so that a cancel() during it leaves the wheel to the
    // tween.
    TweenUtils::dispose(std::exchange(_wheel, nullptr), kFadeMs / 1000.);
    if (_table)
        _table->gotoAndPlayIfExists("#Back");
}

// Runs after the chips have moved, so that the new balances don't give the result away early.
void RouletteResultTask::pay()
{
    CoinLedger::showOutcome();
    CoinLedger::takeBalance(_gameData->getAppUser()->balance, _gameData);
    mainStage()->playersView()->showBalancesAfterGame(_gameData);
}
