/*
 * Adds jackpots to the reels and views of a slot room, gives machines their defaults for contests,
 * and forwards contest calls to SlotRoomContests. The jackpot data comes from the login response
 * or from the fire jackpot model, so both must be filled first. A fire jackpot's view is completed
 * either by the callback of its package or, if everything was loaded up front, by
 * initEarlyFireJackpotViews(). Hooks can replace many of these steps.
 */
#include "v00/ui/slot/SlotRoomManagerBase.h"

#include "common/utils/AspectHooks.h"
#include "common/utils/ListSearch.h"
#include "data/lingojackpot/LingoJackpotData.h"
#include "data/lobby/RoomLoginResponse.h"
#include "data/matches/MatchData.h"
#include "data/slot/SymbolId.h"
#include "starpak/definition/starscript/RaraUtils.h"
#include "ui/fireJackpot/FireJackpot.h"
#include "ui/rooms/RoomLoadingStatus.h"
#include "v00/ui/slot/ISlotMainStage.h"
#include "v00/ui/slot/SlotMachinePm.h"
#include "v00/ui/slot/SlotRoomContests.h"
#include "v00/ui/slot/features/firejackpot/DefaultFireJackpotZedHelper.h"
#include "v00/ui/slot/features/firejackpot/FireJackpotView.h"
#include "v00/ui/slot/features/firejackpot/FireJackpotViewManager.h"
#include "v00/ui/slot/features/firejackpot/SlotRoomFireJackpotPm.h"
#include "v00/ui/slot/features/starjackpot/StarsJackpotReelSymbolDecorator.h"
#include "v00/ui/slot/matches/DefaultContestSlotRoomHelper.h"
#include "v00/ui/slot/matches/IContestSlotRoomHelper.h"
#include "v00/ui/slot/reels/ISlotReelsManager.h"
#include "v00/ui/slot/reels/reelView/ISlotReelView.h"
#include "v00/ui/slot/reels/reelView/ReelSymbolDecorator.h"
#include "v00/ui/slot/starjackpot/RaraJackpotDataView.h"
#include "v00/ui/slot/starjackpot/SlotRoomRaraJackpotPm.h"
#include "v00/ui/slot/tournaments/ContestHelper.h"

// ---- Jackpots ----

bool SlotRoomManagerBase::hasRaraJackpot()
{
    // A machine can deny or claim the jackpot through the hook. Otherwise the presence of data in
    // the login response decides.
    if (auto replaced = notifyAspect<"SlotRoomManagerBase.hasRaraJackpot", bool>(this))
        return *replaced;
    return bool(_roomLoginResponse->raraJackpotData);
}

void SlotRoomManagerBase::initLingoJackpotRelated()
{
    if (notifyAspect<"SlotRoomManagerBase.initLingoJackpotRelated">(this))
        return;
    for (auto& lingo : presentIn(_roomLoginResponse->lingoJackpots)) {
        // The decorator is created by its class name, so this code doesn't depend on the class,
        // and the result has to be cast to the interface. The second argument is true only if the
        // symbol source is "RandomGhosts".
        auto decorator = RaraUtils::createInstance("com.orvanta.client.ui.lingoJackpot.LingoJackpotReelSymbolDecorator",
            arrayOf(lingo->jackpotData, lingo->symbolSource == "RandomGhosts"));
        slotReelsManager()->getSlotReelView()->addReelSymbolDecorator(as<IReelSymbolDecorator>(decorator));
    }
}

void SlotRoomManagerBase::initRaraJackpotRelated()
{
    if (notifyAspect<"SlotRoomManagerBase.initRaraJackpotRelated">(this))
        return;
    // During a contest the jackpot stays out of the room, and so it does if its art isn't there.
    // None of the steps below has run then, so the reels carry no jackpot symbols.
    if (!hasRaraJackpot() || ContestHelper::isContestActive() || !RaraJackpotDataView::checkArt())
        return;
    // The model learns of the active jackpot before the view is prepared and the reels get their
    // decorator.
    slotRoomRaraJackpotPm->setActiveJackpotOnRoomLogin(_roomLoginResponse->raraJackpotData);
    slotMainStage()->raraJackpotDataView()->prepareForJackpot();
    slotReelsManager()->getSlotReelView()->addReelSymbolDecorator(make<StarsJackpotReelSymbolDecorator>());
}

