#pragma once

#include "v00/ui/slot/reels/painters/paintHandlers/AbstractPayoutShoggleAnimationFactoryTask.h"
#include "v00/ui/slot/win/MechanicWinTask.h"
#include "v00/ui/slot/win/SymbolsShowcaseTask.h"

class SymbolBitmapRepository;
class SymbolType;
struct MachineSpec;

// What machines show alike, each under class names of its own. All play on the reels of the open room.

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

// The symbols that have won the free spins play above the dimmed reels.
class FreeSpinsTriggerTask : public TaskSequence {
    CLASS()
public:
    UNLISTED explicit FreeSpinsTriggerTask(const MachineSpec& machine);

private:
    static void show();
};

// A symbol "H1.B" of several cells is "H1.B.0.0", "H1.B.0.1" ..., by reel and line. Each cell has a clip of that name,
// with its piece of the picture.
class MatrixSymbols : public Object {
    CLASS()
public:
    static void install(Text rootName, int reels, int lines, Ref<SymbolType> type);
    // Also of a symbol that has one cell.
    static void putDefinitions(Ref<SymbolBitmapRepository> repository, Text linkagePrefix, Text name);
};
