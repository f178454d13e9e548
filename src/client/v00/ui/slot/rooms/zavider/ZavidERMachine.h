#pragma once

#include "v00/ui/slot/rooms/mechanic/ChiliMachines.h"
#include "v00/ui/slot/rooms/mechanic/JackpotSymbolsTask.h"
#include "v00/ui/slot/rooms/mechanic/MechanicReelsManager.h"
#include "v00/ui/slot/rooms/shared/MachineRoomManager.h"
#include "v00/ui/slot/sound/MechanicSoundManager.h"

// A jackpot on the centre line, thunder over big wins, and the only classic machine with music.

class ZavidERRoom : public ChiliRoom {
    CLASS()
public:
    void init() override;
    void destroy() override;

    // Hidden but in a big win. Null when the art has none.
    Ref<RaraClip> thunderLayer;
};

class SlotRoomManagerZavidER : public MechanicRoomManager {
    CLASS()
public:
    SlotRoomManagerZavidER() : MechanicRoomManager(MachineSpec::named("ZavidER")) {}

    // A jackpot can't be hurried.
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

    void contextDestroy() override;

protected:
    Ref<ITask> createFeatureTask() override { return make<ZavidErJackpotSymbolsOnReelsTask>(); }
    UNLISTED void appendWinStep(const Ref<TaskSequence>& tasks, MachineSpec::Step step) override;
    void performOnSpinStarted() override;

private:
    void playThunderLayerOnBigWin();
    void stopThunderLayerOnBigWin();

    bool _bigWinThunder = false;
    // Nobody waits for it.
    Ref<TaskSequence> _thunderEnding;
};

// The music makes way for anticipation and for the sound of a win.
class SoundManagerZavidER : public MechanicSoundManager {
    CLASS()
public:
    SoundManagerZavidER() : MechanicSoundManager(MachineSpec::named("ZavidER")) {}

protected:
    void onRoomBecameVisible() override { playBackgroundSound(); }
    void onSpinStarted() override;
    void onAnticipationStarted() override;
    void onWinSoundPlaybackStarting(Ref<SoundDefinition> sound) override;

private:
    void onWinSoundEnding();
    void playBackgroundSound();
    void stopBackground();
};
