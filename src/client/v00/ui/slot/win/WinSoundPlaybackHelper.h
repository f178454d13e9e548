#pragma once

#include "runtime/Runtime.h"

class SlotRoomSignals;
class SoundDefinition;

// Calculates from the time whether the room's last win sound is still playing.
class WinSoundPlaybackHelper : public Object {
    CLASS()
public:
    // The current room's instance, or null while no slot room is open.
    static inline Ref<WinSoundPlaybackHelper> instance;

    ON_INIT void init();
    ON_DESTROY void destroy() { instance = nullptr; }

    bool hasWinSoundFinished() const;
    bool isWinSoundStillPlaying() const { return !hasWinSoundFinished(); }

    INJECT Ref<SlotRoomSignals> slotRoomSignals;

private:
    void onWinSoundPlaybackStarting(Ref<SoundDefinition> sound);

    // When the last win sound started, and how long it is, in milliseconds. The length is -1 if no package has the
    // sound.
    int _lastStartTime = 0, _lastLength = 0;
};
