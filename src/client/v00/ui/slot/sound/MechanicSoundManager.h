#pragma once

#include "v00/ui/slot/rooms/shared/MachineSoundManager.h"

class CyclicSoundWithLinkages;

// Plays the sound of a classic machine's turning reels, another one in each spin, until the last reel stops or
// something else is to be heard.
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

    // Null until the room is there.
    Ref<CyclicSoundWithLinkages> cyclicSpinSound;
};

// For the machines without a sound manager of their own.
class SoundManager_GenericMechanicNoFreeSpins : public MechanicSoundManager {
    CLASS()
public:
    SoundManager_GenericMechanicNoFreeSpins();
};
