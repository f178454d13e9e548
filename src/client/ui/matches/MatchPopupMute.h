#pragma once

#include "runtime/Runtime.h"

// Keeps the game quiet behind the popups of matches: the room or the lobby is silent, the music of matches plays, and
// invitations from friends wait. One popup often leads to the next. Each takes the mute over from the one before, so
// the game only returns to normal when the last one closes.
class MatchPopupMute : public Object {
    CLASS()
public:
    // Call this before the previous holder closes.
    static void hold(Ref<Object> holder);
    // Silences the game when the holder's popup appears.
    static void start();
    // Does nothing if another holder has taken over.
    static void release(Ref<Object> holder, bool allowInvitations);

private:
    // Only compared.
    static inline const Object* _holder = nullptr;
};
