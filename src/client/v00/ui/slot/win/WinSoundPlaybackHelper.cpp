/*
 * Notes the start and length of each announced win sound and compares them with the timer, without
 * asking the audio itself.
 */
#include "v00/ui/slot/win/WinSoundPlaybackHelper.h"

#include "com/kelvark/CoreUtils.h"
#include "common/sound/SoundDefinition.h"
#include "v00/ui/slot/SlotRoomSignals.h"

void WinSoundPlaybackHelper::init()
{
    instance = this;
    slotRoomSignals->winSoundPlaybackStarting()->add(this, &WinSoundPlaybackHelper::onWinSoundPlaybackStarting);
}

void WinSoundPlaybackHelper::onWinSoundPlaybackStarting(Ref<SoundDefinition> sound)
{
    auto audio = sound->sound();
    _lastStartTime = audio ? CoreUtils::getTimer2() : -1;
    _lastLength = audio ? toInt32(audio->length()) : -1;
}

bool WinSoundPlaybackHelper::hasWinSoundFinished() const
{
    // With a start at 1000 and a length of 500, the sound has finished from 1501 on.
    return _lastLength == -1 || CoreUtils::getTimer2() - _lastStartTime > _lastLength;
}
