#pragma once

#include "v00/ui/slot/rooms/shared/MachineSoundManager.h"

class CyclicSoundWithLinkages;

// Plays the sound of a classic machine's spinning reels. Each spin uses another variant, which stops with the last reel
// or when another sound replaces it.
class MechanicSoundManager : public MachineSoundManager {
    CLASS()
public:
    UNLISTED explicit MechanicSoundManager(const MachineSpec& spec) : MachineSoundManager(spec) {}

    void onGameSoundChangeRequest(Ref<GameSoundChangeRequest> request) override;

protected:
    void onRoomFullyInitialized() override;
    void onSpinStarted() override;
    void onReelStopping(int reelNumber) override;
    void onAnticipationStarted() override;
    void onWinSoundPlaybackStarting(Ref<SoundDefinition> sound) override;
    void onStopMainGameBackgroundSoundRequest() override;
    void makeWay() override { stopSounds(); }
    void silenceReels() override { stopSounds(); }
    void stopSounds();
    // Starts the music again after a pause.
    virtual void resumeMusic();

    // Plays the sounds of the spinning reels in turn. Null until the room is built.
    Ref<CyclicSoundWithLinkages> cyclicSpinSound;
};

// The sound manager for classic machines that have none of their own.
class SoundManager_GenericMechanicNoFreeSpins : public MechanicSoundManager {
    CLASS()
public:
    SoundManager_GenericMechanicNoFreeSpins();
};
