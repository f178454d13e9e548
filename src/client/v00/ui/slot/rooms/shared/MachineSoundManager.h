#pragma once

#include "v00/ui/slot/rooms/shared/MachinePart.h"
#include "v00/ui/slot/sound/AbstractGameSoundMixerListener.h"

class SoundDefinition;
class SpinRefusedMessage;
class TimeoutInfo;

// Keeps the sounds of a machine that go on: its music, and the turning of its reels. They make way for suspense and
// for wins. Fades are in seconds.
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

    // The music and the reels.
    virtual void makeWay() = 0;
    virtual void silenceReels() = 0;

    PROPERTY bool duringMainGame();
    // Also in a bonus game, and before the room has a view.
    PROPERTY virtual bool duringFreeSpins();
    // Null for a role that the machine lacks.
    static Ref<SoundDefinition> sound(Text role);
    static bool isPause(Ref<GameSoundChangeRequest> request);
    int winOrder() const;
    // In milliseconds; 0 if the sound's recording is missing, so that the music comes back all the same.
    static double lengthOf(Ref<SoundDefinition> sound);
    // Calls back after so many times the length of the sound, and so many milliseconds more. A call that still waits is
    // dropped.
    void callAfter(Ref<SoundDefinition> sound, double share, int milliseconds, Function<void()> callback);
    void dropWaitingCall();

    // The call that waits, by the two names that scripts know.
    PROPERTY Ref<TimeoutInfo> restoreMainGameBackgroundTimeout() const { return _waitingCall; }
    PROPERTY Ref<TimeoutInfo> winSoundCompletedTimeout() const { return _waitingCall; }

    UNSEEN MachinePart machine;

private:
    void keepPause();

    Ref<TimeoutInfo> _waitingCall;
};
