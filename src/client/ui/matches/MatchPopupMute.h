#pragma once

#include "runtime/Runtime.h"

// Keeps the game quiet behind the popups of matches: the sounds of the room or lobby are muted, the music of matches
// plays, and invitations from friends have to wait. One popup often leads to the next. Each takes over the mute from
// the previous one, so the game only returns to normal when the last one closes.
class MatchPopupMute : public Object {
    CLASS()
public:
    // Makes this popup the holder of the mute. Call this before the previous holder closes.
    static void hold(Ref<Object> holder);
    // Mutes the game. Call this when the holder's popup appears.
    static void start();
    // Stops the music of matches and, if wanted, lets invitations come again. Call this when the popup starts to close.
    // Does nothing if another popup has taken over the mute.
    static void release(Ref<Object> holder, bool allowInvitations);
    // Ends the mute, unless another popup has taken it over. Call this when the popup has gone.
    static void end(Ref<Object> holder);

private:
    // The object that holds the mute now. The pointer is only used for comparison, so it doesn't keep the popup alive.
    static inline const Object* _holder = nullptr;
};
