#pragma once

#include "v00/ui/slot/rooms/shared/MachineRoomManager.h"

// A slot machine whose best symbol can also be as tall as a reel.

class GladiatorMatrixSymbolUtils : public Object {
    CLASS()
public:
    static void installHighSymbols();
    static void putMatrixSymbolDefinitions(Ref<SymbolBitmapRepository> repository);
};

class SlotRoomManagerGladiator : public VideoRoomManager {
    CLASS()
public:
    SlotRoomManagerGladiator() : VideoRoomManager(MachineSpec::named("Gladiator")) {}

protected:
    void initSymbols() override;
    void putOwnDefinitions(Ref<SymbolBitmapRepository> repository) override
    {
        GladiatorMatrixSymbolUtils::putMatrixSymbolDefinitions(repository);
    }
};
