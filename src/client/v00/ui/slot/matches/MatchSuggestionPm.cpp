/*
 * Times the suggestions of opponents in a slot room. The login response brings the players and the
 * intervals, and the timer is connected once the room is on stage. A tick asks for a suggestion
 * through a signal when the wait is over and nothing else occupies the player. The view answers
 * with onSuggestionShown() and onSuggestionHidden(), which both restart the wait.
 */
#include "v00/ui/slot/matches/MatchSuggestionPm.h"

#include "com/kelvark/CoreUtils.h"
#include "data/lobby/RoomLoginResponse.h"
#include "data/matches/MatchData.h"
#include "gameBase/popups/BaseMessagePopup.h"
#include "platform/log/Log.h"
#include "pm/UserPm.h"
#include "ui/GameTimer.h"
#include "v00/ui/slot/SlotRoomManager.h"
#include "v00/ui/slot/SlotRoomSignals.h"
#include "v00/ui/slot/tournaments/ContestHelper.h"

void MatchSuggestionPm::destroy()
{
    Log(MatchSuggestionPm::record).info("#$# Destroying");
    instance = nullptr;
}

void MatchSuggestionPm::onRoomLoginResponseMessage(Ref<SlotRoomLoginResponse> response)
{
    _matchSuggestion = response->matchSuggestion;
    SlotRoomSignals::instance->slotRoomAddedToStage()->addOnce(this, &MatchSuggestionPm::onAddedToStage);
}

void MatchSuggestionPm::onAddedToStage()
{
    if (isAvailable())
        GameTimer::instance()->application()->add(this, &MatchSuggestionPm::onTick);
}

bool MatchSuggestionPm::isAvailable() const
{
    return _matchSuggestion && _matchSuggestion->matchUserList && !_matchSuggestion->matchUserList->isEmpty();
}

Ref<MatchUser> MatchSuggestionPm::currentSuggestedPlayer() const
{
    if (!isAvailable())
        return nullptr;
    auto players = _matchSuggestion->matchUserList;
    // The players take turns: with three players and four suggestions shown, 4 % 3 selects index
    // 1. isAvailable() has excluded an empty list, which would make the divisor zero.
    return players[_shownCount % players->size()];
}

void MatchSuggestionPm::onTick()
{
    if (!isAvailable())
        return;
    // Until the minimum level is reached, _lastTimeShown stays -1, so the first wait begins at the
    // level-up and not at the login.
    if (_userPm->levelNumber() < _matchSuggestion->minLevel) {
        if (!std::exchange(_startedBelowMinLevel, true))
            useFirstTimeInterval();
        return;
    }
    int now = CoreUtils::getTimer2();
    if (_lastTimeShown == -1)
        _lastTimeShown = now;
    if (toInt32(double(now) - _lastTimeShown) >= intervalSeconds() * 1000.
        && SlotRoomManager::instance->isMainGameStateIdle() && !ContestHelper::isContestActive()
        && !_isSuggestionVisible && !BaseMessagePopup::hasOpenModalWindow())
        showMatchSuggestion->dispatch();
}

void MatchSuggestionPm::useFirstTimeInterval()
{
    if (_matchSuggestion->firstTimeEverInSecs <= 0)
        return;
    // This is a reference, so that a new list is stored in the suggestion itself, where
    // intervalSeconds() reads it.
    auto& intervals = _matchSuggestion->intervalListInSecs;
    if (!intervals)
        intervals = make<List<int>>();
    intervals->setValueAt(0, _matchSuggestion->firstTimeEverInSecs);
}

int MatchSuggestionPm::intervalSeconds() const
{
    // With intervals of 60 and 120 and a default of 300, the waits are 60, 120 and from then on
    // 300 seconds.
    auto intervals = _matchSuggestion->intervalListInSecs;
    return intervals && _shownCount < intervals->size() ? intervals[_shownCount]
                                                        : _matchSuggestion->defaultIntervalInSecs;
}

void MatchSuggestionPm::onSuggestionShown()
{
    _lastTimeShown = CoreUtils::getTimer2();
    ++_shownCount;
    _isSuggestionVisible = true;
}

void MatchSuggestionPm::onSuggestionHidden()
{
    _lastTimeShown = CoreUtils::getTimer2();
    _isSuggestionVisible = false;
}
