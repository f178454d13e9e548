#pragma once

#include "runtime/Class.h"

// The volume of the whole program, which the player switches off and on. It is saved for the next start.
class GameGlobalVolume : public Object {
    CLASS()
public:
    // The volume from 0 to 1, or NaN before it is first set. Later changes are faded.
    PROPERTY static double globalSoundVolume() { return _globalSoundVolume; }
    PROPERTY static void setGlobalSoundVolume(double volume);
    // Mutes the application while it is in the background. The volume can still change, and applies again afterwards.
    static void setSilenced(bool silenced);

    static inline bool isInitialized = false;

private:
    static void apply(double volume);

    static inline bool _isSilenced = false;
    // The volume of the program at this moment, which differs from the chosen one during a fade. It isn't heard while
    // the application is muted.
    static inline double _currentVolume = 1;
    static inline double _globalSoundVolume = NaN;
    // The object that is animated during a fade. Its field "volume" moves from the old volume to the new one.
    static inline Ref<Record> tweenHelper;
};
