#pragma once

#include "v00/ui/slot/reels/ReelsManagerBase.h"
#include "v00/ui/slot/rooms/shared/MachinePart.h"

// How the reels of a machine stop, and what is heard then. In a quick stop one reel is heard at most.
class MachineReelsManager : public ReelsManagerBase {
    CLASS()
public:
    UNLISTED explicit MachineReelsManager(const MachineSpec& spec) : machine(spec, "ReelsManager", *this) {}

protected:
    using Cells = List<Ref<SymbolLocation>>;

    Ref<List<int>> getReelsZOrderOnContainer() override;
    int getMarginSize() override;
    Text getReelStripeIdOnFullyInit() override;
    void onSpinStarting() override;
    void performOnAllReelsStopped(bool stoppedOnQuickStop) override;
    Ref<ReelStoppingActions> computeReelStoppingActions(int reelNumber) override;
    bool isSpinHasAnticipation() override;
    int firstAnticipationReel() override;
    int lastAnticipationReel() override;

    // ---- For a machine that has more than its row tells ----
    virtual void beforeSpin() {}
    // Null for an ordinary stop.
    virtual Ref<ReelStoppingActions> specialStop(int reelNumber);
    // Whether the reel carries "Do", "Re", "Mi" on.
    virtual bool isSpecialReel(int reelNumber);
    // Those that play then.
    virtual Ref<Cells> specialCells(int reelNumber);
    virtual bool hasAnticipation();
    // -1 when none is; nothing when no reel has the machine's symbol for it.
    UNLISTED virtual std::optional<int> reelHeardInQuickStop();

    Ref<Cells> specialCellsLeftOf(int reelNumber);
    void mixStrips();

    UNSEEN MachinePart machine;

private:
    Ref<ReelStoppingActions> computeActions(int reelNumber);
    Ref<ReelStoppingActions> computeFreeSpinsSymbols(int reelNumber);
    Text ordinaryStopSound(int reelNumber);
    void replaceStopSoundOnQuickStop(Ref<ReelStoppingActions> actions);
    int findLastReelWithSpecialSound();
    int anticipationReel(int ofRow);

    bool _isQuickStopSoundProcessed = false;
};

// Three drums whose cabinet makes the suspense, in place of a frame over the next reel.
class DrumReelsManager : public MachineReelsManager {
    CLASS()
public:
    UNLISTED explicit DrumReelsManager(const MachineSpec& spec) : MachineReelsManager(spec) {}

protected:
    Ref<ISlotReelView> createDefaultSlotReelView() override;
    void performOnAllReelsStopped(bool stoppedOnQuickStop) override;
    bool isAnticipationFrameDisplayed(int reelNumber) override;
    void performExtraAnticipationHighlight(int reelNumber, Ref<ReelStoppingActions> actions) override;
    void clearAnticipationEffects() override;
    Ref<Cells> specialCells(int reelNumber) override;
};
