#pragma once

#include "common/tasks/TaskSequence.h"

class ISlotReelsManager;
class SlotMachinePm;

// Displays the whole win on a video machine: all winning symbols of the current spin play their "#Win" animation at
// once, above the darkened reels.
class SymbolsShowcaseTask : public TaskSequence {
    CLASS()
public:
    SymbolsShowcaseTask(Ref<ISlotReelsManager> slotReelsManager, Ref<SlotMachinePm> slotPm);
};
