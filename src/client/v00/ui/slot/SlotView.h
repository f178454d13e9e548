#pragma once

#include "runtime/Enum.h"

// The view that a slot room currently shows.
class SlotView : public Enum {
    CLASS()
public:
    static Constant<SlotView> Main, FreeSpins, BonusGame;

    // The view that the open slot room shows, or null while no slot room is open. The room's signal slotViewChanged
    // reports changes.
    PROPERTY static Ref<SlotView> currentView() { return _currentView; }
    PROPERTY static void setCurrentView(Ref<SlotView> view);
    static void clearWithoutSignals() { _currentView = nullptr; }

private:
    static inline Ref<SlotView> _currentView;
};
