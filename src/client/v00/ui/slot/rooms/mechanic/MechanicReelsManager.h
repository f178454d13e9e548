#pragma once

#include "v00/ui/slot/reels/ReelsManagerBase.h"
#include "v00/ui/slot/rooms/shared/MachinePart.h"

// The reels of a classic machine: each stops with its sound, but after a quick stop only one of them does.
class MechanicReelsManager : public ReelsManagerBase {
    CLASS()
public:
    static constexpr int CENTRE_LINE = 1, LAST_REEL = 2;

    explicit MechanicReelsManager(const MachineSpec& spec) : machine(spec, "ReelsManager", *this) {}

protected:
    Ref<ISlotReelView> createDefaultSlotReelView() override;
    PROPERTY bool hasSwappableReels() override;
    void onSpinStarting() override;
    Ref<ReelStoppingActions> computeReelStoppingActions(int reelNumber) override;

    // As if there were no quick stop.
    Ref<ReelStoppingActions> computeActions(int reelNumber);
    // Given what a plain stop does.
    virtual void addOwnActions(Ref<ReelStoppingActions>) {}
    // The one reel that keeps its own sound in a quick stop, -1 when all are silent. Without any, the first to stop
    // sounds for all.
    virtual std::optional<int> findSoundingReel();

    UNSEEN MachinePart machine;

private:
    void replaceStopSoundOnQuickStop(Ref<ReelStoppingActions> actions);

    bool _isQuickStopSoundProcessed = false;
};

// The same where a symbol lines up from the left: the reels stop on "Do", "Re" and "Mi" as far as it does, and after
// two of them the last is waited for, with the lights of the cabinet instead of a frame.
class MechanicSpecialStopsReelsManager : public MechanicReelsManager {
    CLASS()
public:
    explicit MechanicSpecialStopsReelsManager(const MachineSpec& spec) : MechanicReelsManager(spec) {}

protected:
    // ---- The machine's rule; by default, the symbol of its row on the centre line ----
    virtual bool linesUpTo(int reelNumber);
    // Those of the reel that play as it stops; null for none.
    virtual Ref<List<Ref<SymbolLocation>>> specialCellsOn(int reelNumber);
    // Null when no anticipation follows on that reel.
    virtual Ref<List<Ref<SymbolLocation>>> highlightsAfter(int reelNumber);
    // After the sound and the lights of anticipation.
    virtual void showOwnAnticipation() {}

    void addOwnActions(Ref<ReelStoppingActions> actions) override;
    PROPERTY bool isSpinHasAnticipation() override;
    PROPERTY int firstAnticipationReel() override;
    PROPERTY int lastAnticipationReel() override;
    bool isAnticipationFrameDisplayed(int reelNumber) override;
    void performExtraAnticipationHighlight(int reelNumber, Ref<ReelStoppingActions> actions) override;
    void clearAnticipationEffects() override;
};
