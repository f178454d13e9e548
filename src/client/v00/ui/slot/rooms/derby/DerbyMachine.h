#pragma once

#include "v00/ui/slot/freespins/FreeSpinsStartPopup.h"
#include "v00/ui/slot/rooms/shared/MachineFamily.h"

class DerbyFreeSpinsData;

// Three racers run a step for each of their symbols. The winner's free spins are played, in which it runs on alone,
// as the symbol "RR", towards more of them.

// The stage's "derbyRace": lanes "laneR1" to "laneR3", each with a "runner" that moves from 0 to its "finish", and a
// text "prize". The labels "#MainGame" and "#R1" to "#R3" show all lanes, or the winner's alone.
class DerbyRace : public Object {
    CLASS()
public:
    DerbyRace();

    // With free spins their racer has won, whatever the room's state counts for the next race.
    void updateMainGameRace(Ref<DerbyFreeSpinsData> freeSpinsData);
    void transformToFreeSpins(Ref<DerbyFreeSpinsData> freeSpinsData);
    void updateFreeSpinsRace(Ref<DerbyFreeSpinsData> freeSpinsData, Ref<SpinResult> spinResult);
    void resetOnRetrigger(Ref<SpinResult> spinResult);
    void prepareForMainGame();

private:
    // The part of the way, from 0 to 1. A symbol without a lane is passed over.
    void run(Text symbol, double part, double seconds);
    void showPrize(Text symbol, int spins, int multiplier);
    void showField(double seconds);

    Ref<RaraClip> _clip;
    // Null in the main game.
    Ref<DerbyFreeSpinsData> _freeSpins;
};

class DerbyRoom : public MachineRoom {
    CLASS()
public:
    PROPERTY static Ref<DerbyRoom> instance() { return as<DerbyRoom>(MachineRoom::instance); }
    void init() override;
    void destroy() override;

    Ref<DerbyRace> derbyRace;
};

class DerbyMatrixSymbolUtils : public Object {
    CLASS()
public:
    static void installHighSymbols();
    static void putMatrixSymbolDefinitions(Ref<SymbolBitmapRepository> repository);
};

// Tells who has won, and what.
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
