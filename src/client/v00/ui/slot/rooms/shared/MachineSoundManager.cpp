#include "v00/ui/slot/rooms/shared/MachineSoundManager.h"

#include "common/sound/SoundDefinition.h"
#include "common/utils/timeout/InvokeLaterInRoom.h"
#include "data/lobby/RoomState.h"
#include "data/slot/SpinResult.h"
#include "data/slot/WinScale.h"
#include "platform/sound/Sound.h"
#include "v00/ui/slot/SlotMachinePm.h"
#include "v00/ui/slot/SlotRoomSignals.h"
#include "v00/ui/slot/SlotView.h"
#include "v00/ui/slot/reels/ISlotReelsManager.h"
#include "v00/ui/slot/sound/CyclicSoundWithLinkages.h"
#include "v00/ui/slot/sound/SlotSoundPlayer.h"

void MachineSoundManager::init()
{
    if (hook("init", this))
        return;
    using Self = MachineSoundManager;
    slotRoomSignals->roomFullyInitialized()->addOnce({this, &Self::onRoomFullyInitialized});
    // Only then, so that it hears of it after the room's manager, which sets the view.
    slotRoomSignals->roomFullyInitialized()->addOnce(
        {this, [this] { slotRoomSignals->slotRoomAddedToStage()->addOnce({this, &Self::onRoomBecameVisible}); }});
    slotRoomSignals->regularSpinModeRestored()->add({this, &Self::onBackFromFeature});
    slotRoomSignals->stopMainGameBackgroundSoundRequest()->add({this, &Self::onStopMainGameBackgroundSoundRequest});
    slotRoomSignals->winSoundPlaybackStarting()->add({this, &Self::onWinSoundPlaybackStarting});
    slotRoomSignals->spinResultCheckEnded()->add({this, &Self::onSpinResultCheckEnded});
    slotRoomSignals->winDisplayStarting()->add({this, &Self::onWinDisplayStarting});
    slotReelsManager->spinStarted()->add({this, &Self::onSpinStarted});
    slotReelsManager->reelStopping()->add({this, &Self::onReelStopping});
    slotReelsManager->anticipationStarted()->add({this, &Self::onAnticipationStarted});
    slotReelsManager->allSlotReelsStopped()->add({this, &Self::onAllSlotReelsStopped});
    // What they have begun, when the machine spins on by itself behind a game or an advert.
    slotReelsManager->spinStarted()->add({this, &Self::keepPause});
    slotRoomSignals->spinResultCheckEnded()->add({this, &Self::keepPause});
    slotRoomSignals->regularSpinModeRestored()->add({this, &Self::keepPause});
    GameSoundMixer::instance()->addListener(this);
}

void MachineSoundManager::destroy()
{
    if (!hook("destroy", this))
        GameSoundMixer::instance()->removeListener(this);
}

void MachineSoundManager::keepPause()
{
    if (GameSoundMixer::instance()->currentState() == GameSoundsState::Pause)
        SlotSoundPlayer::instance()->stopAllSounds();
}

void MachineSoundManager::onAnticipationStarted()
{
    if (!hook("onAnticipationStarted", this) && duringMainGame())
        makeWay();
}

void MachineSoundManager::onStopMainGameBackgroundSoundRequest()
{
    if (!hook("onStopMainGameBackgroundSoundRequest", this) && duringMainGame())
        makeWay();
}

bool MachineSoundManager::duringMainGame()
{
    return hook("duringMainGame", this) ? replacedResult<bool>() : SlotView::currentView() == SlotView::Main;
}

bool MachineSoundManager::duringFreeSpins()
{
    return hook("duringFreeSpins", this) ? replacedResult<bool>() : !duringMainGame();
}

Ref<SoundDefinition> MachineSoundManager::sound(Text role) { return SlotSoundPlayer::instance()->getSound(role); }

bool MachineSoundManager::isPause(Ref<GameSoundChangeRequest> request)
{
    return request->mode == GameSoundsState::Pause;
}

int MachineSoundManager::winOrder() const
{
    return slotPm->roomState()->getCurrentSpinResult()->getWinScale()->order();
}

double MachineSoundManager::lengthOf(Ref<SoundDefinition> sound)
{
    return sound && sound->sound() ? sound->sound()->length() : 0;
}

void MachineSoundManager::callAfter(
    Ref<SoundDefinition> sound, double share, int milliseconds, Function<void()> callback)
{
    dropWaitingCall();
    _waitingCall = invokeLaterInRoom(callback, toInt32(lengthOf(sound) * share) + milliseconds);
}

void MachineSoundManager::dropWaitingCall()
{
    if (auto call = std::exchange(_waitingCall, nullptr))
        call->destroy();
}

// ---- Video machines ----

void AlternatingSoundManager::onRoomBecameVisible()
{
    if (!hook("onRoomBecameVisible", this) && duringMainGame())
        playBackground(1);
}

void AlternatingSoundManager::onSpinStarted()
{
    if (hook("onSpinStarted", this))
        return;
    dropWaitingCall();
    if (!duringMainGame())
        return;
    playReelSpin();
    playBackground(0.4);
}

void AlternatingSoundManager::onReelStopping(int reelNumber)
{
    if (!hook("onReelStopping", this, reelNumber) && reelNumber == 4)
        silenceReels();
}

void AlternatingSoundManager::onAllSlotReelsStopped()
{
    if (!hook("onAllSlotReelsStopped", this))
        silenceReels();
}

