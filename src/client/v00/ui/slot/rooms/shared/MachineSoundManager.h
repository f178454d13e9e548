#pragma once

#include "v00/ui/slot/rooms/shared/MachinePart.h"
#include "v00/ui/slot/sound/AbstractGameSoundMixerListener.h"

class SoundDefinition;
class SpinRefusedMessage;
class TimeoutInfo;

// Plays the long sounds of a machine: its music, and the turning of its reels. They stop for wins, and while a reel
// spins longer to raise the suspense (anticipation). Fades are in seconds.
class MachineSoundManager : public AbstractGameSoundMixerListener {
    CLASS()
public:
    UNLISTED explicit MachineSoundManager(const MachineSpec& spec) : machine(spec, "SoundManager", *this) {}

    void init() override;
    void destroy() override;
    HANDLES void onSpinRefused(Ref<SpinRefusedMessage>) { silenceReels(); }

protected:
    // ---- What it hears of the room ----
    virtual void onRoomFullyInitialized() {}
    virtual void onRoomBecameVisible() {}
    virtual void onSpinStarted() = 0;
    virtual void onReelStopping(int reelNumber) = 0;
    virtual void onAllSlotReelsStopped() {}
    virtual void onAnticipationStarted();
    virtual void onWinDisplayStarting() {}
    virtual void onWinSoundPlaybackStarting(Ref<SoundDefinition> sound) = 0;
    virtual void onSpinResultCheckEnded() {}
    virtual void onBackFromFeature() {}
    virtual void onStopMainGameBackgroundSoundRequest();

    // Stops the music and the sound of the reels.
    virtual void makeWay() = 0;
    virtual void silenceReels() = 0;

    PROPERTY bool duringMainGame();
    // Returns true during free spins, but also in a bonus game, and before the room is shown.
    PROPERTY virtual bool duringFreeSpins();
    // Returns the machine's sound for this role, or null if it has none.
    static Ref<SoundDefinition> sound(Text role);
    static bool isPause(Ref<GameSoundChangeRequest> request);
    int winOrder() const;
    // Returns the length of the sound in milliseconds. It's 0 if the recording is missing, so that the music still
    // comes back.
    static double lengthOf(Ref<SoundDefinition> sound);
    // Calls the function after a share of the sound's length plus some milliseconds. Cancels the previous call that is
    // still waiting.
    void callAfter(Ref<SoundDefinition> sound, double share, int milliseconds, Function<void()> callback);
    void dropWaitingCall();

    // The timer that callAfter() has started. Scripts know it by two names.
    PROPERTY Ref<TimeoutInfo> restoreMainGameBackgroundTimeout() const { return _waitingCall; }
    PROPERTY Ref<TimeoutInfo> winSoundCompletedTimeout() const { return _waitingCall; }

    UNSEEN MachinePart machine;

private:
    void keepPause();

    Ref<TimeoutInfo> _waitingCall;
};
