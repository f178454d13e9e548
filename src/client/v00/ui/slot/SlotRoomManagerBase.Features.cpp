#include "v00/ui/slot/SlotRoomManagerBase.h"

#include "MatchSignals.h"
#include "common/sound/GameSoundMixer.h"
#include "common/sound/GameSoundMixerSource.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/ListSearch.h"
#include "data/acetournament/AceTournamentLogin.h"
#include "data/leaderboards/SlotLeaderboardData.h"
#include "data/lingojackpot/LingoJackpotData.h"
#include "data/lobby/RoomLoginResponse.h"
#include "data/matches/MatchData.h"
#include "data/slot/SymbolId.h"
#include "data/starjackpot/RaraJackpotData.h"
#include "data/tournaments/TournamentDefinition.h"
#include "pm/TournamentPm.h"
#include "pm/UserPm.h"
#include "starpak/definition/starscript/RaraUtils.h"
#include "ui/fireJackpot/FireJackpot.h"
#include "ui/rooms/RoomLoadingStatus.h"
#include "ui/rooms/SharedSlotRoomVars.h"
#include "ui/tournaments/TournamentLeaderBoardPopup.h"
#include "v00/ui/slot/ISlotMainStage.h"
#include "v00/ui/slot/SlotMachinePm.h"
#include "v00/ui/slot/acetournament/AceTournamentViewManager.h"
#include "v00/ui/slot/betleaderboard/BetLeaderboardGameViewManager.h"
#include "v00/ui/slot/controls/SlotMessageArea.h"
#include "v00/ui/slot/controls/SlotSpinButton.h"
#include "v00/ui/slot/features/firejackpot/DefaultFireJackpotZedHelper.h"
#include "v00/ui/slot/features/firejackpot/FireJackpotView.h"
#include "v00/ui/slot/features/firejackpot/FireJackpotViewManager.h"
#include "v00/ui/slot/features/firejackpot/SlotRoomFireJackpotPm.h"
#include "v00/ui/slot/features/starjackpot/StarsJackpotReelSymbolDecorator.h"
#include "v00/ui/slot/flow/IRegularSpinHandler.h"
#include "v00/ui/slot/leaderboards/SlotLeaderboardDataView.h"
#include "v00/ui/slot/leaderboards/SlotRoomLeaderboardPm.h"
#include "v00/ui/slot/matches/DefaultContestSlotRoomHelper.h"
#include "v00/ui/slot/matches/IContestSlotRoomHelper.h"
#include "v00/ui/slot/matches/MatchCompletedPopup.h"
#include "v00/ui/slot/matches/MatchPlayersView.h"
#include "v00/ui/slot/matches/SlotRoomMatchPm.h"
#include "v00/ui/slot/reels/ISlotReelsManager.h"
#include "v00/ui/slot/reels/ReelStripeCollection.h"
#include "v00/ui/slot/reels/reelView/ISlotReelView.h"
#include "v00/ui/slot/reels/reelView/ReelSymbolDecorator.h"
#include "v00/ui/slot/starjackpot/RaraJackpotDataView.h"
#include "v00/ui/slot/starjackpot/SlotRoomRaraJackpotPm.h"
#include "v00/ui/slot/tournaments/ContestHelper.h"
#include "v00/ui/slot/tournaments/SlotRoomTournamentPm.h"
#include "v00/ui/slot/tournaments/TournamentDataView.h"

bool SlotRoomManagerBase::isDuringTournament()
{
    if (auto replaced = notifyAspect<"SlotRoomManagerBase.isDuringTournament", bool>(this))
        return *replaced;
    return SharedSlotRoomVars::instance()->tournamentId != -1;
}

bool SlotRoomManagerBase::isDuringAceTournament()
{
    if (auto replaced = notifyAspect<"SlotRoomManagerBase.isDuringAceTournament", bool>(this))
        return *replaced;
    return bool(_roomLoginResponse->aceTournamentLoginData);
}

bool SlotRoomManagerBase::isDuringMatch()
{
    if (auto replaced = notifyAspect<"SlotRoomManagerBase.isDuringMatch", bool>(this))
        return *replaced;
    return slotRoomMatchPm->isMatchActiveAndYetCompleted();
}

bool SlotRoomManagerBase::hasRaraJackpot()
{
    if (auto replaced = notifyAspect<"SlotRoomManagerBase.hasRaraJackpot", bool>(this))
        return *replaced;
    return bool(_roomLoginResponse->raraJackpotData);
}

// ---- Tournaments and leaderboards ----

void SlotRoomManagerBase::initTournamentsRelated()
{
    if (notifyAspect<"SlotRoomManagerBase.initTournamentsRelated">(this))
        return;
    if (isDuringTournament())
        slotMainStage()->tournamentDataView()->prepareForTournament();
}

