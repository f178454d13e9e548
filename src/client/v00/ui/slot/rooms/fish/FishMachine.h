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

// Wilds come up from the ground in bubbles, and rise a line with each spin. Its free spins have a multiplier, and the
// scatter on the last reel brings more of them.

// The stage's "freeSpinsMultiplier", with the text "multiplierLabel" and the labels "#Show" and "#Hidden".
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
    void destroy() override;

    Ref<FishFreeSpinsMultiplierManager> freeSpinsMultiplierManager;
    // By the hash code of their cell.
    Ref<Map<int, Ref<RaraClip>>> floatingWilds;
};

// The wilds float over the cells of the result's feature "FloatingWilds".
class FishFloatingWildHelper : public Object {
    CLASS()
public:
    // Puts them where the last spin has left them.
    static void restoreState();
    // Null when none floats there.
    static Ref<RaraClip> findWildOnLocation(Ref<SymbolLocation> location);
    // To the cells of the current spin, each from the one below; those that are left over float away.
    static void rise(double seconds);
    static Ref<List<Ref<SymbolLocation>>> cells();
};

class FishFloatingWildTask : public TaskSequence {
    CLASS()
public:
    FishFloatingWildTask();
    bool wantsToStart(Ref<ExecutionContext> context = nullptr) override;
};

// Tells of the spins that a free spin has added.
class FishFreeSpinsExtraSpinsTask : public TaskSequence {
    CLASS()
public:
    FishFreeSpinsExtraSpinsTask(Ref<SpinResult> spinResult, Ref<ISlotReelsManager> reelsManager);
};

// A wave brings what the free spins have won, and takes it away again.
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

// Its music makes way for a win of MediumPlus, too, and comes back as that ends.
class SoundManagerFish : public AlternatingSoundManager {
    CLASS()
public:
    SoundManagerFish() : AlternatingSoundManager(MachineSpec::named("Fish")) {}

protected:
    void makeWayForWin(Ref<SoundDefinition> winSound) override;
};
