#include "v00/ui/slot/sound/SlotSoundPlayer.h"

Ref<SlotSoundPlayer> SlotSoundPlayer::instance()
{
    if (!_instance)
        _instance = make<SlotSoundPlayer>();
    return _instance;
}

void SlotSoundPlayer::destroy()
{
    // First, so that the next room gets a fresh one whatever happens.
    if (_instance == this)
        _instance = nullptr;
    SoundPlayer::destroy();
}
