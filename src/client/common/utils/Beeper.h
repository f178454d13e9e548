#pragma once

#include "runtime/Runtime.h"

class Sound;

// Plays a beep.
class Beeper : public Object {
    CLASS()
public:
    // The sound file of the beep, as a path in the application's folder.
    static constexpr const char* soundClass = "assets/beep.mp3";

    // Plays the beep once. Beeps in quick succession overlap.
    static void beep();

private:
    static inline Ref<Sound> _sound;
};
