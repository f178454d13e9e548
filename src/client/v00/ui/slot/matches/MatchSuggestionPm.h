#pragma once

#include "runtime/Runtime.h"

class MatchSuggestion;
class MatchUser;
class SlotRoomLoginResponse;
class UserPm;

// Says when the room is to suggest an opponent for a match, and whom.
class MatchSuggestionPm : public Object {
    CLASS()
public:
    // Null outside a slot room.
    static inline Ref<MatchSuggestionPm> instance;
    ON_INIT void init() { instance = this; }
    ON_DESTROY void destroy();
    HANDLES void onRoomLoginResponseMessage(Ref<SlotRoomLoginResponse> response);

    // Both are null in a room without suggestions.
    PROPERTY Ref<MatchSuggestion> matchSuggestion() const { return _matchSuggestion; }
    PROPERTY Ref<MatchUser> currentSuggestedPlayer() const;

    // Each second, until the view reports that it shows one.
    const Ref<Signal<>> showMatchSuggestion = make<Signal<>>();
    // Only scripts dispatch it.
    const Ref<Signal<>> hideMatchSuggestion = make<Signal<>>();
    void onSuggestionShown();
    // The next wait begins.
    void onSuggestionHidden();

private:
    bool isAvailable() const;
    void onAddedToStage();
    void onTick();
    void useFirstTimeInterval();
    int intervalSeconds() const;

    INJECT Ref<UserPm> _userPm;
    Ref<MatchSuggestion> _matchSuggestion;
    bool _startedBelowMinLevel = false;
    int _lastTimeShown = -1;
    // The place in both the intervals and the players.
    int _shownCount = 0;
    bool _isSuggestionVisible = false;
};
