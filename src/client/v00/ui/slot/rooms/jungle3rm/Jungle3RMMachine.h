#pragma once

#include "v00/data/slot/ReelSymbolDefinition.h"
#include "v00/ui/slot/rooms/mechanic/MechanicReelsManager.h"
#include "v00/ui/slot/rooms/shared/MachineRoomManager.h"

// A slot machine on which three jackpot symbols on the middle line win the free spins. In these, jackpot symbols have
// levels, and count on all lines.

// Adds the machine's clip "JackpotLevel" to a jackpot symbol with a level. The clip has a label for each level: "#MINI"
// ...
class ReelSymbolDefinitionJungle3RM : public ReelSymbolDefinitionVisuallyPlain {
    CLASS()
public:
    ReelSymbolDefinitionJungle3RM(Ref<SymbolId> symbolId, Text fqdn, Text level = nullptr)
        : ReelSymbolDefinitionVisuallyPlain(symbolId, fqdn), _level(std::move(level))
    {
    }
    Ref<RaraClip> createClip(Text frameLabel, bool stopped) override;

private:
    Text _level;
};

class SlotRoomManagerJungle3RM : public MechanicRoomManager {
    CLASS()
public:
    SlotRoomManagerJungle3RM() : MechanicRoomManager(MachineSpec::named("Jungle3RM")) {}

protected:
    Ref<ReelSymbolDefinition> createSymbolDefinition(Ref<SymbolId> symbolId, Text linkage, bool isPlain) override;
};

class ReelsManagerJungle3RM : public MechanicSpecialStopsReelsManager {
    CLASS()
public:
    ReelsManagerJungle3RM() : MechanicSpecialStopsReelsManager(MachineSpec::named("Jungle3RM")) {}

protected:
    bool isSpecialReel(int reelNumber) override;
    UNLISTED std::optional<int> reelHeardInQuickStop() override;
};
