/*
 * Shows a spin's result and lets a jackpot reward stand in for the win when the spin has no win of
 * its own. rewardAmount() makes this choice, and the win's scale, cells and big win animation
 * follow from it. While the win steps are put together, the reward is credited and a step is added
 * that polls the room's jackpot helper until its announcement is over. `_creditedResult` keeps a
 * result from being credited twice, and `_nextPoll` holds the pending poll so that it can be
 * cancelled.
 */
#include "v00/ui/slot/rooms/dadurazado/RegularSpinHandlerDaduRazado.h"

#include "common/tasks/TaskSequence.h"
#include "common/utils/timeout/InvokeLaterInRoom.h"
#include "data/slot/SpinResult.h"
#include "data/slot/SpinResultFeatures.h"
#include "data/slot/WinScale.h"
#include "pm/CoinLedger.h"
#include "pm/NewTotalBetManager.h"
#include "ui/fireJackpot/FireJackpot.h"
#include "v00/ui/slot/rooms/dadurazado/DaduRazadoMachine.h"
#include "v00/ui/slot/rooms/mechanic/MechanicEffects.h"
#include "v00/ui/slot/rooms/shared/MachineRoom.h"
#include "v00/ui/slot/win/BigWinAnimationTask.h"
#include "v00/ui/slot/win/GameControllerUtils.h"

using JackpotHelper = DaduRazadoFireJackpotHelper;
// In milliseconds.
static constexpr int kPollIntervalMs = 50;

static Ref<DaduRazadoRoom> twinsRoom() { return as<DaduRazadoRoom>(MechanicRoom::instance); }

// ---- A reward as the win ----

double RegularSpinHandlerDaduRazado::rewardAmount()
{
    // Asks the result for its own scale. computeWinScale() can't be used here, because it leads
    // back to this method.
    auto reward = currentSpinResult()->getWinScale() == WinScale::None ? JackpotHelper::winningReward() : nullptr;
    return reward ? reward->winAmount : -1;
}

Ref<SymbolLocations> RegularSpinHandlerDaduRazado::rewardCells()
{
    // A reward with an amount of zero has no cells either.
    return rewardAmount() > 0 ? DaduRazadoRoom::ALL_SYMBOL_LOCATIONS() : nullptr;
}

void RegularSpinHandlerDaduRazado::creditReward()
{
    auto result = currentSpinResult();
    auto reward = JackpotHelper::winningReward();
    // The exchange marks the result before anything is paid. The first call finds another result
    // and goes on; a second one, such as from destroyRoom(), finds the same result and returns. A
    // result without a reward is not marked.
    if (!reward || std::exchange(_creditedResult, result) == result)
        return;
    // With a line win this is -1, and the balance is requested instead of being raised here. As
    // the result is marked by now, that request also happens once for each result.
    double amount = rewardAmount();
    // A line win is shown in place of the reward. The server has paid both.
    if (!(amount > 0))
        return CoinLedger::askServer();
    reward->credit();
    // The payout carries no cells. The payout factory fills this gap with those of rewardCells().
    auto payout = make<PayoutSpinResultFeature>();
    payout->betLineNumber = -1;
    payout->winAmount = amount;
    result->appendPayout(payout);
}

bool RegularSpinHandlerDaduRazado::isWinSpin()
{
    if (auto replaced = notifyAspect<bool>(machine.hook("isWinSpin")))
        return *replaced;
    // A reward makes the spin a win even beside a line win, where rewardAmount() returns -1.
    return JackpotHelper::winningReward() || MechanicSpinHandler::isWinSpin();
}

Ref<WinScale> RegularSpinHandlerDaduRazado::scaleOfWinSteps()
{
    // Without this the scale would be None whenever the reward is the win, since rewardAmount()
    // requires just that of the result.
    double amount = rewardAmount();
    return amount > 0 ? WinScale::compute(amount, NewTotalBetManager::instance->totalBet())
                      : currentSpinResult()->getWinScale();
}

