#pragma once

#include "runtime/Runtime.h"

// What may shake the device. The name is also the key of its pattern.
class VibrationEvent : public Enum {
    CLASS()
public:
    static Constant<VibrationEvent> SpecialSymbolStop, Anticipation, FreeSpinsSymbolAnimation, BigWinMessageAreaRising,
        BigWinMessageAreaEnlarging, FireJackpotIndicationWin, AllReelsStoppedOnQuickStop;
};

// Shakes the device by the patterns that the room's art has for its events. Without any it does nothing, and it never
// fails.
class SlotVibrationHelper : public Object {
    CLASS()
public:
    // That of the last slot room, also after it was left.
    static inline Ref<SlotVibrationHelper> instance;

    void init();
    void vibrate(Ref<VibrationEvent> event);
    void stopVibration();
    void destroy();

private:
    void play(const Text& eventName);

    Ref<MapBase> _configuration;
    bool _enabled = false;
};
