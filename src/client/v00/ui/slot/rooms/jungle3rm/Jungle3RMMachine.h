#pragma once

#include "v00/data/slot/ReelSymbolDefinition.h"
#include "v00/ui/slot/rooms/mechanic/MechanicReelsManager.h"
#include "v00/ui/slot/rooms/shared/MachineFamily.h"

// Three jackpot symbols on the middle line win the free spins, in which they come with levels and count anywhere.

// The clip of a jackpot with a level gets the machine's "JackpotLevel" on top, at the label "#MINI" or the like.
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
