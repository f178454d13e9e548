/*
 * Runs a slot machine of three reels with three cells each, together with its jackpot's rewards.
 * The helper lives on signals: the start of a spin or a new bet redraws the prizes, the start of a
 * win display announces a reward, and its stop ends the announcement. While `_announcement` is
 * set, canShowRSHWin() is false, and the spin handler waits for it before it shows the win. The
 * win tasks turn a set of cells into a made-up payout, so that a reward without a bet line can be
 * shown like a line win. The reels manager compares whole reels to decide which stops are special.
 */
#include "v00/ui/slot/rooms/dadurazado/DaduRazadoMachine.h"

#include "common/tasks/TaskSequence.h"
#include "common/utils/DestroyUtils.h"
#include "common/utils/NumberFormatUtils.h"
#include "data/slot/SpinResult.h"
#include "data/slot/SpinResultFeatures.h"
#include "data/slot/SymbolId.h"
#include "pm/NewTotalBetManager.h"
#include "ui/fireJackpot/FireJackpot.h"
#include "v00/data/slot/SlotSoundRole.h"
#include "v00/ui/slot/ISlotMainStage.h"
#include "v00/ui/slot/SlotMachinePm.h"
#include "v00/ui/slot/SlotRoomManager.h"
#include "v00/ui/slot/SlotRoomSignals.h"
#include "v00/ui/slot/controls/SlotSpinButton.h"
#include "v00/ui/slot/features/firejackpot/FireJackpotValidationHelper.h"
#include "v00/ui/slot/features/firejackpot/SlotRoomFireJackpotPm.h"
#include "v00/ui/slot/paytable/PayTableView.h"
#include "v00/ui/slot/reels/IReelsFrameView.h"
#include "v00/ui/slot/reels/ReelStoppingActions.h"
#include "v00/ui/slot/rooms/dadurazado/RegularSpinHandlerDaduRazado.h"
#include "v00/ui/slot/rooms/mechanic/MechanicEffects.h"
#include "v00/ui/slot/rooms/shared/MachineRoom.h"
#include "v00/ui/slot/sound/SlotSoundPlayer.h"

static constexpr int kReels = 3, kLines = 3;
// In milliseconds.
static constexpr int kIntroMs = 700, kNoticeMs = 1500;

static void play(Text role) { SlotSoundPlayer::instance()->playSound(role); }

// ---- The jackpot ----

Ref<FireJackpotRewardData> DaduRazadoFireJackpotHelper::winningReward()
{
    // The jackpot model may be absent, which counts as no reward.
    auto jackpots = SlotRoomFireJackpotPm::instance;
    return jackpots ? jackpots->getWinningRewardForFireJackpot(PROGRAM_NAME) : nullptr;
}

DaduRazadoFireJackpotHelper::DaduRazadoFireJackpotHelper()
{
    auto signals = SlotRoomManager::instance->signals();
    signals->winDisplayStarting()->add(this, &DaduRazadoFireJackpotHelper::announce);
    signals->winDisplayStopped()->add(this, &DaduRazadoFireJackpotHelper::endAnnouncement);
    MachineRoom::reels()->spinStarted()->add(this, &DaduRazadoFireJackpotHelper::showPrizes);
    NewTotalBetManager::instance->betChanged()->add(this, &DaduRazadoFireJackpotHelper::showPrizes);
    // Fills in the prizes at once, because neither a spin nor a change of the bet has happened
    // yet.
    showPrizes();
}

void DaduRazadoFireJackpotHelper::showPrizes()
{
    // The winning clip keeps playing until the next spin or change of the bet. The exchange
    // forgets the clip in the same step, so later calls don't send it to "#Idle" again.
    if (auto won = std::exchange(_wonPrize, nullptr))
        won->gotoAndStop("#Idle");
    auto jackpot = SlotRoomFireJackpotPm::instance->getFireJackpotByName(PROGRAM_NAME);
    for (auto name : SlotRoomManagerDaduRazado::REWARD_NAMES()) {
        auto clip = MechanicRoom::findStageClip(name);
        if (!clip)
            continue;
        // A reward that is missing, or that isn't paid by a bet factor, gives null here. Its clip
        // is then hidden rather than left with an outdated prize.
        auto reward = jackpot ? as<BetFactorFireJackpotReward>(jackpot->getRewardByProgramName(name)) : nullptr;
        clip->setVisible(bool(reward));
        if (reward)
            MachineRoom::setText(
                clip, "prizeLabel", PayTableView::payoutText(reward->betFactor, PayTableView::totalBet()));
    }
}

