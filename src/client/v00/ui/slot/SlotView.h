#pragma once

#include "runtime/Enum.h"

// What a slot room shows.
class SlotView : public Enum {
    CLASS()
public:
    static Constant<SlotView> Main, FreeSpins, BonusGame;

    // Null outside a slot room. A change is told by the room's slotViewChanged.
    PROPERTY static Ref<SlotView> currentView() { return _currentView; }
    PROPERTY static void setCurrentView(Ref<SlotView> view);
    static void clearWithoutSignals() { _currentView = nullptr; }

private:
    static inline Ref<SlotView> _currentView;
};
