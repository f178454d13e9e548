/*
 * Returns the names of six sources with a small first letter, such as "levelUp" for LevelUp.
 */
#include "common/sound/GameSoundMixerSource.h"

Text GameSoundMixerSource::name() const
{
    const Text& name = Enum::name();
    for (const char* small : {"LevelUp", "Challenge", "DoubleUp", "Matches", "BonusGame", "JackpotWinPopup"})
        if (name == small)
            return name.substring(0, 1).toLower() + name.substring(1);
    return name;
}
