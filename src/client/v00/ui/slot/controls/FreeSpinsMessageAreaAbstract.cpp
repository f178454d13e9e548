/*
 * Keeps the counters of the free spins and counts their win up in a label, while subclasses supply
 * the label and draw the counters. Callers run init() once the labels exist, then syncWithModel()
 * to take over a state at once, or the counting methods to animate towards it. Setting the
 * counters directly cancels a running animation of them. The win has its own helper, and its
 * signals let listeners follow the count.
 */
#include "v00/ui/slot/controls/FreeSpinsMessageAreaAbstract.h"

#include "common/gui/TickupHelper.h"
#include "common/tasks/TaskSequence.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/ClipUtils.h"
#include "common/utils/DestroyUtils.h"
#include "data/slot/FreeSpinsData.h"
#include "v00/ui/slot/controls/SlotMessageArea.h"

void FreeSpinsMessageAreaAbstract::init()
{
    // Without a helper, the displayed win can't change, and the methods below check for that.
    _tickupHelper = TickupHelper::fromTextField(getWinSoFarLabel().object());
    reset();
}

void FreeSpinsMessageAreaAbstract::reset()
{
    if (!_tickupHelper)
        return;
    bool wasCounting = _tickupHelper->isTickupRunning();
    _tickupHelper->clearAndSetValue(0);
    // The listeners of this signal stop the sound of the count.
    if (wasCounting)
        _tickupEnded->dispatch();
}

void FreeSpinsMessageAreaAbstract::syncWithModel(Ref<FreeSpinsData> freeSpinsData, bool isForcingShow)
{
    if (_tickupHelper)
        _tickupHelper->setValue(freeSpinsData->winSoFar);
    if (isForcingShow)
        forceShowWinSoFar();
    // Also drops the steps of increaseFreeSpins() that are still queued, so the counters of the
    // data are final.
    updateFreeSpinCounters(freeSpinsData->spinsRemaining, freeSpinsData->totalSpinsPlayed);
}

void FreeSpinsMessageAreaAbstract::destroy()
{
    _tickupHelper = DestroyUtils::destroy(_tickupHelper);
    _increase = DestroyUtils::destroy(_increase);
}

// ---- The spins ----

void FreeSpinsMessageAreaAbstract::updateFreeSpinCounters(int spinsRemaining, int totalSpinsPlayed)
{
    // The remaining steps would continue from the new value and display too many spins.
    _increase = DestroyUtils::destroy(_increase);
    this->spinsRemaining = spinsRemaining;
    this->totalSpinsPlayed = totalSpinsPlayed;
    updateSpinsCountView();
}

void FreeSpinsMessageAreaAbstract::setFreeSpinsLeftLabel(int, int)
{
    if (getSpinsLeftLabel())
        updateSpinsCountView();
}

void FreeSpinsMessageAreaAbstract::increaseFreeSpins(Ref<FreeSpinsData> freeSpinsData, int interDelayMillis)
{
    totalSpinsPlayed = freeSpinsData->totalSpinsPlayed;
    // Stops an earlier increase. The loop then starts from the number that this one had reached:
    // if it stopped at 5 and the data has 8, three steps follow.
    DestroyUtils::destroy(_increase);
    _increase = make<TaskSequence>();
    for (int shown = spinsRemaining; shown < freeSpinsData->spinsRemaining; ++shown) {
        _increase->appendMethod({this, &FreeSpinsMessageAreaAbstract::addOneSpin});
        _increase->appendFrameDelay(interDelayMillis);
    }
    _increase->execute();
}

void FreeSpinsMessageAreaAbstract::addOneSpin()
{
    ++spinsRemaining;
    updateSpinsCountView();
}

// ---- The win ----

void FreeSpinsMessageAreaAbstract::tickupWinAmount(
    Ref<FreeSpinsData> freeSpinsData, double tickupSeconds, double targetAmount)
{
    // The hook is asked even if there is no helper, so it can display the win in its own way.
    if (notifyAspect<"FreeSpinsMessageAreaAbstract.tickupWinAmount">(this, freeSpinsData, tickupSeconds, targetAmount)
        || !_tickupHelper)
        return;
    double target = computeFreeSpinsWinSoFar(freeSpinsData, targetAmount);
    forceShowWinSoFar();
    _tickupHelper->tickup(target, tickupSeconds, {_tickupEnded, &Signal<>::dispatch});
    // Listeners get the same duration as the helper, so that they can match their own effects to
    // the count.
    _tickupStarted->dispatch(tickupSeconds);
    ClipUtils::gotoAndPlay(getMessageAreaWinSequence(), "#PlayMessageAreaWinSequence");
}

void FreeSpinsMessageAreaAbstract::endTickupQuickly(Ref<FreeSpinsData> freeSpinsData, double targetAmount)
{
    if (notifyAspect<"FreeSpinsMessageAreaAbstract.endTickupQuickly">(this, freeSpinsData, targetAmount)
        || !_tickupHelper)
        return;
    double target = computeFreeSpinsWinSoFar(freeSpinsData, targetAmount);
    _tickupHelper->tickup(target, 0.5, {_tickupEnded, &Signal<>::dispatch});
}

void FreeSpinsMessageAreaAbstract::showWin(Ref<FreeSpinsData> freeSpinsData)
{
    // NaN selects the win of the data, plus that of the current spin if a respin is due.
    double win = computeFreeSpinsWinSoFar(freeSpinsData, NaN);
    // A running count is left to finish, as setting the value would cut it short. If the value is
    // already right, forceShowWinSoFar() isn't called either.
    if (!_tickupHelper || isTickupRunning() || _tickupHelper->value() == win)
        return;
    forceShowWinSoFar();
    _tickupHelper->setValue(win);
}

double FreeSpinsMessageAreaAbstract::computeFreeSpinsWinSoFar(Ref<FreeSpinsData> freeSpinsData, double targetAmount)
{
    // A value from the hook is returned unchanged: no win of a respin is added to it. The hook may
    // receive NaN as the amount.
    if (auto replaced = notifyAspect<"FreeSpinsMessageAreaAbstract.computeFreeSpinsWinSoFar", double>(
            this, freeSpinsData, targetAmount))
        return *replaced;
    double amount = std::isnan(targetAmount) ? freeSpinsData->winSoFar : targetAmount;
    auto spin = freeSpinsData->spinData;
    return spin && spin->respinRequired ? amount + spin->winSoFar : amount;
}

void FreeSpinsMessageAreaAbstract::completeTickup(double durationSeconds)
{
    if (_tickupHelper)
        _tickupHelper->complete(durationSeconds);
}

void FreeSpinsMessageAreaAbstract::tickupByAmount(double winAmount, double betFactorWinTickupDuration)
{
    forceShowWinSoFar();
    if (!_tickupHelper)
        return;
    // If this replaces a running count, whoever waits for that one is notified at the end of this one.
    bool isCounting = _tickupHelper->isTickupRunning();
    Function<void()> onComplete;
    if (isCounting)
        onComplete = {_tickupEnded, &Signal<>::dispatch};
    // A running count is extended from its target, not from the number displayed at the moment. If
    // it is at 180 on its way to 300, adding 50 leads to 350 and not to 230, which would lose the
    // rest of the first win.
    double winSoFar = isCounting ? _tickupHelper->targetValue() : _tickupHelper->value();
    _tickupHelper->tickup(winSoFar + winAmount, betFactorWinTickupDuration, onComplete);
}

bool FreeSpinsMessageAreaAbstract::isTickupRunning() const { return _tickupHelper && _tickupHelper->isTickupRunning(); }
