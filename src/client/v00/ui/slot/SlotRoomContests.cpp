/*
 * Runs the tournaments, ace tournaments and matches of one slot room. The init methods prepare the
 * views while the room is built, then `enter` picks the contest that is running, if there is one.
 * Contests are played on reels of their own: `startReels` puts a helper into `_reels`, and
 * `endReels` restores the machine's reels. A match that starts in an open room keeps the player's
 * game in `_ownGame` and restores it at the end, while a room entered for a match has to be
 * entered again. Many methods first notify an aspect, which can take over their work.
 */
#include "v00/ui/slot/SlotRoomContests.h"

#include "MatchSignals.h"
#include "common/sound/GameSoundMixer.h"
#include "common/sound/GameSoundMixerSource.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/DestroyUtils.h"
#include "common/utils/timeout/InvokeLaterInRoom.h"
#include "data/lobby/RoomLoginResponse.h"
#include "data/lobby/RoomState.h"
#include "data/matches/MatchData.h"
#include "gameBase/popups/BaseMessagePopup.h"
#include "pm/FriendMatchInvitationPm.h"
#include "pm/MatchTrackingPm.h"
#include "pm/TournamentPm.h"
#include "pm/UserPm.h"
#include "ui/rooms/SharedRoomManager.h"
#include "ui/rooms/SharedSlotRoomVars.h"
#include "ui/tournaments/TournamentLeaderBoardPopup.h"
#include "v00/ui/slot/ISlotMainStage.h"
#include "v00/ui/slot/SlotMachinePm.h"
#include "v00/ui/slot/SlotRoomManagerBase.h"
#include "v00/ui/slot/SlotView.h"
#include "v00/ui/slot/acetournament/AceTournamentViewManager.h"
#include "v00/ui/slot/betleaderboard/BetLeaderboardGameViewManager.h"
#include "v00/ui/slot/controls/SlotMessageArea.h"
#include "v00/ui/slot/controls/SlotSpinButton.h"
#include "v00/ui/slot/flow/IRegularSpinHandler.h"
#include "v00/ui/slot/leaderboards/SlotLeaderboardDataView.h"
#include "v00/ui/slot/leaderboards/SlotRoomLeaderboardPm.h"
#include "v00/ui/slot/matches/IContestSlotRoomHelper.h"
#include "v00/ui/slot/matches/MatchCompletedPopup.h"
#include "v00/ui/slot/matches/MatchPlayersView.h"
#include "v00/ui/slot/matches/SlotRoomMatchPm.h"
#include "v00/ui/slot/reels/ISlotReelsManager.h"
#include "v00/ui/slot/tournaments/SlotRoomTournamentPm.h"
#include "v00/ui/slot/tournaments/TournamentDataView.h"

// The pause before each check for open popups in `enterAgain`.
static constexpr int kPopupCheckMs = 100;

bool SlotRoomContests::isDuringTournament()
{
    // Tests whether an aspect gave an answer, not what the answer is: a replaced value of false is
    // returned too.
    if (auto replaced = notifyAspect<"SlotRoomManagerBase.isDuringTournament", bool>(_room))
        return *replaced;
    // An id of -1 stands for no tournament.
    return SharedSlotRoomVars::instance()->tournamentId != -1;
}

bool SlotRoomContests::isDuringAceTournament()
{
    if (auto replaced = notifyAspect<"SlotRoomManagerBase.isDuringAceTournament", bool>(_room))
        return *replaced;
    // The login response carries this data only for an ace tournament, so its presence is the
    // answer.
    return bool(_room->roomLoginResponse()->aceTournamentLoginData);
}

bool SlotRoomContests::isDuringMatch()
{
    if (auto replaced = notifyAspect<"SlotRoomManagerBase.isDuringMatch", bool>(_room))
        return *replaced;
    return _room->slotRoomMatchPm->isMatchActiveAndYetCompleted();
}

// ---- When the room is built ----

void SlotRoomContests::initMatchRelated()
{
    if (notifyAspect<"SlotRoomManagerBase.initMatchRelated">(_room))
        return;
    // MatchSignals is shared and outlives the room, so `destroy` has to end these callbacks.
    MatchSignals::instance->popupShown->add(this, &SlotRoomContests::onMatchesMainPopupShowing);
    MatchSignals::instance->popupHidden->add(this, &SlotRoomContests::onMatchesMainPopupHiding);
}

