/*
 * Declares a sound manager that machines can adapt in two ways: scripts through hooks, and
 * subclasses by overriding the virtual methods for the music, the reels and big wins.
 */
#pragma once

#include "v00/ui/slot/rooms/shared/MachinePart.h"
#include "v00/ui/slot/rooms/shared/MachineSoundManager.h"

class SoundDefinition;

// The sounds of a video machine. Two recordings of the turning reels alternate, and the music continues where it was
// stopped.
class AlternatingSoundManager : public MachineSoundManager {
    CLASS()
public:
    UNLISTED explicit AlternatingSoundManager(const MachineSpec& spec) : MachineSoundManager(spec) {}

    void onGameSoundChangeRequest(Ref<GameSoundChangeRequest> request) override;
    void stopSounds(double duration = 0.3);

protected:
    void onRoomBecameVisible() override;
    void onSpinStarted() override;
    void onReelStopping(int reelNumber) override;
    void onAllSlotReelsStopped() override;
    void onWinSoundPlaybackStarting(Ref<SoundDefinition> sound) override;
    void onSpinResultCheckEnded() override;
    void onBackFromFeature() override;
    void makeWay() override { stopSounds(); }
    // Goes through the virtual stopReelSpin(), so an override there also changes how stopping
    // reels fall silent.
    void silenceReels() override { stopReelSpin(0.2); }

    virtual void playBackground(double fade);
    virtual void makeWayForWin(Ref<SoundDefinition> winSound);
    void playReelSpin();
    virtual void stopReelSpin(double duration);
    void restoreMainGameBackground();

    // The recording that was started last, 0 or 1. It's flipped before playing, so the first spin
    // uses "SlotReelsSpin1".
    int slotReelsSpinIndex = 0;

private:
    void stopBackgroundSound(double duration);
};
