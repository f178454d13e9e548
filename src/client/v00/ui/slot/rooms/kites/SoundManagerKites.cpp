#include "v00/ui/slot/rooms/kites/SoundManagerKites.h"

#include "common/sound/GameSoundMixer.h"
#include "common/sound/SoundDefinition.h"
#include "common/utils/TimeoutHelper.h"
#include "v00/ui/slot/reels/ReelStoppingActions.h"
#include "v00/ui/slot/sound/CyclicSoundWithLinkages.h"
#include "v00/ui/slot/sound/SlotSoundPlayer.h"

void SoundManagerKites::onRoomFullyInitialized()
{
    if (!notifyAspect(hook("onRoomFullyInitialized"), this))
        spinSound = make<CyclicSoundWithLinkages>("SlotReelsSpin");
}

void SoundManagerKites::onRoomBecameVisible()
{
    if (!notifyAspect(hook("onRoomBecameVisible"), this) && duringMainGame())
        playBackgroundSound();
}

void SoundManagerKites::onSpinStarted()
{
    if (!notifyAspect(hook("onSpinStarted"), this) && duringMainGame())
        spinSound->playNextSound();
}

void SoundManagerKites::onReelStopping(int reelNumber)
{
    if (!notifyAspect(hook("onReelStopping"), this, reelNumber) && reelNumber == 4)
        stopSpinSound();
}

void SoundManagerKites::onAllSlotReelsStopped()
{
    if (!notifyAspect(hook("onAllSlotReelsStopped"), this) && duringMainGame())
        spinSound->stopCurrentSound();
}

void SoundManagerKites::onWinDisplayStarting()
{
    if (!notifyAspect(hook("onWinDisplayStarting"), this))
        stopBackgroundSounds();
}

void SoundManagerKites::onWinSoundPlaybackStarting(Ref<SoundDefinition> sound)
{
    if (notifyAspect(hook("onWinSoundPlaybackStarting"), this, sound))
        return;
    stopBackgroundSounds();
    std::erase_if(_restartTimeouts, [](unsigned id) { return !TimeoutHelper::TimeoutHelpers()->containsKey(id); });
    _restartTimeouts.push_back(
        TimeoutHelper::invokeLaterInRoom2({this, &SoundManagerKites::playBackgroundSound}, 0.9 * lengthOf(sound)));
}

void SoundManagerKites::onSpinResultCheckEnded()
{
    if (!notifyAspect(hook("onSpinResultCheckEnded"), this) && duringMainGame())
        fadeBackgroundIn();
}

void SoundManagerKites::onBackFromFeature()
{
    if (notifyAspect(hook("onBackFromFeature"), this) || !duringMainGame())
        return;
    SlotSoundPlayer::instance()->stopSound("FreeSpinsEndPopup", 0.3);
    fadeBackgroundIn();
}

void SoundManagerKites::onGameSoundChangeRequest(Ref<GameSoundChangeRequest> request)
{
    if (notifyAspect(hook("onGameSoundChangeRequest"), this, request))
        return;
    if (isPause(request)) {
        for (unsigned id : std::exchange(_restartTimeouts, {}))
            TimeoutHelper::clearTimeoutById(id);
        stopBackgroundSounds();
        SlotSoundPlayer::instance()->stopAllSounds();
    } else if (duringFreeSpins()) {
        SlotSoundPlayer::instance()->playSoundInfinitely("FreeSpinsBackground");
    } else {
        playBackgroundSound();
    }
}

void SoundManagerKites::playBackgroundSound()
{
    if (!notifyAspect(hook("playBackgroundSound"), this) && duringMainGame() && backgroundSound())
        backgroundSound()->playInfinitely();
}

void SoundManagerKites::fadeBackgroundIn()
{
    if (auto music = backgroundSound())
        music->tweenOrPlay(1, true);
}

void SoundManagerKites::winSoundCompleted()
{
    if (!notifyAspect(hook("winSoundCompleted"), this) && duringMainGame())
        fadeBackgroundIn();
}

void SoundManagerKites::stopBackgroundSounds()
{
    if (notifyAspect(hook("stopBackgroundSounds"), this))
        return;
    SlotSoundPlayer::instance()->stopSound("GameBackground", 0.3);
    stopSpinSound();
}

void SoundManagerKites::stopSpinSound()
{
    if (!notifyAspect(hook("stopSpinSound"), this) && spinSound)
        spinSound->stopCurrentSound();
}
