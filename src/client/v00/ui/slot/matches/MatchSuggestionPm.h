#pragma once

#include "runtime/Runtime.h"

class MatchSuggestion;
class MatchUser;
class SlotRoomLoginResponse;
class UserPm;

// Decides when the room suggests an opponent for a match, and which one.
class MatchSuggestionPm : public Object {
    CLASS()
public:
    // The current room's instance, or null while no slot room is open.
    static inline Ref<MatchSuggestionPm> instance;
    ON_INIT void init() { instance = this; }
    ON_DESTROY void destroy();
    HANDLES void onRoomLoginResponseMessage(Ref<SlotRoomLoginResponse> response);

    // The server's suggestions for this room, and the player to suggest next. Both are null if the server has sent
    // none.
    PROPERTY Ref<MatchSuggestion> matchSuggestion() const { return _matchSuggestion; }
    PROPERTY Ref<MatchUser> currentSuggestedPlayer() const;

    // Dispatched every second while a suggestion is due, until onSuggestionShown() is called.
    const Ref<Signal<>> showMatchSuggestion = make<Signal<>>();
    // Hides the current suggestion. Dispatched only by scripts.
    const Ref<Signal<>> hideMatchSuggestion = make<Signal<>>();
    void onSuggestionShown();
    // Starts to wait for the next suggestion.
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
    // How many suggestions were shown. Selects the next player, and the time to wait.
    int _shownCount = 0;
    bool _isSuggestionVisible = false;
};
