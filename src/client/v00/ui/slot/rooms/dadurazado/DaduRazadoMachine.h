#pragma once

#include "common/gui/Destroyable.h"
#include "v00/ui/slot/rooms/mechanic/MechanicReelsManager.h"
#include "v00/ui/slot/rooms/mechanic/MechanicRoom.h"
#include "v00/ui/slot/rooms/shared/MachineRoomManager.h"
#include "v00/ui/slot/win/MechanicWinTask.h"

class PayoutShoggleTask;
class FireJackpotRewardData;
class MechanicReelsWinDimmer;

// A slot machine on which reels stop with a rising sound if all their cells show the same symbol. If all cells of the
// grid do, the player wins a reward of the machine's fire jackpot, which is a jackpot with several rewards.

// Presents the machine's fire jackpot, which has several rewards. Beside the reels, a clip named after each reward
// shows what it pays at the current bet. A reward that was won is announced before the win is shown.
class DaduRazadoFireJackpotHelper : public Object, public virtual Destroyable {
    CLASS()
public:
    static constexpr const char* PROGRAM_NAME = "VORI_DAVIVO_JACKPOT";
    // Returns the reward that the last spin has won, or null.
    static Ref<FireJackpotRewardData> winningReward();

    DaduRazadoFireJackpotHelper();
    // Whether the win can be shown; false while a reward is announced.
    PROPERTY bool canShowRSHWin() const { return !_announcement; }
    void destroy() override;

private:
    void showPrizes();
    void announce();
    void endAnnouncement();

    Ref<TaskSequence> _announcement;
    // The clip of the reward that was won; null if there is none.
    Ref<RaraClip> _wonPrize;
};

// Shows all payouts of a spin at once, or, if cells are given, the symbols in these cells instead.
class DaduRazadoSymbolsShowcaseTask : public MechanicWinTask {
    CLASS()
public:
    DaduRazadoSymbolsShowcaseTask(
        Ref<ISlotReelsManager> reelsManager, Ref<SlotMachinePm> slotPm, Ref<List<Ref<SymbolLocation>>> cells);
};

// Creates the tasks that show one payout at a time. A payout that has no cells of its own is shown on the given cells,
// which may be null.
class DaduRazadoPayoutShoggleAnimationTaskFactory : public PayoutShoggleAnimationTaskFactory_GenericMechanical {
    CLASS()
public:
    explicit DaduRazadoPayoutShoggleAnimationTaskFactory(Ref<List<Ref<SymbolLocation>>> cells);
    Ref<ITask> createAnimationTask(Ref<PayoutShoggleTask> payoutShoggleTask, int currentIndex) override;

private:
    Ref<List<Ref<SymbolLocation>>> _cells;
};

class DaduRazadoRoom : public MechanicRoom {
    CLASS()
public:
    PROPERTY static Ref<List<Ref<SymbolLocation>>> ALL_SYMBOL_LOCATIONS();

    void init() override;
    void destroy() override;

    Ref<DaduRazadoFireJackpotHelper> twinFireJackpotHelper;
    Ref<MechanicReelsWinDimmer> reelsWinDimmer;
};

class SlotRoomManagerDaduRazado : public MechanicRoomManager {
    CLASS()
public:
    PROPERTY static Ref<List<Text>> REWARD_NAMES();

    SlotRoomManagerDaduRazado() : MechanicRoomManager(MachineSpec::named("DaduRazado")) {}

protected:
    void initFireJackpotRelated() override;
    void destroyRoom() override;
};

class ReelsManagerDaduRazado : public MechanicSpecialStopsReelsManager {
    CLASS()
public:
    ReelsManagerDaduRazado() : MechanicSpecialStopsReelsManager(MachineSpec::named("DaduRazado")) {}

    // Returns the symbol that all cells of the reel show, or null if they differ.
    Ref<SymbolId> getReelFullSymbolId(int reelNumber);

protected:
    bool isSpecialReel(int reelNumber) override;
    // Returns true if the last reel decides about a reward, because the first two are full of matching symbols.
    bool hasAnticipation() override;
    // These two functions leave out the lights of the cabinet, which other machines play while a reel spins longer to
    // raise the suspense (anticipation).
    void performExtraAnticipationHighlight(int reelNumber, Ref<ReelStoppingActions> actions) override;
    void clearAnticipationEffects() override { ReelsManagerBase::clearAnticipationEffects(); }
};
