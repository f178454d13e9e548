#pragma once

#include "v00/ui/slot/reels/painters/paintHandlers/AbstractPayoutShoggleAnimationFactoryTask.h"
#include "v00/ui/slot/win/MechanicWinTask.h"
#include "v00/ui/slot/win/SymbolsShowcaseTask.h"

class SymbolBitmapRepository;
class SymbolType;
struct MachineSpec;

// Tasks that several machines have in the same form, each under a class name of its own. They use the reels of the open
// room.

class VideoShowcaseTask : public SymbolsShowcaseTask {
    CLASS()
public:
    UNLISTED explicit VideoShowcaseTask(const MachineSpec& machine);
};

class VideoPayoutFactory : public PayoutLineAnimationFactory {
    CLASS()
public:
    UNLISTED explicit VideoPayoutFactory(const MachineSpec&) {}
};

class DrumShowcaseTask : public GenericSymbolsShowcaseTask_Mechanic {
    CLASS()
public:
    UNLISTED explicit DrumShowcaseTask(const MachineSpec&) {}
};

class DrumPayoutFactory : public PayoutShoggleAnimationTaskFactory_GenericMechanical {
    CLASS()
public:
    UNLISTED explicit DrumPayoutFactory(const MachineSpec& machine);
};

// Animates the symbols that have won the free spins, above the darkened reels.
class FreeSpinsTriggerTask : public TaskSequence {
    CLASS()
public:
    UNLISTED explicit FreeSpinsTriggerTask(const MachineSpec& machine);

private:
    static void show();
};

// Symbols that cover several cells. Each cell has a symbol and a clip of its own, with the reel and the line in the
// name: "H1.B" consists of "H1.B.0.0", "H1.B.0.1" ...
class MatrixSymbols : public Object {
    CLASS()
public:
    static void install(Text rootName, int reels, int lines, Ref<SymbolType> type);
    // Defines how the cells of a symbol are drawn. The symbol can also have a single cell.
    static void putDefinitions(Ref<SymbolBitmapRepository> repository, Text linkagePrefix, Text name);
};
