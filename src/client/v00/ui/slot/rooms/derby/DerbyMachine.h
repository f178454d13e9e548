#pragma once

#include "v00/ui/slot/freespins/FreeSpinsStartPopup.h"
#include "v00/ui/slot/rooms/shared/MachineFreeSpinsHandler.h"
#include "v00/ui/slot/rooms/shared/MachineRegularSpinHandler.h"
#include "v00/ui/slot/rooms/shared/MachineRoom.h"
#include "v00/ui/slot/rooms/shared/MachineRoomManager.h"

class DerbyFreeSpinsData;

// A slot machine with a race: each of the three racers advances when its symbol appears. The player wins the free spins
// of the first racer to finish. In these it runs alone, as the symbol "RR", and can win more of them.

// Controls the stage's clip "derbyRace". It has the lanes "laneR1" to "laneR3", each with a text "prize" and a "runner"
// that moves from 0 to the place of "finish". The label "#MainGame" shows all lanes, "#R1" to "#R3" only the winner's.
class DerbyRace : public Object {
    CLASS()
public:
    DerbyRace();

    // Moves the racers to where they are in the race of the main game. If there are free spins, moves their racer to
    // the finish, because the room's state already counts for the next race.
    void updateMainGameRace(Ref<DerbyFreeSpinsData> freeSpinsData);
    void transformToFreeSpins(Ref<DerbyFreeSpinsData> freeSpinsData);
    void updateFreeSpinsRace(Ref<DerbyFreeSpinsData> freeSpinsData, Ref<SpinResult> spinResult);
    void resetOnRetrigger(Ref<SpinResult> spinResult);
    void prepareForMainGame();

private:
    // Moves a racer along its lane: `part` is 0 at the start and 1 at the finish. Ignores a symbol without a lane.
    void run(Text symbol, double part, double seconds);
    void showPrize(Text symbol, int spins, int multiplier);
    void showField(double seconds);

    Ref<RaraClip> _clip;
    // The free spins that are being played; null in the main game.
    Ref<DerbyFreeSpinsData> _freeSpins;
};

class DerbyRoom : public MachineRoom {
    CLASS()
public:
    PROPERTY static Ref<DerbyRoom> instance() { return as<DerbyRoom>(MachineRoom::instance); }
    void init() override;

    Ref<DerbyRace> derbyRace;
};

class DerbyMatrixSymbolUtils : public Object {
    CLASS()
public:
    static void installHighSymbols();
    static void putMatrixSymbolDefinitions(Ref<SymbolBitmapRepository> repository);
};

// Announces the free spins that the player has won: shows which racer has won the race, and its prize.
class FreeSpinsStartPopupDerby : public FreeSpinsStartPopup {
    CLASS()
public:
    explicit FreeSpinsStartPopupDerby(Ref<DerbyFreeSpinsData> freeSpinsData);
};

class SlotRoomManagerDerby : public VideoRoomManager {
    CLASS()
public:
    SlotRoomManagerDerby() : VideoRoomManager(MachineSpec::named("Derby")) {}

protected:
    void initSymbols() override;
    void putOwnDefinitions(Ref<SymbolBitmapRepository> repository) override;
};

class RegularSpinHandlerDerby : public VideoSpinHandler {
    CLASS()
public:
    RegularSpinHandlerDerby() : VideoSpinHandler(MachineSpec::named("Derby")) {}
    void restoreState() override;

protected:
    void addGameFeaturesTasks(Ref<TaskSequence> tasks, Ref<List<Ref<GameMetaFeature>>> metaFeatures = nullptr) override;
};

class FreeSpinsHandlerDerby : public VideoFreeSpinsHandler {
    CLASS()
public:
    FreeSpinsHandlerDerby() : VideoFreeSpinsHandler(MachineSpec::named("Derby")) {}

protected:
    void prepareGameForFreeSpins(bool onIntroduction = true) override;
    Ref<TaskSequence> createTriggerAnimation() override;
    void showStartFreeSpinsPopup(Ref<Signal<>> completeSignal) override;
    Ref<FreeSpinsStartPopup> getFreeSpinsStartPopup() override;
    void addOwnFeatureTasks(Ref<TaskSequence> tasks) override;
    void prepareGameForMainGame() override;
};
