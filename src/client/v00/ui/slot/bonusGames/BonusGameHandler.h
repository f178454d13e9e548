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

// Leads a room from its reels into the machine's bonus game and back, even if a step of the game fails.
class BonusGameHandler : public Object {
    CLASS()
public:
    virtual void onSpinEnded();
    // Continues a game that was not finished when the player left the room.
    virtual void restoreState();
    void startBonusGame(bool onIntroduction = true);
    // Returns an object that builds the display of a win step by step. `spinResult` defaults to the current result.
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

    // The steps of the running game. Null unless a game is running.
    Ref<TaskSequence> _game;
};