void DaduRazadoFireJackpotHelper::announce()
{
    // A sequence that still runs must go first. Otherwise the assignment below would drop the only
    // reference through which it can be ended.
    endAnnouncement();
    auto reward = winningReward();
    if (!reward || !(reward->winAmount > 0))
        return;
    // The assignment is intended: the clip is kept for showPrizes() to reset. A reward without a
    // name or a clip is still announced, just without a highlighted prize.
    if ((_wonPrize = reward->programName ? MechanicRoom::findStageClip(reward->programName) : nullptr))
        _wonPrize->gotoAndPlay("#Win");
    // The 1500 ms count from here and include the 700 ms before the banner, so the button stays
    // blocked for about 800 ms of the banner.
    SlotRoomManager::instance->slotMainStage()->spinButton()->disableSpinButtonWithTimeout(kNoticeMs);
    auto banner = make<ReelsEffectTask>("com.orvanta.dadurazado.JackpotBanner", MachineRoom::middleOf(1, 1));
    banner->setText("winAmountLabel", NumberFormatUtils::formatNumber(reward->winAmount));

    // From this assignment on, canShowRSHWin() returns false and holds back the win.
    auto tasks = _announcement = make<TaskSequence>();
    // The win waits for this sequence to complete, so a sound or banner that fails must not stop
    // it halfway.
    tasks->setSkipsFailures(true);
    tasks->appendMethod([] { play("Sound_ShowLedPanelIntro"); });
    tasks->appendFrameDelay(kIntroMs);
    tasks->appendMethod([] { play("Sound_PlayerProgressiveJackpotWin"); });
    tasks->appendTask(banner);
    // Completion clears `_announcement` and so releases the win. The listener is added before
    // execute(), so that it can't miss the signal.
    tasks->getCompleteSignal()->addOnce(this, &DaduRazadoFireJackpotHelper::endAnnouncement);
    tasks->execute();
}

// The member is already null when the sequence is destroyed, so a nested call finds nothing left
// to end.
void DaduRazadoFireJackpotHelper::endAnnouncement() { DestroyUtils::destroy(std::exchange(_announcement, nullptr)); }

void DaduRazadoFireJackpotHelper::destroy()
{
    // Callbacks end first, so that no signal can start another announcement after the current one
    // is destroyed.
    endCallbacks(this);
    endAnnouncement();
    _wonPrize = nullptr;
}

// ---- The cells of a win ----

// Null for null.
static Ref<MechanicWinTask::Payouts> payoutOn(const Ref<SymbolLocations>& cells)
{
    if (!cells)
        return nullptr;
    auto payout = make<PayoutSpinResultFeature>();
    // The cells don't follow a bet line, so the payout gets a number that no line has.
    payout->betLineNumber = -1;
    payout->symbolLocations = cells;
    return make<MechanicWinTask::Payouts>(std::vector{payout});
}

// Null cells become null payouts, with which the base class shows the payouts of the spin itself.
// The second argument is not used.
DaduRazadoSymbolsShowcaseTask::DaduRazadoSymbolsShowcaseTask(
    Ref<ISlotReelsManager> reelsManager, Ref<SlotMachinePm>, Ref<SymbolLocations> cells)
    : MechanicWinTask(payoutOn(cells), reelsManager->reelsFrameView()->paylinesView(), nullptr)
{
}

DaduRazadoPayoutShoggleAnimationTaskFactory::DaduRazadoPayoutShoggleAnimationTaskFactory(Ref<SymbolLocations> cells)
    : PayoutShoggleAnimationTaskFactory_GenericMechanical(MechanicRoom::instance->neonPaylines),
      _cells(std::move(cells))
{
}

Ref<ITask> DaduRazadoPayoutShoggleAnimationTaskFactory::createAnimationTask(
    Ref<PayoutShoggleTask> payoutShoggleTask, int currentIndex)
{
    // A payout's own cells take precedence. The one that creditReward() appends has none, so it is
    // shown on `_cells`, with no view for paylines.
    auto own = payoutShoggleTask->getCurrentPayout(currentIndex)->getSymbolLocations();
    if (_cells && (!own || own->isEmpty()))
        return make<MechanicWinTask>(payoutOn(_cells), nullptr, nullptr);
    return PayoutShoggleAnimationTaskFactory_GenericMechanical::createAnimationTask(payoutShoggleTask, currentIndex);
}

// ---- The room ----

