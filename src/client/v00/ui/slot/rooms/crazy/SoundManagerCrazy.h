#pragma once

#include "v00/ui/slot/rooms/shared/MachinePart.h"
#include "v00/ui/slot/rooms/shared/MachineSoundManager.h"

class SoundDefinition;
class GameSoundChangeRequest;

// Plays the machine's music in loops that never stop, but are muted and faded in again. Every event cancels the timer
// that would bring the music back.
class SoundManagerCrazy : public MachineSoundManager {
    CLASS()
public:
    SoundManagerCrazy() : MachineSoundManager(MachineSpec::named("Crazy")) {}
    void onGameSoundChangeRequest(Ref<GameSoundChangeRequest> request) override;

protected:
    void onRoomFullyInitialized() override;
    void onRoomBecameVisible() override;
    void onSpinStarted() override;
    void onReelStopping(int reelNumber) override;
    void onAnticipationStarted() override;
    void onWinSoundPlaybackStarting(Ref<SoundDefinition> sound) override;
    void onBackFromFeature() override;
    void onStopMainGameBackgroundSoundRequest() override;
    void makeWay() override { stopAllSounds(); }
    void silenceReels() override;

private:
    // Calls the hook of the operation, and cancels the timer that would bring the music back. Returns false if a
    // listener has stopped the operation.
    UNLISTED bool begins(const char* operation);
    UNLISTED Ref<SoundDefinition> loop(const char* getter, const char* role);
    PROPERTY bool duringFreeSpins() override;
    PROPERTY Ref<SoundDefinition> ambient() { return loop("ambient", "GameBackground"); }
    PROPERTY Ref<SoundDefinition> freeSpinsAmbient() { return loop("freeSpinsAmbient", "FreeSpinsBackground"); }
    PROPERTY Ref<SoundDefinition> reelSpin() { return loop("reelSpin", "SlotReelsSpin"); }
    PROPERTY Ref<SoundDefinition> sideReelSpin() { return loop("sideReelSpin", "Sound_SideReelSpin"); }

    void playAllSounds();
    void stopAllSounds();
    void stopAmbientSound();
    void stopFreeSpinsAmbientSound();
    void stopReelSpinSound();
    UNLISTED void stopRespinSound();
    void winSoundCompleted();
    void onGuaranteedRespinStarts();
    void onCatSecondChanceStarts();
    void onBothSideReelsSpinStarted();
    void onSideReelsStopped();

    // The sound of a guaranteed respin or of a second chance; null if neither plays.
    Ref<SoundDefinition> guaranteedWinRespin;
    bool _duringRespin = false;
    // True from the announcement of a respin until its reels turn.
    bool _respinBegins = false;
};
