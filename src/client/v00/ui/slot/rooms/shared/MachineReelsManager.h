#pragma once

#include "v00/ui/slot/reels/ReelsManagerBase.h"
#include "v00/ui/slot/rooms/shared/MachinePart.h"

// Decides how the reels of a slot machine stop, and which sounds they make. In a quick stop, at most one reel makes a
// sound.
class MachineReelsManager : public ReelsManagerBase {
    CLASS()
public:
    UNLISTED explicit MachineReelsManager(const MachineSpec& spec) : machine(spec, "ReelsManager", *this) {}

protected:
    using Cells = List<Ref<SymbolLocation>>;

    Text getReelStripeIdOnFullyInit() override;
    void onSpinStarting() override;
    void performOnAllReelsStopped(bool stoppedOnQuickStop) override;
    Ref<ReelStoppingActions> computeReelStoppingActions(int reelNumber) override;
    PROPERTY bool isSpinHasAnticipation() override;
    PROPERTY int firstAnticipationReel() override;
    PROPERTY int lastAnticipationReel() override;

    // Returns what a reel does as it stops, regardless of a quick stop.
    Ref<ReelStoppingActions> computeActions(int reelNumber);

    // ---- For machines with behaviour of their own ----
    virtual void beforeSpin() {}
    virtual Text ordinaryStopSound(int reelNumber);
    // Returns the effects with which a special reel stops, or null for an ordinary stop.
    virtual Ref<ReelStoppingActions> specialStop(int reelNumber);
    // Returns whether the reel is special, for example because it shows a certain symbol. The stop sounds of
    // neighbouring special reels rise from reel to reel.
    virtual bool isSpecialReel(int reelNumber);
    // Returns the cells whose symbols play their animation when a special reel stops, or null.
    virtual Ref<Cells> specialCells(int reelNumber);
    // Returns the cells whose symbols are highlighted after this reel has stopped, while the next one still spins. Null
    // if the next reel doesn't spin longer to raise the suspense.
    virtual Ref<Cells> highlightsAfter(int reelNumber);
    virtual bool hasAnticipation();
    // Returns the reel that keeps its own sound in a quick stop, or -1 if all are silent. If it returns nothing, the
    // first reel that stops makes the sound of a quick stop.
    UNLISTED virtual std::optional<int> reelHeardInQuickStop();

    Ref<Cells> specialCellsLeftOf(int reelNumber);

    UNSEEN MachinePart machine;

private:
    Ref<ReelStoppingActions> computeFreeSpinsSymbols(int reelNumber);
    void replaceStopSoundOnQuickStop(Ref<ReelStoppingActions> actions);
    int findLastReelWithSpecialSound();
    int anticipationReel(int ofRow);

    bool _isQuickStopSoundProcessed = false;
};

// The reels of a video machine.
class VideoReelsManager : public MachineReelsManager {
    CLASS()
public:
    UNLISTED explicit VideoReelsManager(const MachineSpec& spec) : MachineReelsManager(spec) {}

protected:
    Ref<List<int>> getReelsZOrderOnContainer() override;
    int getMarginSize() override;
    // Returns the sound with which a reel stops if nothing special happens. During free spins, it can be a second
    // version of the sound.
    Text ordinaryStopSound(int reelNumber) override;
};
