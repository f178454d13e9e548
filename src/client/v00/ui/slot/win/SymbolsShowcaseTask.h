#pragma once

#include "common/tasks/TaskSequence.h"

class ISlotReelsManager;
class SlotMachinePm;

// How a video machine shows a win as a whole: all symbols that pay in the current spin play their "#Win" at once, above
// the dimmed reels.
class SymbolsShowcaseTask : public TaskSequence {
    CLASS()
public:
    SymbolsShowcaseTask(Ref<ISlotReelsManager> slotReelsManager, Ref<SlotMachinePm> slotPm);
};
