#pragma once

#include "v00/ui/slot/rooms/shared/MachineFamily.h"

// Its best symbol also comes as tall as a reel.

class GladiatorRoom : public MachineRoom {
    CLASS()
public:
    PROPERTY static Ref<GladiatorRoom> instance() { return theOnly<GladiatorRoom>(); }
};

class GladiatorMatrixSymbolUtils : public Object {
    CLASS()
public:
    static void installHighSymbols();
    static void putMatrixSymbolDefinitions(Ref<SymbolBitmapRepository> repository);
};

class SlotRoomManagerGladiator : public MachineRoomManager {
    CLASS()
public:
    SlotRoomManagerGladiator() : MachineRoomManager(FreeSpinsMachine::named("Gladiator")) {}

protected:
    void registerOwnSymbols() override { GladiatorMatrixSymbolUtils::installHighSymbols(); }
    void putOwnDefinitions(Ref<SymbolBitmapRepository> repository) override
    {
        GladiatorMatrixSymbolUtils::putMatrixSymbolDefinitions(repository);
    }
};
