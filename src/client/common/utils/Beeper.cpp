/*
 * Loads the sound at the first beep and keeps it for later ones.
 */
#include "common/utils/Beeper.h"

#include "platform/files/File.h"
#include "platform/sound/Sound.h"

void Beeper::beep()
{
    if (!_sound)
        _sound = SoundOutput::the().load(File::application()->resolve(soundClass)->read());
    _sound->play();
}
