#pragma once

#include "runtime/Runtime.h"

class SlotRoomSignals;
class SoundDefinition;

// Knows by the clock whether the room's last win sound is still to be heard.
class WinSoundPlaybackHelper : public Object {
    CLASS()
public:
    // Null outside a slot room.
    static inline Ref<WinSoundPlaybackHelper> instance;

    ON_INIT void init();
    ON_DESTROY void destroy() { instance = nullptr; }

    bool hasWinSoundFinished() const;
    bool isWinSoundStillPlaying() const { return !hasWinSoundFinished(); }

    INJECT Ref<SlotRoomSignals> slotRoomSignals;

private:
    void onWinSoundPlaybackStarting(Ref<SoundDefinition> sound);

    // In milliseconds; -1 for a sound that no package has.
    int _lastStartTime = 0, _lastLength = 0;
};
