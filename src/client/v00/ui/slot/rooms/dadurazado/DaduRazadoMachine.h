#pragma once

#include "common/gui/Destroyable.h"
#include "v00/ui/slot/rooms/mechanic/MechanicReelsManager.h"
#include "v00/ui/slot/rooms/mechanic/MechanicRoom.h"
#include "v00/ui/slot/rooms/shared/MachineRoomManager.h"
#include "v00/ui/slot/win/MechanicWinTask.h"

class PayoutShoggleTask;
class FireJackpotRewardData;
class MechanicReelsWinDimmer;

// The twins: reels that are full of one symbol raise the stops, and a whole grid of it wins a reward of the machine's
// fire jackpot.

// Presents the jackpot. Beside the reels, a clip named as each reward tells what it pays at the present bet; a reward
// that is won is announced before the show of the win begins.
class DaduRazadoFireJackpotHelper : public Object, public virtual Destroyable {
    CLASS()
public:
    static constexpr const char* PROGRAM_NAME = "VORI_DAVIVO_JACKPOT";
    // Of the last spin; null for none.
    static Ref<FireJackpotRewardData> winningReward();

    DaduRazadoFireJackpotHelper();
    // False during the announcement.
    PROPERTY bool canShowRSHWin() const { return !_announcement; }
    void destroy() override;

private:
    void showPrizes();
    void announce();
    void endAnnouncement();

    Ref<TaskSequence> _announcement;
    // Null when none is lit.
    Ref<RaraClip> _wonPrize;
};

// All payouts at once; or those cells, if it is given any.
class DaduRazadoSymbolsShowcaseTask : public MechanicWinTask {
    CLASS()
public:
    DaduRazadoSymbolsShowcaseTask(
        Ref<ISlotReelsManager> reelsManager, Ref<SlotMachinePm> slotPm, Ref<List<Ref<SymbolLocation>>> cells);
};

// The cells, which may be null, are those of a payout that has none of its own.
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

    // Null unless all its cells show the same.
    Ref<SymbolId> getReelFullSymbolId(int reelNumber);

protected:
    bool isSpecialReel(int reelNumber) override;
    // Only the last reel is awaited, and the cabinet takes no part in it.
    bool hasAnticipation() override;
    void performExtraAnticipationHighlight(int reelNumber, Ref<ReelStoppingActions> actions) override;
    void clearAnticipationEffects() override { ReelsManagerBase::clearAnticipationEffects(); }
};