void SlotRoomManagerBase::onTournamentCompletedByUser()
{
    if (notifyAspect<"SlotRoomManagerBase.onTournamentCompletedByUser">(this))
        return;
    // The standings can be closed without leaving the room.
    giveControlsBack();
    double id = slotRoomTournamentPm->tournamentId();
    auto definition = TournamentPm::instance->getTournamentDefinitionByTournamentId(id);
    make<TournamentLeaderBoardPopup>(
        id, definition ? definition->tournamentType : nullptr, TournamentLeaderBoardPopup::TOURNAMENT_ENDED)
        ->show();
}

void SlotRoomManagerBase::initAceTournamentRelated()
{
    if (notifyAspect<"SlotRoomManagerBase.initAceTournamentRelated">(this))
        return;
    if (isDuringAceTournament())
        slotMainStage()->aceTournamentViewManager()->prepareForTournaments();
}

void SlotRoomManagerBase::initLeaderboardRelated()
{
    if (notifyAspect<"SlotRoomManagerBase.initLeaderboardRelated">(this) || !_roomLoginResponse->slotLeaderboardData)
        return;
    slotRoomLeaderboardPm->setActiveLeaderboard(_roomLoginResponse->slotLeaderboardData);
    slotMainStage()->slotLeaderboardDataView()->prepareForLeaderboard();
}

void SlotRoomManagerBase::initBetLeaderboardRelated()
{
    if (notifyAspect<"SlotRoomManagerBase.initBetLeaderboardRelated">(this))
        return;
    if (_roomLoginResponse->betLeaderboards && !slotRoomTournamentPm->isTournamentActive())
        slotMainStage()->betLeaderboardViewManager()->prepareLeaderboards();
}

// ---- Jackpots ----

void SlotRoomManagerBase::initLingoJackpotRelated()
{
    if (notifyAspect<"SlotRoomManagerBase.initLingoJackpotRelated">(this))
        return;
    for (auto& lingo : presentIn(_roomLoginResponse->lingoJackpots)) {
        auto decorator = RaraUtils::createInstance("com.orvanta.client.ui.lingoJackpot.LingoJackpotReelSymbolDecorator",
            arrayOf(lingo->jackpotData, lingo->symbolSource == "RandomGhosts"));
        slotReelsManager()->getSlotReelView()->addReelSymbolDecorator(as<IReelSymbolDecorator>(decorator));
    }
}

void SlotRoomManagerBase::initRaraJackpotRelated()
{
    if (notifyAspect<"SlotRoomManagerBase.initRaraJackpotRelated">(this))
        return;
    if (!hasRaraJackpot() || ContestHelper::isContestActive() || !RaraJackpotDataView::checkArt())
        return;
    slotRoomRaraJackpotPm->setActiveJackpotOnRoomLogin(_roomLoginResponse->raraJackpotData);
    slotMainStage()->raraJackpotDataView()->prepareForJackpot();
    slotReelsManager()->getSlotReelView()->addReelSymbolDecorator(make<StarsJackpotReelSymbolDecorator>());
}

void SlotRoomManagerBase::initFireJackpotRelated()
{
    if (notifyAspect<"SlotRoomManagerBase.initFireJackpotRelated">(this))
        return;
    auto model = SlotRoomFireJackpotPm::instance;
    for (auto& jackpot : presentIn(model->fireJackpots()))
        if (model->isJackpotActive(jackpot))
            initFireJackpot(jackpot);
}