void SlotRoomContests::initTournamentsRelated()
{
    if (notifyAspect<"SlotRoomManagerBase.initTournamentsRelated">(_room))
        return;
    if (isDuringTournament())
        _room->slotMainStage()->tournamentDataView()->prepareForTournament();
}

void SlotRoomContests::initAceTournamentRelated()
{
    if (notifyAspect<"SlotRoomManagerBase.initAceTournamentRelated">(_room))
        return;
    if (isDuringAceTournament())
        _room->slotMainStage()->aceTournamentViewManager()->prepareForTournaments();
}

void SlotRoomContests::initLeaderboardRelated()
{
    // The aspect is asked first, so it is notified even if the login response has no leaderboard.
    if (notifyAspect<"SlotRoomManagerBase.initLeaderboardRelated">(_room)
        || !_room->roomLoginResponse()->slotLeaderboardData)
        return;
    // The view receives no data as an argument, so the leaderboard is made active before the view
    // is prepared.
    _room->slotRoomLeaderboardPm->setActiveLeaderboard(_room->roomLoginResponse()->slotLeaderboardData);
    _room->slotMainStage()->slotLeaderboardDataView()->prepareForLeaderboard();
}

void SlotRoomContests::initBetLeaderboardRelated()
{
    if (notifyAspect<"SlotRoomManagerBase.initBetLeaderboardRelated">(_room))
        return;
    // A running tournament takes precedence, and bet leaderboards are then not prepared even if
    // the login response contains them.
    if (_room->roomLoginResponse()->betLeaderboards && !_room->slotRoomTournamentPm->isTournamentActive())
        _room->slotMainStage()->betLeaderboardViewManager()->prepareLeaderboards();
}

// ---- Into a contest ----

bool SlotRoomContests::enter()
{
    // The order decides if several conditions hold: a room with a tournament id of 7 and an active
    // match is entered as a tournament. False tells the caller that no contest is running and the
    // regular game has to be entered.
    if (isDuringTournament())
        onEnterRoomWithTournament();
    else if (isDuringAceTournament())
        onEnterRoomWithAceTournament();
    else if (isDuringMatch())
        onEnterRoomWithMatchState();
    else
        return false;
    return true;
}

void SlotRoomContests::onEnterRoomWithTournament()
{
    if (notifyAspect<"SlotRoomManagerBase.onEnterRoomWithTournament">(_room))
        return;
    beginEntry();
    _room->regularSpinHandler()->restoreState();
    _room->slotMainStage()->setSlotControlsEnabled(true);
    // Existing spin data means that the player has already spun here, so the introduction is
    // skipped.
    if (_room->slotPm->roomState()->spinData)
        _room->slotMainStage()->gotoTournamentContinue();
    else
        _room->slotMainStage()->gotoTournamentIntroduction();
    _room->slotRoomTournamentPm->tournamentCompletedByUser->add(this, &SlotRoomContests::onTournamentCompletedByUser);
    startReels(true);
}

void SlotRoomContests::onEnterRoomWithAceTournament()
{
    if (notifyAspect<"SlotRoomManagerBase.onEnterRoomWithAceTournament">(_room))
        return;
    beginEntry();
    _room->regularSpinHandler()->restoreState();
    // The reels of the contest are in place before the view manager is told about the entry.
    startReels(true);
    _room->slotMainStage()->aceTournamentViewManager()->onEnterRoom();
}

void SlotRoomContests::onEnterRoomWithMatchState()
{
    if (notifyAspect<"SlotRoomManagerBase.onEnterRoomWithMatchState">(_room))
        return;
    auto match = _room->slotRoomMatchPm->matchData();
    // Marks that the room state belongs to the match from the start. There is then no own game to
    // save in `onMatchStarting`, and `returnToOwnGame` has to log in again to get it.
    _isEnteredForMatch = true;
    beginEntry();
    MatchTrackingPm::instance->setRunningMatchId(match->matchId);
    _room->regularSpinHandler()->restoreState();
    // A failure while the players or reels are prepared doesn't stop the entry; the controls are
    // still enabled afterwards.
    turn([&] { prepareForMatch(match, true); });
    _room->slotMainStage()->setSlotControlsEnabled(true);
    _room->slotMainStage()->gotoMatchContinue();
    // A pending respin continues by itself, because the player has no reason to press the button
    // for it.
    if (_room->isRespinDue())
        _room->handleRegularSpinRequest();
}