Ref<SymbolLocations> DaduRazadoRoom::ALL_SYMBOL_LOCATIONS()
{
    auto cells = make<SymbolLocations>();
    for (int cell = 0; cell < kReels * kLines; ++cell)
        cells->push(make<SymbolLocation>(cell / kLines, cell % kLines));
    return cells;
}

void DaduRazadoRoom::init()
{
    // The base class comes first, because the helper's constructor looks up stage clips and
    // listens to the reels straight away.
    MechanicRoom::init();
    twinFireJackpotHelper = make<DaduRazadoFireJackpotHelper>();
    reelsWinDimmer = make<MechanicReelsWinDimmer>();
}

void DaduRazadoRoom::destroy()
{
    // The helper goes before the stage that holds its clips.
    twinFireJackpotHelper = DestroyUtils::destroy(twinFireJackpotHelper);
    MechanicRoom::destroy();
}

Ref<List<Text>> SlotRoomManagerDaduRazado::REWARD_NAMES()
{
    // Each name serves twice, as the program name of a reward and as the name of the stage clip
    // that shows its prize. A change here must be matched in both places.
    auto names = make<List<Text>>();
    for (auto* symbols : {"H1", "H1_H2", "H2", "M1", "L1", "L2", "L3", "L4"})
        names->push(Text("VORI_DAVIVO_REWARD_") + symbols);
    return names;
}

void SlotRoomManagerDaduRazado::initFireJackpotRelated()
{
    // A hook that handles the call replaces the rest of the method, including the call of the base
    // class. The other hooks of this machine work the same way.
    if (notifyAspect(machine.hook("initFireJackpotRelated")))
        return;
    MechanicRoomManager::initFireJackpotRelated();
    FireJackpotValidationHelper::validate(DaduRazadoFireJackpotHelper::PROGRAM_NAME, REWARD_NAMES());
}

// Credits an outstanding reward while the spin handler still exists, then lets the base class take
// down the room. A reward that was already credited during the show is not added twice, because
// creditReward() remembers the result.
void SlotRoomManagerDaduRazado::destroyRoom()
{
    // The player who leaves before the reels stand has the reward all the same.
    if (auto handler = as<RegularSpinHandlerDaduRazado>(pRegularSpinHandler);
        handler && DaduRazadoFireJackpotHelper::winningReward())
        turn([&] { handler->creditReward(); });
    MechanicRoomManager::destroyRoom();
}

// ---- The stops ----

Ref<SymbolId> ReelsManagerDaduRazado::getReelFullSymbolId(int reelNumber)
{
    // A hook's answer also steers hasAnticipation() and isSpecialReel(), which ask this method.
    if (auto replaced = notifyAspect<Ref<SymbolId>>(machine.hook("getReelFullSymbolId"), reelNumber))
        return *replaced;
    if (!_spinResult || reelNumber >= _spinResult->getReelCount())
        return nullptr;
    auto symbols = _spinResult->getReelSymbols(reelNumber);
    // A reel of H1, H1, H1 counts 3 of 3 and is full; H1, H1, L1 counts 2 of 3 and is not. An
    // empty reel must be excluded before first() is called.
    bool isFull = !symbols->isEmpty() && std::ranges::count(symbols->items(), symbols->first()) == symbols->size();
    return isFull ? symbols->first() : nullptr;
}

bool ReelsManagerDaduRazado::hasAnticipation()
{
    auto first = getReelFullSymbolId(0), second = getReelFullSymbolId(1);
    auto isTwin = [](const Ref<SymbolId>& symbol) { return symbol == SymbolId::High1 || symbol == SymbolId::High2; };
    // Two reels full of L1 match, and so do High1 and High2 in either order, but L1 and L2 don't.
    // Without the test of `first`, two mixed reels would match, as null equals null.
    return first && (first == second || (isTwin(first) && isTwin(second)));
}

bool ReelsManagerDaduRazado::isSpecialReel(int reelNumber)
{
    // Being full isn't enough for the middle reel: it depends on the anticipation of the spin. The
    // outer reels are judged on their own.
    return reelNumber == 1 ? isSpinHasAnticipation() : bool(getReelFullSymbolId(reelNumber));
}

void ReelsManagerDaduRazado::performExtraAnticipationHighlight(int reelNumber, Ref<ReelStoppingActions> actions)
{
    if (!notifyAspect(machine.hook("performExtraAnticipationHighlight"), reelNumber, actions))
        play(SlotSoundRole::Anticipation);
}
