#pragma once

#include "v00/ui/slot/rooms/shared/MachinePart.h"
#include "v00/ui/slot/rooms/shared/MachineSoundManager.h"

class SoundDefinition;
class GameSoundChangeRequest;

// Its loops run all the time, and are only muted and faded in. Whatever happens drops a return of the music that waits.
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
    // Its hook, and the drop. Answers whether it shall go on.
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

    // Or that of the second chance; null when neither plays.
    Ref<SoundDefinition> guaranteedWinRespin;
    bool _duringRespin = false;
    // Until the reels turn for it.
    bool _respinBegins = false;
};