// A hook here changes the win sound and the blocking of the spin button, but not
// scaleOfWinSteps(), which doesn't pass through it.
Ref<WinScale> RegularSpinHandlerDaduRazado::computeWinScale()
{
    if (auto replaced = notifyAspect<Ref<WinScale>>(machine.hook("computeWinScale")))
        return *replaced;
    return scaleOfWinSteps();
}

Text RegularSpinHandlerDaduRazado::getWinSoundRole()
{
    if (auto replaced = notifyAspect<Text>(machine.hook("getWinSoundRole")))
        return *replaced;
    return GameControllerUtils::findBestSoundByScale(computeWinScale());
}

Ref<WinScale> RegularSpinHandlerDaduRazado::getWinScaleForDisablingSpinButton(Ref<SpinResult> spinResult)
{
    if (auto replaced = notifyAspect<Ref<WinScale>>(machine.hook("getWinScaleForDisablingSpinButton"), spinResult))
        return *replaced;
    // The scale comes from the current result; the argument is passed to the hook alone.
    return computeWinScale();
}

// ---- The show of a result ----

void RegularSpinHandlerDaduRazado::appendOwnWinSteps(Ref<TaskSequence> tasks)
{
    // The poll is merely queued, while creditReward() runs at once. The payout is therefore in the
    // result before the steps start, and stopping the sequence can't lose the credit.
    tasks->appendAsyncMethod({this, &RegularSpinHandlerDaduRazado::pollForWinStarting});
    creditReward();
}

void RegularSpinHandlerDaduRazado::appendWinStep(const Ref<TaskSequence>& tasks, MachineSpec::Step step)
{
    if (step == MachineSpec::Dimmer)
        tasks->appendMethod({this, &RegularSpinHandlerDaduRazado::showReelsWinDimmer});
    else
        MechanicSpinHandler::appendWinStep(tasks, step);
}

Ref<ITask> RegularSpinHandlerDaduRazado::createBigWin()
{
    // Receives -1 if the spin's own win is to be shown.
    return make<GenericWinAnimationTask_Mechanic>(rewardAmount());
}

Ref<ITask> RegularSpinHandlerDaduRazado::createShowcase(ExtraTaskSource)
{
    return make<DaduRazadoSymbolsShowcaseTask>(slotReelsManager, slotPm, rewardCells());
}

Ref<IPayoutShoggleAnimationFactoryTask> RegularSpinHandlerDaduRazado::createPayoutFactory()
{
    return make<DaduRazadoPayoutShoggleAnimationTaskFactory>(rewardCells());
}

void RegularSpinHandlerDaduRazado::pollForWinStarting(Ref<Signal<>> completeSignal)
{
    // The method is entered from the sequence and again from its own timer. Clearing the timeout
    // first keeps at most one poll pending.
    _nextPoll = clearTimeoutInRoom(_nextPoll);
    if (notifyAspect(machine.hook("pollForWinStarting"), completeSignal))
        return;
    // A missing helper counts as ready, so the sequence can't wait for it forever. Otherwise the
    // same signal is handed to the next poll: the 700 ms intro alone takes about 700 / 50 = 14 of
    // them.
    if (auto presenter = twinsRoom()->twinFireJackpotHelper; !presenter || presenter->canShowRSHWin())
        completeSignal->dispatch();
    else
        _nextPoll = invokeLaterInRoom(
            {this, &RegularSpinHandlerDaduRazado::pollForWinStarting, completeSignal}, kPollIntervalMs);
}

void RegularSpinHandlerDaduRazado::stopSpinResultSequence()
{
    // A poll left over would complete a step of a sequence that has been stopped.
    _nextPoll = clearTimeoutInRoom(_nextPoll);
    MechanicSpinHandler::stopSpinResultSequence();
}

void RegularSpinHandlerDaduRazado::showReelsWinDimmer()
{
    if (!notifyAspect(machine.hook("showReelsWinDimmer")))
        twinsRoom()->reelsWinDimmer->show();
}
