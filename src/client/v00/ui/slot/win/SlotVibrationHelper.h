#pragma once

#include "runtime/Runtime.h"

// The events for which the device can vibrate. The name of an event is also the key of its pattern.
class VibrationEvent : public Enum {
    CLASS()
public:
    static Constant<VibrationEvent> SpecialSymbolStop, Anticipation, FreeSpinsSymbolAnimation, BigWinMessageAreaRising,
        BigWinMessageAreaEnlarging, FireJackpotIndicationWin, AllReelsStoppedOnQuickStop;
};

// Makes the device vibrate with the patterns that the room's art defines for each event. Does nothing if there are
// none. Errors are only logged.
class SlotVibrationHelper : public Object {
    CLASS()
public:
    // The instance of the slot room that was opened last, even after the player has left it.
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
