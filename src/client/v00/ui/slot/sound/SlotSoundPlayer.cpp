#include "v00/ui/slot/sound/SlotSoundPlayer.h"

#include "v00/ui/slot/sound/CyclicSoundWithLinkages.h"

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

void CyclicSoundWithLinkages::playNextSound(bool loop)
{
    // Not counted ahead: variants may come with a later package.
    auto player = SlotSoundPlayer::instance();
    if (!player->containsSound(_role + _next))
        _next = 0;
    // Nobody could stop a loop once it is no longer the current sound.
    if (_isLooping)
        stopCurrentSound();
    _currentRole = _role + _next++;
    _isLooping = loop;
    if (loop)
        player->playSoundInfinitely(_currentRole);
    else
        player->playSound(_currentRole);
}

void CyclicSoundWithLinkages::stopCurrentSound(double fadeOutDuration)
{
    _isLooping = false;
    if (_currentRole)
        SlotSoundPlayer::instance()->stopSound(std::exchange(_currentRole, nullptr), fadeOutDuration);
}
