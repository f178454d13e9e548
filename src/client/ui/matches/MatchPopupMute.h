#pragma once

#include "runtime/Runtime.h"

// Keeps the game quiet behind the popups of matches: the sounds of the room or lobby are muted, the music of matches
// plays, and invitations from friends have to wait. One popup often leads to the next. Each takes over the mute from
// the previous one, so the game only returns to normal when the last one closes.
class MatchPopupMute : public Object {
    CLASS()
public:
    // Makes the popup `holder` responsible for the mute, and stops invitations from friends. Call this before the popup
    // that was responsible until now closes.
    static void hold(Ref<Object> holder);
    // Mutes the game and starts the music of matches. Call this when the popup appears.
    static void start();
    // Stops the music of matches and, if `allowInvitations` is true, lets invitations come again. Call this when the
    // popup `holder` starts to close. Does nothing if another popup has taken over the mute.
    static void release(Ref<Object> holder, bool allowInvitations);
    // Turns the sounds of the game on again. Call this when the popup `holder` has disappeared. Does nothing if another
    // popup has taken over the mute.
    static void end(Ref<Object> holder);

private:
    // The popup for which the game is muted now. The pointer is only used for comparison, so it doesn't keep the popup
    // alive.
    static inline const Object* _holder = nullptr;
};
