#pragma once

#include "v00/ui/slot/rooms/shared/MachinePart.h"
#include "v00/ui/slot/rooms/shared/MachineSoundManager.h"

class CyclicSoundWithLinkages;
class SoundDefinition;

// The sounds of a machine with three reels and free spins of its own. Each spin has another recording of the turning
// reels, and the music starts again after it.
class CyclicSoundManager : public MachineSoundManager {
    CLASS()
public:
    UNLISTED explicit CyclicSoundManager(const MachineSpec& spec) : MachineSoundManager(spec) {}

    void onGameSoundChangeRequest(Ref<GameSoundChangeRequest> request) override;

protected:
    void onRoomFullyInitialized() override;
    void onRoomBecameVisible() override;
    void onSpinStarted() override;
    void onReelStopping(int reelNumber) override;
    void onWinSoundPlaybackStarting(Ref<SoundDefinition> sound) override;
    void onSpinResultCheckEnded() override;
    void onBackFromFeature() override;
    void makeWay() override { stopSounds(); }
    void silenceReels() override;

private:
    PROPERTY Ref<SoundDefinition> background();
    void playSounds(double duration = 2);
    void stopSounds();
    void winSoundCompleted();

    Ref<CyclicSoundWithLinkages> cyclicSpinSound;
};
