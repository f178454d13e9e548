#pragma once

#include "runtime/Class.h"

// The volume of the whole program, which the player switches off and on. It is kept for the next start.
class GameGlobalVolume : public Object {
    CLASS()
public:
    // From 0 to 1; NaN until it is first set. After that first time it fades.
    PROPERTY static double globalSoundVolume() { return _globalSoundVolume; }
    PROPERTY static void setGlobalSoundVolume(double volume);
    // While the program is in the background, whatever the volume is or becomes.
    static void setSilenced(bool silenced);

    static inline bool isInitialized = false;

private:
    static void apply(double volume);

    static inline bool _isSilenced = false;
    // What is heard unless it is silenced.
    static inline double _presentVolume = 1;
    static inline double _globalSoundVolume = NaN;
    // Its "volume" is on the way to the new one.
    static inline Ref<Record> tweenHelper;
};
