#pragma once

#include "runtime/Runtime.h"

class RaraClip;
class SmartButton;

// Counts the spins in a slot room and shows the number at the edge of the screen. A touch resets the counter. A long
// touch, or leaving the room, removes it.
class SlotSpinCounterPanel : public Object {
    CLASS()
public:
    static bool isActive() { return bool(_instance); }
    PROPERTY static Ref<SlotSpinCounterPanel> instance();
    void init();

private:
    void place();
    void setCount(int count);
    void remove();

    static inline Ref<SlotSpinCounterPanel> _instance;
    Ref<RaraClip> _clip;
    Ref<SmartButton> _button;
    int _count = 0;
};
