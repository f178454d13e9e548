#pragma once

#include "v00/ui/slot/rooms/mechanic/ChiliMachines.h"
#include "v00/ui/slot/rooms/mechanic/MechanicReelsManager.h"
#include "v00/ui/slot/rooms/shared/MachineRoomManager.h"

// A slot machine on which chilis are counted from the left, wherever they stand. Enough of them win the room's fire
// jackpot.

class ZuzodOvodiRoom : public ChiliRoom {
    CLASS()
public:
    PROPERTY static Ref<List<Text>> FIRE_JACKPOT_REWARD_NAMES();
};

class SlotRoomManagerZuzodOvodi : public MechanicRoomManager {
    CLASS()
public:
    SlotRoomManagerZuzodOvodi() : MechanicRoomManager(MachineSpec::named("ZuzodOvodi")) {}

protected:
    void initFireJackpotRelated() override;
};

class ReelsManagerZuzodOvodi : public MechanicSpecialStopsReelsManager {
    CLASS()
public:
    ReelsManagerZuzodOvodi() : MechanicSpecialStopsReelsManager(MachineSpec::named("ZuzodOvodi")) {}

protected:
    bool isSpecialReel(int reelNumber) override;

private:
    // Return the locations of the chilis on the first reel, or on the first two reels, or null if there are too few to
    // win.
    Ref<List<Ref<SymbolLocation>>> getChiliOnFirstReelLocations();
    Ref<List<Ref<SymbolLocation>>> getChiliOnSecondReelLocations();
    Ref<List<Ref<SymbolLocation>>> getChiliOnLastReelLocations();
    Ref<List<Ref<SymbolLocation>>> isChiliOnReel(int reelNumber, int symbolCount);
};

class RegularSpinHandlerZuzodOvodi : public ChiliSpinHandler {
    CLASS()
public:
    RegularSpinHandlerZuzodOvodi() : ChiliSpinHandler(MachineSpec::named("ZuzodOvodi")) {}

protected:
    void playJackpotSymbols() override;
};