void SlotRoomManagerBase::initFireJackpotRelated()
{
    if (notifyAspect<"SlotRoomManagerBase.initFireJackpotRelated">(this))
        return;
    auto model = SlotRoomFireJackpotPm::instance;
    // The model can hold jackpots that aren't active now. Those get no symbols on the reels.
    for (auto& jackpot : presentIn(model->fireJackpots()))
        if (model->isJackpotActive(jackpot))
            initFireJackpot(jackpot);
}

void SlotRoomManagerBase::initFireJackpot(Ref<FireJackpot> jackpot)
{
    // A ratio of 0 or less means that the jackpot puts no symbols on the strips. It is left out
    // completely then, including the check of its win popups at the end.
    if (notifyAspect<"SlotRoomManagerBase.initFireJackpot">(this, jackpot) || !(jackpot->zedSymbolRatio > 0))
        return;
    auto helper = createFireSpinZedHelper(jackpot);
    // The symbols have to be in the repository before strips are built that contain them.
    helper->createSymbolsAndAddToRepository(slotReelsManager()->getReelCount());
    // Each set of strips needs its own version with jackpot symbols, or they would be missing as
    // soon as the game changes to another set.
    for (auto name : slotPm->reelStripesNames())
        helper->createNewReelStripeCollection(getReelStripes(name), jackpot->zedSymbolRatio);
    jackpot->validateWinPopups();
}

Ref<IFireJackpotZedHelper> SlotRoomManagerBase::createFireSpinZedHelper(Ref<FireJackpot> jackpot)
{
    if (auto replaced =
            notifyAspect<"SlotRoomManagerBase.createFireSpinZedHelper", Ref<IFireJackpotZedHelper>>(this, jackpot))
        return *replaced;
    return make<DefaultFireJackpotZedHelper>(jackpot);
}

// Reached from two sides: as the callback of a package that is loaded later, and from
// initEarlyFireJackpotViews().
void SlotRoomManagerBase::initOnFireJackpotPakLoaded(Ref<FireJackpot> jackpot)
{
    if (notifyAspect<"SlotRoomManagerBase.initOnFireJackpotPakLoaded">(this, jackpot))
        return;
    // While the room's assets are loading there is no view to complete. If lazy loading is off,
    // initEarlyFireJackpotViews() makes up for this call afterwards.
    if (loadingStatus() == RoomLoadingStatus::LoadingAssets)
        return;
    // A jackpot without a view in this room is ignored.
    if (auto view = slotMainStage()->fireJackpotViewManager()->findJackpotViewById(jackpot->id))
        view->initOnPakLoaded();
}

void SlotRoomManagerBase::onFireJackpotPakFailed(double jackpotId)
{
    // The view doesn't exist yet. It will notice by itself that the package is missing.
    if (loadingStatus() == RoomLoadingStatus::LoadingAssets)
        return;
    // The package won't come any more, so the view must not go on waiting for it.
    if (auto view = slotMainStage()->fireJackpotViewManager()->findJackpotViewById(jackpotId))
        view->stopWaitingForPak();
}

// If lazy loading is off, the jackpots' packages were loaded before their views existed, so the views are completed
// here.
void SlotRoomManagerBase::initEarlyFireJackpotViews()
{
    // With lazy loading on, each package completes its view through its own callback, and doing it
    // here would come too early.
    if (lazyLoadingAllowed())
        return;
    // The condition is the one by which addFireJackpotLazyAssets() attaches the callback. Keep the
    // two alike, or a view is left incomplete or is completed without its package.
    for (auto& jackpot : presentIn(_roomLoginResponse->fireJackpots))
        if (jackpot->roomPakLazyLoading && jackpot->roomPakUrl)
            initOnFireJackpotPakLoaded(jackpot);
}

// ---- What machines can change in contests ----