void SlotRoomManagerBase::initFireJackpot(Ref<FireJackpot> jackpot)
{
    if (notifyAspect<"SlotRoomManagerBase.initFireJackpot">(this, jackpot) || !(jackpot->zedSymbolRatio > 0))
        return;
    auto helper = createFireSpinZedHelper(jackpot);
    helper->createSymbolsAndAddToRepository(slotReelsManager()->getReelCount());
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

void SlotRoomManagerBase::initOnFireJackpotPakLoaded(Ref<FireJackpot> jackpot)
{
    if (notifyAspect<"SlotRoomManagerBase.initOnFireJackpotPakLoaded">(this, jackpot))
        return;
    if (loadingStatus() == RoomLoadingStatus::LoadingAssets)
        return;
    if (auto view = slotMainStage()->fireJackpotViewManager()->findJackpotViewById(jackpot->id))
        view->initOnPakLoaded();
}

void SlotRoomManagerBase::onFireJackpotPakFailed(double jackpotId)
{
    if (auto view = slotMainStage()->fireJackpotViewManager()->findJackpotViewById(jackpotId))
        view->stopWaitingForPak();
}

// Lazy packages that came with the room were there before their views.
void SlotRoomManagerBase::initEarlyFireJackpotViews()
{
    if (lazyLoadingAllowed())
        return;
    for (auto& jackpot : presentIn(_roomLoginResponse->fireJackpots))
        if (jackpot->roomPakLazyLoading && jackpot->roomPakUrl)
            initOnFireJackpotPakLoaded(jackpot);
}

// ---- The strips of contests ----

void SlotRoomManagerBase::startContestReels(bool shouldDraw)
{
    // Else the new one would take a contest's strips for the machine's own.
    endContestReels();
    // The fee is paid: without strips of its own, a contest is played on those of the machine.
    turn([&] {
        _matchSlotRoomHelper = createContestSlotRoomHelper();
        _matchSlotRoomHelper->init(shouldDraw);
    });
}

void SlotRoomManagerBase::endContestReels()
{
    if (auto helper = std::exchange(_matchSlotRoomHelper, nullptr)) {
        helper->restoreUiReels();
        helper->destroy();
    }
}

Ref<IContestSlotRoomHelper> SlotRoomManagerBase::createContestSlotRoomHelper()
{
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
    auto configuration = make<ContestReelStripeReplaceConfiguration>();
    configuration->replacedSymbols =
        SymbolId::toVector({SymbolId::Scatter, SymbolId::ScatterOnBetLine, SymbolId::Bonus, SymbolId::BonusOnBetLine});
    configuration->replacingSymbols = SymbolId::toVector({SymbolId::Branded1, SymbolId::Branded2, SymbolId::Branded3});
    configuration->boosterReplacedSymbols = SymbolId::toVector({SymbolId::Scatter, SymbolId::ScatterOnBetLine});
    configuration->boosterReelNumber = 2;
    return configuration;
}

// ---- Matches ----

void SlotRoomManagerBase::initMatchRelated()
{
    if (notifyAspect<"SlotRoomManagerBase.initMatchRelated">(this))
        return;
    MatchSignals::instance->popupShown->add(this, &SlotRoomManagerBase::onMatchesMainPopupShowing);
    MatchSignals::instance->popupHidden->add(this, &SlotRoomManagerBase::onMatchesMainPopupHiding);
}

void SlotRoomManagerBase::onMatchesMainPopupShowing()
{
    if (notifyAspect<"SlotRoomManagerBase.onMatchesMainPopupShowing">(this))
        return;
    slotPm->stopAutoSpin();
    // Whatever else is shown has to end by itself: it leads to a respin, or gives the controls back.
    if (isMainGameStateIdle() && slotMainStage()->spinButton()->enabled()) {
        stopWinAnimations();
        userPm->updateVisualBalanceFromModel();
    }
    _isPausedForMatchPopup = true;
    GameSoundMixer::instance()->requestPause(GameSoundMixerSource::Matches);
}

void SlotRoomManagerBase::onMatchesMainPopupHiding()
{
    if (notifyAspect<"SlotRoomManagerBase.onMatchesMainPopupHiding">(this))
        return;
    _isPausedForMatchPopup = false;
    GameSoundMixer::instance()->requestIdle(GameSoundMixerSource::Matches);
}

void SlotRoomManagerBase::onMatchStarting(Ref<MatchData> matchData)
{
    if (notifyAspect<"SlotRoomManagerBase.onMatchStarting">(this, matchData))
        return;
    // The fee is paid: the match begins, whatever it has to do without.
    turn([&] { prepareForMatch(matchData, false); });
    regularSpinHandler()->stopSpinResultSequence();
    slotMainStage()->slotMessageArea()->setEmptyText();
    turn([&] { slotRoomMatchPm->startMatch(matchData); });
    slotMainStage()->gotoMatchIntroduction();
    performOnMatchStarting();
}

void SlotRoomManagerBase::prepareForMatch(Ref<MatchData> matchData, bool shouldDrawMatchReels)
{
    if (notifyAspect<"SlotRoomManagerBase.prepareForMatch">(this, matchData, shouldDrawMatchReels))
        return;
    auto players = slotMainStage()->matchPlayersView();
    players->initialize(matchData, true);
    if (auto own = players->player0())
        own->updateLeaderIndicator(false);
    startContestReels(shouldDrawMatchReels);
}

void SlotRoomManagerBase::onMatchCompleted(Ref<MatchData> matchData)
{
    if (notifyAspect<"SlotRoomManagerBase.onMatchCompleted">(this))
        return;
    // The popup gives the player the prize, and the controls.
    turn([this] { endContestReels(); });
    turn([this] { slotMainStage()->gotoMatchOutroduction(); });
    make<MatchCompletedPopup>(matchData)->show();
    performOnMatchCompleted();
}

void SlotRoomManagerBase::performOnMatchStarting() { notifyAspect<"SlotRoomManagerBase.performOnMatchStarting">(this); }

void SlotRoomManagerBase::performOnMatchCompleted()
{
    notifyAspect<"SlotRoomManagerBase.performOnMatchCompleted">(this);
}