// The common start of the three kinds of entry, called before the spin state is restored.
void SlotRoomContests::beginEntry()
{
    SlotView::setCurrentView(SlotView::Main);
    FriendMatchInvitationPm::instance->disableNotifications();
}

void SlotRoomContests::onTournamentCompletedByUser()
{
    if (notifyAspect<"SlotRoomManagerBase.onTournamentCompletedByUser">(_room))
        return;
    // Automatic spins are stopped as well as the controls, so that no further spin starts behind
    // the standings.
    _room->slotPm->stopAutoSpin();
    _room->slotMainStage()->setSlotControlsEnabled(false);
    double id = _room->slotRoomTournamentPm->tournamentId();
    auto definition = TournamentPm::instance->getTournamentDefinitionByTournamentId(id);
    // The definition can be missing, in which case the popup is created without a tournament type.
    auto standings = make<TournamentLeaderBoardPopup>(
        id, definition ? definition->tournamentType : nullptr, TournamentLeaderBoardPopup::TOURNAMENT_ENDED);
    // Their buttons leave the room, but the Escape key only closes them.
    standings->getCompleteSignal()->addOnce(this, &SlotRoomContests::enterAgain);
    standings->show();
}

// ---- Matches ----

void SlotRoomContests::onMatchStarting(Ref<MatchData> matchData)
{
    if (notifyAspect<"SlotRoomManagerBase.onMatchStarting">(_room, matchData))
        return;
    // Has to happen before the match starts, because `restoreOwnGame` later puts this state back.
    // In a room entered for a match `_ownGame` stays null, and that method then only ends the
    // reels.
    if (!_isEnteredForMatch)
        _ownGame = _room->slotPm->roomState();
    // The fee is paid, so the match has to begin, even if something fails here.
    turn([&] { prepareForMatch(matchData, false); });
    _room->regularSpinHandler()->stopSpinResultSequence();
    _room->slotMainStage()->slotMessageArea()->setEmptyText();
    turn([&] { _room->slotRoomMatchPm->startMatch(matchData); });
    _room->slotMainStage()->gotoMatchIntroduction();
    _room->performOnMatchStarting();
}

// `shouldDrawMatchReels` is true when the room is entered during a match and false when a match
// starts in the open room.
void SlotRoomContests::prepareForMatch(Ref<MatchData> matchData, bool shouldDrawMatchReels)
{
    if (notifyAspect<"SlotRoomManagerBase.prepareForMatch">(_room, matchData, shouldDrawMatchReels))
        return;
    auto players = _room->slotMainStage()->matchPlayersView();
    players->initialize(matchData, true);
    // Nobody leads yet when the view is set up, so the indicator is switched off. The player's
    // entry can be null.
    if (auto own = players->player0())
        own->updateLeaderIndicator(false);
    startReels(shouldDrawMatchReels);
}

void SlotRoomContests::onMatchCompleted(Ref<MatchData> matchData)
{
    if (notifyAspect<"SlotRoomManagerBase.onMatchCompleted">(_room))
        return;
    // The popup credits the prize and enables the controls, so it has to open even if these steps fail.
    turn([this] { _room->slotMainStage()->setSlotControlsEnabled(false); });
    // The own game is back before the outroduction starts, so the stage leaves the match with the
    // player's own state and reels.
    turn([this] { restoreOwnGame(); });
    turn([this] { _room->slotMainStage()->gotoMatchOutroduction(); });
    make<MatchCompletedPopup>(matchData)->show();
    _room->performOnMatchCompleted();
}

void SlotRoomContests::restoreOwnGame()
{
    // Taking the state out of the field means that a second call finds null and can't restore an
    // outdated game.
    auto state = std::exchange(_ownGame, nullptr);
    // Must come before the strips change, because machines choose their symbols by it.
    if (state)
        _room->slotPm->setRoomState(state);
    endReels();
    if (!state)
        return;
    // Without a spin result there is nothing to show on the restored reels. Otherwise the win
    // animations are cleared first, because they belong to the spins of the match.
    if (auto result = state->getCurrentSpinResult()) {
        _room->slotReelsManager()->clearPreviousWinAnimations();
        _room->slotReelsManager()->refreshCurrentSpinResult(result);
    }
    _room->regularSpinHandler()->restoreState();
}

