#pragma once

#include "v00/ui/slot/rooms/mechanic/MechanicSpinHandler.h"

// Shows the results of the machine. If a spin has won nothing but a reward of the jackpot, the reward is shown as the
// spin's win.
class RegularSpinHandlerDaduRazado : public MechanicSpinHandler {
    CLASS()
public:
    RegularSpinHandlerDaduRazado() : MechanicSpinHandler(MachineSpec::named("DaduRazado")) {}

    // Adds the reward to the balance and to the payouts, once for each result.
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
    // Returns the amount of the reward that is shown as the win, or -1.
    double rewardAmount();
    // Returns the cells of the reward that is shown as the win, or null if it pays nothing.
    Ref<List<Ref<SymbolLocation>>> rewardCells();

    Ref<SpinResult> _creditedResult;
    Ref<TimeoutInfo> _nextPoll;
};
