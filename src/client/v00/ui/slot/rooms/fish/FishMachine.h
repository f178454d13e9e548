#pragma once

#include "common/tasks/TaskSequence.h"
#include "v00/ui/slot/rooms/shared/AlternatingSoundManager.h"
#include "v00/ui/slot/rooms/shared/MachinePart.h"
#include "v00/ui/slot/rooms/shared/MachineReelsManager.h"
#include "v00/ui/slot/rooms/shared/MachineRegularSpinHandler.h"
#include "v00/ui/slot/rooms/shared/MachineRoom.h"
#include "v00/ui/slot/rooms/shared/MachineRoomManager.h"
#include "v00/ui/slot/rooms/shared/MachineSoundManager.h"

class SymbolLocation;
class SpinResult;
class SoundDefinition;
class SlotMachineSpinRequestMessage;
class ReelStoppingActions;
class RaraClip;
class ITask;
class ISlotReelsManager;
class FreeSpinsData;
class ExecutionContext;

// A slot machine on which wilds appear at the bottom in bubbles, and rise by a line with each spin. The free spins have
// a multiplier, and a scatter on the last reel adds more of them.

// Shows by how much the free spins multiply a win, in the stage's clip "freeSpinsMultiplier". It has the text
// "multiplierLabel" and the labels "#Show" and "#Hidden".
class FishFreeSpinsMultiplierManager : public Object {
    CLASS()
public:
    void showMultiplier(int multiplier);
    void hideView();

private:
    int _shown = 0;
};

class FishRoom : public MachineRoom {
    CLASS()
public:
    PROPERTY static Ref<FishRoom> instance() { return as<FishRoom>(MachineRoom::instance); }
    void init() override;

    Ref<FishFreeSpinsMultiplierManager> freeSpinsMultiplierManager;
    // The wilds by the hash code of their cell.
    Ref<Map<int, Ref<RaraClip>>> floatingWilds;
};

// Moves the wilds, which float above the cells of the result's feature "FloatingWilds".
class FishFloatingWildHelper : public Object {
    CLASS()
public:
    // Shows the wilds where the last spin has left them.
    static void restoreState();
    // Returns the wild above that cell, or null.
    static Ref<RaraClip> findWildOnLocation(Ref<SymbolLocation> location);
    // Moves the wilds up to the cells of the current spin. Those without a new cell float away.
    static void rise(double seconds);
    static Ref<List<Ref<SymbolLocation>>> cells();
};

class FishFloatingWildTask : public TaskSequence {
    CLASS()
public:
    FishFloatingWildTask();
    bool wantsToStart(Ref<ExecutionContext> context = nullptr) override;
};

// Announces how many additional free spins the last free spin has won.
class FishFreeSpinsExtraSpinsTask : public TaskSequence {
    CLASS()
public:
    FishFreeSpinsExtraSpinsTask(Ref<SpinResult> spinResult, Ref<ISlotReelsManager> reelsManager);
};

// Shows on a wave how much was won, when the free spins have ended.
class FishFreeSpinsEndedTransition : public TaskSequence {
    CLASS()
public:
    explicit FishFreeSpinsEndedTransition(Ref<FreeSpinsData> freeSpinsData);
};

class SlotRoomManagerFish : public VideoRoomManager {
    CLASS()
public:
    SlotRoomManagerFish() : VideoRoomManager(MachineSpec::named("Fish")) {}

protected:
    void beforeDispatchingSpinRequest(
        Ref<SlotMachineSpinRequestMessage> message, bool isFreeSpins, bool newSpinSession) override;
};

class ReelsManagerFish : public VideoReelsManager {
    CLASS()
public:
    ReelsManagerFish() : VideoReelsManager(MachineSpec::named("Fish")) {}

protected:
    Ref<ITask> createPreStopTask() override;
    Ref<ReelStoppingActions> specialStop(int reelNumber) override;
    bool isSpecialReel(int reelNumber) override { return hasFreeSpinsSymbolWithoutWild(reelNumber); }

private:
    bool hasFreeSpinsSymbolWithoutWild(int reelNumber);
};

class RegularSpinHandlerFish : public VideoSpinHandler {
    CLASS()
public:
    RegularSpinHandlerFish() : VideoSpinHandler(MachineSpec::named("Fish")) {}
    void restoreState() override;
};

// Plays the sounds of the machine. The music also stops during a win of the size MediumPlus.
class SoundManagerFish : public AlternatingSoundManager {
    CLASS()
public:
    SoundManagerFish() : AlternatingSoundManager(MachineSpec::named("Fish")) {}

protected:
    void makeWayForWin(Ref<SoundDefinition> winSound) override;
};
