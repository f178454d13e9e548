#include "v00/ui/slot/sound/SlotSoundPlayer.h"

Ref<SlotSoundPlayer> SlotSoundPlayer::instance()
{
    if (!_instance)
        _instance = make<SlotSoundPlayer>();
    return _instance;
}

void SlotSoundPlayer::destroy()
{
    // Reset first, so that the next room gets a new instance even if the rest fails.
    if (_instance == this)
        _instance = nullptr;
    SoundPlayer::destroy();
}
