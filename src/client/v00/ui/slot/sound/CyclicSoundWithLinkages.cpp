#include "v00/ui/slot/sound/CyclicSoundWithLinkages.h"

#include "v00/ui/slot/sound/SlotSoundPlayer.h"

void CyclicSoundWithLinkages::playNextSound(bool loop)
{
    // The variants aren't counted in advance, because a package loaded later may add some.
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

void CyclicSoundWithLinkages::stopCurrentSound(double fadeOutSeconds)
{
    _isLooping = false;
    if (_currentRole)
        SlotSoundPlayer::instance()->stopSound(std::exchange(_currentRole, nullptr), fadeOutSeconds);
}