Ref<IContestSlotRoomHelper> SlotRoomManagerBase::createContestSlotRoomHelper()
{
    // A machine can replace the whole helper here, or keep the default one and change just its
    // symbols through createMatchReelStripeReplaceConfiguration(). If the helper is replaced, that
    // configuration isn't created at all.
    if (auto replaced =
            notifyAspect<"SlotRoomManagerBase.createContestSlotRoomHelper", Ref<IContestSlotRoomHelper>>(this))
        return *replaced;
    return make<DefaultContestSlotRoomHelper>(createMatchReelStripeReplaceConfiguration());
}

Ref<ContestReelStripeReplaceConfiguration> SlotRoomManagerBase::createMatchReelStripeReplaceConfiguration()
{
    if (auto replaced = notifyAspect<"SlotRoomManagerBase.createMatchReelStripeReplaceConfiguration",
            Ref<ContestReelStripeReplaceConfiguration>>(this))
        return *replaced;
    // Scatter and bonus symbols are to be replaced by branded ones. Both variants of each are
    // listed, since the one for bet lines is a symbol of its own.
    auto configuration = make<ContestReelStripeReplaceConfiguration>();
    configuration->replacedSymbols =
        SymbolId::toVector({SymbolId::Scatter, SymbolId::ScatterOnBetLine, SymbolId::Bonus, SymbolId::BonusOnBetLine});
    configuration->replacingSymbols = SymbolId::toVector({SymbolId::Branded1, SymbolId::Branded2, SymbolId::Branded3});
    // The booster has a shorter list than the one above: bonus symbols aren't in it.
    configuration->boosterReplacedSymbols = SymbolId::toVector({SymbolId::Scatter, SymbolId::ScatterOnBetLine});
    configuration->boosterReelNumber = 2;
    return configuration;
}

// Does nothing by itself. It is a place for machines to act when a match starts, and
// performOnMatchCompleted() is its counterpart.
void SlotRoomManagerBase::performOnMatchStarting() { notifyAspect<"SlotRoomManagerBase.performOnMatchStarting">(this); }

void SlotRoomManagerBase::performOnMatchCompleted()
{
    notifyAspect<"SlotRoomManagerBase.performOnMatchCompleted">(this);
}

// ---- Contests ----

bool SlotRoomManagerBase::isDuringTournament() { return _contests->isDuringTournament(); }
// These forwarding methods use _contests without a check. It is created in init(), so none of them
// may be called earlier.
bool SlotRoomManagerBase::isDuringAceTournament() { return _contests->isDuringAceTournament(); }
bool SlotRoomManagerBase::isDuringMatch() { return _contests->isDuringMatch(); }
void SlotRoomManagerBase::initMatchRelated() { _contests->initMatchRelated(); }
void SlotRoomManagerBase::initTournamentsRelated() { _contests->initTournamentsRelated(); }
void SlotRoomManagerBase::initAceTournamentRelated() { _contests->initAceTournamentRelated(); }
void SlotRoomManagerBase::initLeaderboardRelated() { _contests->initLeaderboardRelated(); }
void SlotRoomManagerBase::initBetLeaderboardRelated() { _contests->initBetLeaderboardRelated(); }
void SlotRoomManagerBase::onMatchesMainPopupShowing() { _contests->onMatchesMainPopupShowing(); }
void SlotRoomManagerBase::onMatchesMainPopupHiding() { _contests->onMatchesMainPopupHiding(); }
// The state of the player's own game is kept in SlotRoomContests during a match. The start and the
// completion of a match must therefore reach the same object, or that state can't be restored.
void SlotRoomManagerBase::onMatchStarting(Ref<MatchData> matchData) { _contests->onMatchStarting(matchData); }
void SlotRoomManagerBase::prepareForMatch(Ref<MatchData> matchData, bool shouldDrawMatchReels)
{
    _contests->prepareForMatch(matchData, shouldDrawMatchReels);
}
void SlotRoomManagerBase::onMatchCompleted(Ref<MatchData> matchData) { _contests->onMatchCompleted(matchData); }
void SlotRoomManagerBase::onTournamentCompletedByUser() { _contests->onTournamentCompletedByUser(); }
