#pragma once

#include "v00/data/slot/ReelSymbolDefinition.h"
#include "v00/ui/slot/rooms/mechanic/MechanicReelsManager.h"
#include "v00/ui/slot/rooms/shared/MachineRoom.h"
#include "v00/ui/slot/rooms/shared/MachineRoomManager.h"

// A slot machine on which symbols can burn: "H1_F" is "H1" in flames. If all symbols on the three reels burn, the
// player wins the free spins.

class FireRoom : public MachineRoom {
    CLASS()
public:
    static constexpr const char* FIRE_SYMBOL_NAME = "FIRE";
    PROPERTY static Ref<FireRoom> instance() { return as<FireRoom>(MachineRoom::instance); }
};

// Adds the machine's clip "Flames" to a symbol that burns.
class ReelSymbolDefinitionFire : public ReelSymbolDefinitionVisuallyPlain {
    CLASS()
public:
    ReelSymbolDefinitionFire(Ref<SymbolId> symbolId, Text fqdn, bool isOnFire = false)
        : ReelSymbolDefinitionVisuallyPlain(symbolId, fqdn), _isOnFire(isOnFire)
    {
    }

protected:
    Ref<RaraClip> createClipImpl() override;

private:
    bool _isOnFire;
};

class SlotRoomManagerFire : public MechanicRoomManager {
    CLASS()
public:
    SlotRoomManagerFire() : MechanicRoomManager(MachineSpec::named("Fire")) {}

protected:
    Ref<ReelSymbolDefinition> createSymbolDefinition(Ref<SymbolId> symbolId, Text linkage, bool isPlain) override;

private:
    // Adds a symbol and its burning version.
    void addSymbolToRepository(Ref<SymbolBitmapRepository> repository, Ref<SymbolId> symbolId, Text linkageName);
};

class ReelsManagerFire : public MechanicSpecialStopsReelsManager {
    CLASS()
public:
    ReelsManagerFire() : MechanicSpecialStopsReelsManager(MachineSpec::named("Fire")) {}

protected:
    bool isSpecialReel(int reelNumber) override;
};
