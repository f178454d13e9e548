#pragma once

#include "runtime/Enum.h"

// The view that a slot room currently shows.
class SlotView : public Enum {
    CLASS()
public:
    static Constant<SlotView> Main, FreeSpins, BonusGame;

    // Null while no slot room is open. Changes are reported by the room's signal slotViewChanged.
    PROPERTY static Ref<SlotView> currentView() { return _currentView; }
    PROPERTY static void setCurrentView(Ref<SlotView> view);
    static void clearWithoutSignals() { _currentView = nullptr; }

private:
    static inline Ref<SlotView> _currentView;
};
