/*
 * Adds a tall form of H1 to the room's symbols, one reel wide and three lines high, and gives the
 * bitmap repository the definitions of both forms.
 */
#include "v00/ui/slot/rooms/gladiator/GladiatorMachine.h"

#include "data/slot/SymbolType.h"
#include "v00/ui/slot/rooms/shared/MachinePresentations.h"

void GladiatorMatrixSymbolUtils::installHighSymbols() { MatrixSymbols::install("H1.T", 1, 3, SymbolType::High); }

void SlotRoomManagerGladiator::initSymbols()
{
    // A hook that answers replaces the tall symbol's installation too.
    if (notifyAspect(machine.hook("initSymbols")))
        return;
    VideoRoomManager::initSymbols();
    GladiatorMatrixSymbolUtils::installHighSymbols();
}

void GladiatorMatrixSymbolUtils::putMatrixSymbolDefinitions(Ref<SymbolBitmapRepository> repository)
{
    for (auto* name : {"H1", "H1.T"})
        MatrixSymbols::putDefinitions(repository, "com.orvanta.gladiator.", name);
}
