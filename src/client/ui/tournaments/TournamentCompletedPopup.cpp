/*
 * Shows one of two clips, depending on whether the tournament was completed or has expired, and
 * closes it by the button or by a timer that init() starts.
 */
#include "ui/tournaments/TournamentCompletedPopup.h"

#include "common/utils/TimeoutHelper.h"
#include "ui/application/lazy/LazyFeature.h"
#include "v00/ui/slot/tournaments/TournamentSounds.h"

TournamentCompletedPopup::TournamentCompletedPopup(bool completed) : _completed(completed)
{
    // The popup behind this one uses the same package.
    _isDisposingRaraPakMedia = false;
}

void TournamentCompletedPopup::showImpl()
{
    initOnTournamentFeature(LazyFeature::TournamentLeaderboardPopup, {this, &TournamentCompletedPopup::init});
}

void TournamentCompletedPopup::init()
{
    createPopup(_completed ? "com.orvanta.tournaments.TournamentCompletedPopup"
                           : "com.orvanta.tournaments.TournamentExpiredPopup");
    closeOn("closeButton");
    _closeTimeoutId = TimeoutHelper::invokeLater({this, [this] { closeThen(nullptr); }}, CLOSE_POPUP_TIMEOUT);
}

void TournamentCompletedPopup::popupShown() { TournamentSounds::instance()->UserCompletedTournament->play(); }
// Stops the timer of init(), so that it can't call closeThen() again after the player has closed
// the popup early.
void TournamentCompletedPopup::beforeClosePopup() { TimeoutHelper::clearTimeoutById(_closeTimeoutId); }
