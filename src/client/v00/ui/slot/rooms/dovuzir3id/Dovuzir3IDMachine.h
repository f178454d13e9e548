#pragma once

#include "v00/data/slot/ReelSymbolDefinition.h"
#include "v00/ui/slot/rooms/mechanic/MechanicReelsManager.h"
#include "v00/ui/slot/rooms/shared/MachineRoomManager.h"

// A slot machine whose special symbols are the scatters "S1". On the last reel, they have the name of a prize:
// "S1_MINI" ...

// Draws the scatter, and on top of it a second clip, whose name is that of the scatter's clip followed by "_" and the
// label.
class ReelSymbolDefinitionDovuzir3ID : public ReelSymbolDefinition {
    CLASS()
public:
    ReelSymbolDefinitionDovuzir3ID(Ref<SymbolId> symbolId, Text fqdn, Text label = nullptr);

protected:
    Ref<RaraClip> createClipImpl() override;

private:
    Text _label;
};

class SlotRoomManagerDovuzir3ID : public MechanicRoomManager {
    CLASS()
public:
    SlotRoomManagerDovuzir3ID() : MechanicRoomManager(MachineSpec::named("Dovuzir3ID")) {}

protected:
    Ref<ReelSymbolDefinition> createSymbolDefinition(Ref<SymbolId> symbolId, Text linkage, bool isPlain) override;
};

class ReelsManagerDovuzir3ID : public MechanicSpecialStopsReelsManager {
    CLASS()
public:
    ReelsManagerDovuzir3ID() : MechanicSpecialStopsReelsManager(MachineSpec::named("Dovuzir3ID")) {}

protected:
    bool isSpecialReel(int reelNumber) override;
    Ref<Cells> specialCells(int reelNumber) override;
    UNLISTED std::optional<int> reelHeardInQuickStop() override;

private:
    bool showsPrize();
};
