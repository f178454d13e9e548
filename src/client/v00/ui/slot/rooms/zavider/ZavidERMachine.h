#pragma once

#include "v00/ui/slot/rooms/mechanic/ChiliMachines.h"
#include "v00/ui/slot/rooms/mechanic/JackpotSymbolsTask.h"
#include "v00/ui/slot/rooms/mechanic/MechanicReelsManager.h"
#include "v00/ui/slot/rooms/shared/MachineRoomManager.h"
#include "v00/ui/slot/sound/MechanicSoundManager.h"

// A slot machine with a jackpot on the centre line, thunder during big wins, and music.

class ZavidERRoom : public ChiliRoom {
    CLASS()
public:
    void init() override;

    // The clip of the thunder, which is only visible during a big win. Null if the art has no such clip.
    Ref<RaraClip> thunderLayer;
};

class SlotRoomManagerZavidER : public MechanicRoomManager {
    CLASS()
public:
    SlotRoomManagerZavidER() : MechanicRoomManager(MachineSpec::named("ZavidER")) {}

    // Returns whether the player can stop the reels early. This isn't possible if the spin has won a jackpot.
    bool isSupportingQuickStop() override;
};

class ReelsManagerZavidER : public MechanicSpecialStopsReelsManager {
    CLASS()
public:
    ReelsManagerZavidER() : MechanicSpecialStopsReelsManager(MachineSpec::named("ZavidER")) {}

protected:
    bool isSpecialReel(int reelNumber) override { return isJackpotSymbolOnReel(reelNumber); }

private:
    bool isJackpotSymbolOnReel(int reelNumber);
};

class ZavidErJackpotSymbolsOnReelsTask : public JackpotSymbolsTask {
    CLASS()
public:
    ZavidErJackpotSymbolsOnReelsTask();

protected:
    Ref<List<Ref<SymbolLocation>>> findCells(Ref<SpinResult> result) override;
};

class RegularSpinHandlerZavidER : public ChiliSpinHandler {
    CLASS()
public:
    RegularSpinHandlerZavidER() : ChiliSpinHandler(MachineSpec::named("ZavidER")) {}

    // Also ends the thunder, because a double-up cuts a big win short.
    void stopSpinResultSequence() override;
    void contextDestroy() override;

protected:
    Ref<ITask> createFeatureTask() override { return make<ZavidErJackpotSymbolsOnReelsTask>(); }
    UNLISTED void appendWinStep(const Ref<TaskSequence>& tasks, MachineSpec::Step step) override;
    void performOnSpinStarted() override;

private:
    void playThunderLayerOnBigWin();
    void stopThunderLayerOnBigWin();

    bool _bigWinThunder = false;
    // The tasks that end the thunder after a big win, while the game goes on.
    Ref<TaskSequence> _thunderEnding;
};

// Plays the sounds of a classic machine, and also music. The music stops for the sound of a win, and while a reel spins
// longer to raise the suspense (anticipation).
class SoundManagerZavidER : public MechanicSoundManager {
    CLASS()
public:
    SoundManagerZavidER() : MechanicSoundManager(MachineSpec::named("ZavidER")) {}

protected:
    void onRoomBecameVisible() override { playBackgroundSound(); }
    void onSpinStarted() override;
    void onAnticipationStarted() override;
    void onWinSoundPlaybackStarting(Ref<SoundDefinition> sound) override;
    void onBackFromFeature() override { playBackgroundSound(); }
    void resumeMusic() override;

private:
    void onWinSoundEnding();
    void playBackgroundSound();
    void stopBackground();
};