// True means that a new login has been scheduled, not that it has happened. False means that the
// room wasn't entered for a match or that the match is still active, and nothing changes.
bool SlotRoomContests::returnToOwnGame()
{
    if (!_isEnteredForMatch || _room->slotRoomMatchPm->isMatchActive())
        return false;
    enterAgain();
    return true;
}

void SlotRoomContests::enterAgain()
{
    // Each run has one of three results: an open popup schedules another check, an active match
    // ends the waiting, and otherwise the player logs in to the same room. If a popup closes after
    // 250 ms, the checks at about 100 and 200 ms find it open, and the one at about 300 ms logs
    // in.
    auto enter = [this] {
        // Entering a room closes all popups, and one of them may still lead to another match.
        if (BaseMessagePopup::hasOpenModalWindow())
            enterAgain();
        else if (!_room->slotRoomMatchPm->isMatchActive())
            SharedRoomManager::loginToRoom(_room->roomId());
    };
    // This call is dropped if the player is leaving the room.
    invokeLaterInRoom({this, enter}, kPopupCheckMs);
}

void SlotRoomContests::onMatchesMainPopupShowing()
{
    if (notifyAspect<"SlotRoomManagerBase.onMatchesMainPopupShowing">(_room))
        return;
    _room->slotPm->stopAutoSpin();
    // In any other state, the game continues by itself: with a respin, or by enabling the controls.
    if (_room->isMainGameStateIdle() && _room->slotMainStage()->spinButton()->enabled()) {
        // The displayed balance can lag behind the model while a win is being animated, so it is
        // brought up to date once the animation is cut off.
        _room->stopWinAnimations();
        _room->userPm->updateVisualBalanceFromModel();
    }
    // Remembered so that `destroy` can end the pause if the room goes away while the popup is
    // open.
    _isPausedForMatchPopup = true;
    GameSoundMixer::instance()->requestPause(GameSoundMixerSource::Matches);
}

void SlotRoomContests::onMatchesMainPopupHiding()
{
    if (notifyAspect<"SlotRoomManagerBase.onMatchesMainPopupHiding">(_room))
        return;
    _isPausedForMatchPopup = false;
    GameSoundMixer::instance()->requestIdle(GameSoundMixerSource::Matches);
    // Has no effect if the popup was opened from the regular game, since the room wasn't entered
    // for a match then.
    returnToOwnGame();
}

// ---- The strips of contests ----

void SlotRoomContests::startReels(bool shouldDraw)
{
    // Otherwise the new helper would treat the contest's strips as the machine's own.
    endReels();
    // The fee is paid, so if the contest's strips fail, it is played on those of the machine.
    turn([&] {
        // The helper is stored before `init` runs, so if that fails, `endReels` or `destroy` can
        // still find it and clean up.
        _reels = _room->createContestSlotRoomHelper();
        _reels->init(shouldDraw);
    });
    // A due respin continues from the previous result, so that result is shown on the newly drawn
    // reels. When a match starts in an open room, `shouldDraw` is false and this is skipped.
    if (shouldDraw && _room->isRespinDue())
        _room->showLastResult();
}

// Can be called without a contest, as `startReels` does on a first entry; it then does nothing.
// The field is cleared before the helper is used, so a repeated call can't restore or destroy it
// twice.
void SlotRoomContests::endReels()
{
    if (auto helper = std::exchange(_reels, nullptr)) {
        // Restoring needs the helper, so it comes before `destroy`.
        helper->restoreUiReels();
        helper->destroy();
    }
}

void SlotRoomContests::destroy()
{
    // Comes first so that no signal or delayed call reaches this object while it is being taken
    // apart.
    endCallbacks(this);
    // The popup closes only after the room is destroyed, and the next room would stay silent.
    if (std::exchange(_isPausedForMatchPopup, false))
        GameSoundMixer::instance()->requestIdle(GameSoundMixerSource::Matches);
    // Unlike `endReels`, this doesn't restore the machine's reels, because the room that shows
    // them is being destroyed too.
    DestroyUtils::destroy(std::exchange(_reels, nullptr));
}
