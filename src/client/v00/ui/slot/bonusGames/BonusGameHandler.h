#pragma once

#include "runtime/Runtime.h"

class BonusGameComponentHolder;
class IBonusGameMediator;
class ISlotReelsManager;
class IWinningResultDisplayManager;
class SlotMachinePm;
class SlotRoomSignals;
class SpinResult;
class TaskSequence;
class UserPm;
class WinDisplayHelper;

// Takes a room from its reels into the bonus game of its machine, and back; also when a step of that fails.
class BonusGameHandler : public Object {
    CLASS()
public:
    virtual void onSpinEnded();
    // For a player who comes back to a game that is not over.
    virtual void restoreState();
    void startBonusGame(bool onIntroduction = true);
    // Without a result, for the current one.
    Ref<WinDisplayHelper> createWinDisplayHelper(Ref<SpinResult> spinResult = nullptr);
    Text description() const { return "Bonus Game Handler"; }
    void cancel() {}
    ON_DESTROY void destroy();

    INJECT Ref<ISlotReelsManager> slotReelsManager;
    INJECT Ref<SlotMachinePm> slotPm;
    INJECT Ref<IWinningResultDisplayManager> winDisplayManager;
    INJECT Ref<UserPm> userPm;
    INJECT Ref<BonusGameComponentHolder> bonusGameHolder;
    INJECT Ref<IBonusGameMediator> bonusGameMediator;
    INJECT Ref<SlotRoomSignals> slotRoomSignals;

private:
    void showSpinResult();
    void endBonusGame();

    // Null unless a game runs.
    Ref<TaskSequence> _game;
};
