/*
 * Declares the sounds of the Kites room as overrides of the shared manager's events, with one
 * looping music and one cyclic spinning sound as the state between them.
 */
#pragma once

#include "v00/ui/slot/rooms/shared/MachinePart.h"
#include "v00/ui/slot/rooms/shared/MachineSoundManager.h"

class SoundDefinition;
class GameSoundChangeRequest;
class CyclicSoundWithLinkages;

class SoundManagerKites : public MachineSoundManager {
    CLASS()
public:
    SoundManagerKites() : MachineSoundManager(MachineSpec::named("Kites")) {}

    void onGameSoundChangeRequest(Ref<GameSoundChangeRequest> request) override;
    void stopSpinSound();

protected:
    void onRoomFullyInitialized() override;
    void onRoomBecameVisible() override;
    void onSpinStarted() override;
    void onReelStopping(int reelNumber) override;
    void onAllSlotReelsStopped() override;
    void onWinDisplayStarting() override;
    void onWinSoundPlaybackStarting(Ref<SoundDefinition> sound) override;
    void onSpinResultCheckEnded() override;
    void onBackFromFeature() override;
    void makeWay() override { stopBackgroundSounds(); }
    void silenceReels() override { stopSpinSound(); }

private:
    // Looked up anew on each use and may be null, so callers check it.
    PROPERTY Ref<SoundDefinition> backgroundSound() { return sound("GameBackground"); }
    void playBackgroundSound();
    void stopBackgroundSounds();
    void fadeBackgroundIn();
    // Fades the music in again after the sound of a win. Only scripts call this function.
    void winSoundCompleted();

    // Null until onRoomFullyInitialized() has run. stopSpinSound() allows for that, but
    // onSpinStarted() needs it set.
    Ref<CyclicSoundWithLinkages> spinSound;
    // IDs of the timers that restart the music after wins; a pause clears them.
    std::vector<unsigned> _restartTimeouts;
};
