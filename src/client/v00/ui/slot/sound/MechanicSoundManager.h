#pragma once

#include "v00/ui/slot/rooms/shared/MachinePart.h"
#include "v00/ui/slot/sound/AbstractGameSoundMixerListener.h"

class CyclicSoundWithLinkages;
class SoundDefinition;
class SpinRefusedMessage;

// Plays the sound of a classic machine's turning reels, another one in each spin, until the last reel stops or
// something else is to be heard.
class MechanicSoundManager : public AbstractGameSoundMixerListener {
    CLASS()
public:
    explicit MechanicSoundManager(const MachineSpec& spec) : machine(spec, "SoundManager", *this) {}

    void contextInit() override;
    void contextDestroy() override;
    void onGameSoundChangeRequest(Ref<GameSoundChangeRequest> request) override;

protected:
    virtual void onRoomFullyInitialized();
    virtual void onSpinStarted();
    virtual void onReelStopping(int reelNumber);
    virtual void onAnticipationStarted();
    virtual void onWinSoundPlaybackStarting(Ref<SoundDefinition> sound);
    virtual void onStopMainGameBackgroundSoundRequest();
    virtual void stopSounds();

    UNSEEN MachinePart machine;
    // Null until the room is there.
    Ref<CyclicSoundWithLinkages> cyclicSpinSound;

private:
    HANDLES void onSpinRefused(Ref<SpinRefusedMessage> message);
};

// For the machines without one of their own.
class SoundManager_GenericMechanicNoFreeSpins : public MechanicSoundManager {
    CLASS()
public:
    SoundManager_GenericMechanicNoFreeSpins();
};