void AlternatingSoundManager::onWinSoundPlaybackStarting(Ref<SoundDefinition> sound)
{
    if (!hook("onWinSoundPlaybackStarting", this) && duringMainGame())
        makeWayForWin(sound);
}

void AlternatingSoundManager::makeWayForWin(Ref<SoundDefinition> winSound)
{
    if (winOrder() < WinScale::Big->order())
        return;
    stopSounds();
    // The flow has ended before a long win sound does, so nothing else brings the music back before the next spin.
    callAfter(winSound, 1, 0, {this, &AlternatingSoundManager::restoreMainGameBackground});
}

void AlternatingSoundManager::onSpinResultCheckEnded()
{
    if (!hook("onSpinResultCheckEnded", this) && duringMainGame())
        playBackground(0.4);
}

void AlternatingSoundManager::onBackFromFeature()
{
    if (!hook("onBackFromFeature", this))
        playBackground(0.4);
}

void AlternatingSoundManager::onGameSoundChangeRequest(Ref<GameSoundChangeRequest> request)
{
    if (hook("onGameSoundChangeRequest", this, request))
        return;
    if (!isPause(request)) {
        SlotSoundPlayer::instance()->playSoundInfinitely(duringFreeSpins() ? "FreeSpinsBackground" : "GameBackground");
        return;
    }
    dropWaitingCall();
    SlotSoundPlayer::instance()->stopAllSounds();
}

void AlternatingSoundManager::playBackground(double fade)
{
    if (auto music = sound("GameBackground"))
        music->playOrContinueInfinitelyFromLastStoppedPosition(fade);
}

void AlternatingSoundManager::restoreMainGameBackground()
{
    if (hook("restoreMainGameBackground", this))
        return;
    dropWaitingCall();
    // The win may have led into free spins meanwhile.
    if (duringMainGame())
        playBackground(0.4);
}

void AlternatingSoundManager::playReelSpin()
{
    if (hook("playReelSpin", this))
        return;
    slotReelsSpinIndex = 1 - slotReelsSpinIndex;
    SlotSoundPlayer::instance()->playSoundInfinitely(Text("SlotReelsSpin") + slotReelsSpinIndex, true);
}

void AlternatingSoundManager::stopSounds(double duration)
{
    if (hook("stopSounds", this))
        return;
    stopReelSpin(duration);
    stopBackgroundSound(duration);
}

void AlternatingSoundManager::stopReelSpin(double duration)
{
    if (!hook("stopReelSpin", this, duration))
        SlotSoundPlayer::instance()->stopSound(Text("SlotReelsSpin") + slotReelsSpinIndex, duration);
}

void AlternatingSoundManager::stopBackgroundSound(double duration)
{
    if (!hook("stopBackgroundSound", this, duration))
        SlotSoundPlayer::instance()->stopSound("GameBackground", duration);
}

// ---- Drums ----

void CyclicSoundManager::onRoomFullyInitialized()
{
    if (!hook("onRoomFullyInitialized", this))
        cyclicSpinSound = make<CyclicSoundWithLinkages>("SlotReelsSpin");
}

void CyclicSoundManager::onRoomBecameVisible()
{
    if (!hook("onRoomBecameVisible", this) && duringMainGame())
        playSounds(10);
}

void CyclicSoundManager::onSpinStarted()
{
    if (hook("onSpinStarted", this) || !duringMainGame())
        return;
    playSounds();
    cyclicSpinSound->playNextSound(true);
}

void CyclicSoundManager::onReelStopping(int reelNumber)
{
    if (!hook("onReelStopping", this, reelNumber) && reelNumber == 2)
        stopSounds();
}

void CyclicSoundManager::onWinSoundPlaybackStarting(Ref<SoundDefinition> sound)
{
    if (hook("onWinSoundPlaybackStarting", this, sound) || !duringMainGame())
        return;
    stopSounds();
    callAfter(sound, 1, 1000, {this, &CyclicSoundManager::winSoundCompleted});
}

void CyclicSoundManager::winSoundCompleted()
{
    if (!hook("winSoundCompleted", this) && duringMainGame())
        playSounds(5);
}

void CyclicSoundManager::onSpinResultCheckEnded()
{
    if (!hook("onSpinResultCheckEnded", this) && duringMainGame())
        playSounds();
}

void CyclicSoundManager::onBackFromFeature()
{
    if (!hook("onBackFromFeature", this) && duringMainGame())
        playSounds();
}

void CyclicSoundManager::onGameSoundChangeRequest(Ref<GameSoundChangeRequest> request)
{
    if (hook("onGameSoundChangeRequest", this, request))
        return;
    if (!isPause(request)) {
        if (SlotView::currentView() == SlotView::FreeSpins)
            SlotSoundPlayer::instance()->playSoundInfinitely("FreeSpinsBackground");
        return playSounds(10);
    }
    stopSounds();
    SlotSoundPlayer::instance()->stopAllSounds();
    dropWaitingCall();
}

Ref<SoundDefinition> CyclicSoundManager::background()
{
    return hook("background", this) ? replacedResult<Ref<SoundDefinition>>() : sound("GameBackground");
}

void CyclicSoundManager::playSounds(double duration)
{
    if (hook("playSounds", this, duration) || !duringMainGame())
        return;
    if (auto music = background())
        music->ensurePlayingInfinitely(duration);
}

void CyclicSoundManager::stopSounds()
{
    if (hook("stopSounds", this))
        return;
    if (auto music = background())
        music->stop(0.1);
    silenceReels();
}

void CyclicSoundManager::silenceReels()
{
    if (cyclicSpinSound)
        cyclicSpinSound->stopCurrentSound(0.3);
}
