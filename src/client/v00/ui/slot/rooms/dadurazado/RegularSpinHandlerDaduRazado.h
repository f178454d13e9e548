#pragma once

#include "v00/ui/slot/rooms/mechanic/MechanicSpinHandler.h"

// Shows the results of the machine DaduRazado. If a spin has won nothing but a reward of the machine's jackpot, this
// reward is shown as the spin's win.
class RegularSpinHandlerDaduRazado : public MechanicSpinHandler {
    CLASS()
public:
    RegularSpinHandlerDaduRazado() : MechanicSpinHandler(MachineSpec::named("DaduRazado")) {}

    // Adds the jackpot's reward that the spin has won to the balance and to the payouts, once for each result.
    void creditReward();
    void stopSpinResultSequence() override;

protected:
    bool isWinSpin() override;
    Ref<WinScale> computeWinScale();
    Text getWinSoundRole() override;
    Ref<WinScale> getWinScaleForDisablingSpinButton(Ref<SpinResult> spinResult) override;

    void appendOwnWinSteps(Ref<TaskSequence> tasks) override;
    Ref<WinScale> scaleOfWinSteps() override;
    UNLISTED void appendWinStep(const Ref<TaskSequence>& tasks, MachineSpec::Step step) override;
    Ref<ITask> createBigWin() override;
    Ref<ITask> createShowcase(ExtraTaskSource extraTask) override;
    Ref<IPayoutShoggleAnimationFactoryTask> createPayoutFactory() override;

    void pollForWinStarting(Ref<Signal<>> completeSignal);
    void showReelsWinDimmer();

private:
    // Returns the amount of the jackpot's reward that is shown as the spin's win, or -1 if there is none.
    double rewardAmount();
    // Returns the cells on which the jackpot's reward is shown as the spin's win. Returns null if there is no such
    // reward.
    Ref<List<Ref<SymbolLocation>>> rewardCells();

    Ref<SpinResult> _creditedResult;
    Ref<TimeoutInfo> _nextPoll;
};
