/*
 * Connects a machine's sounds to what happens in its room. init() subscribes to the signals of the
 * room and the reels and registers with the sound mixer; the subclasses decide what most events
 * play or stop. The base class itself makes way for anticipation and on request, keeps a pause in
 * force, and holds one timer for a delayed call. Hooks can replace several of these steps.
 */
#include "v00/ui/slot/rooms/shared/MachineSoundManager.h"

#include "common/sound/SoundDefinition.h"
#include "common/utils/timeout/InvokeLaterInRoom.h"
#include "data/lobby/RoomState.h"
#include "data/slot/SpinResult.h"
#include "data/slot/WinScale.h"
#include "v00/ui/slot/SlotMachinePm.h"
#include "v00/ui/slot/SlotRoomSignals.h"
#include "v00/ui/slot/SlotView.h"
#include "v00/ui/slot/reels/ISlotReelsManager.h"
#include "v00/ui/slot/rooms/shared/AlternatingSoundManager.h"
#include "v00/ui/slot/rooms/shared/CyclicSoundManager.h"
#include "v00/ui/slot/sound/SlotSoundPlayer.h"

void MachineSoundManager::init()
{
    if (notifyAspect(machine.hook("init")))
        return;
    using Self = MachineSoundManager;
    slotRoomSignals->roomFullyInitialized()->addOnce(this, &Self::onRoomFullyInitialized);
    // Only then, so that it hears of it after the room's manager, which sets the view.
    slotRoomSignals->roomFullyInitialized()->addOnce(
        this, [this] { slotRoomSignals->slotRoomAddedToStage()->addOnce(this, &Self::onRoomBecameVisible); });
    slotRoomSignals->regularSpinModeRestored()->add(this, &Self::onBackFromFeature);
    slotRoomSignals->stopMainGameBackgroundSoundRequest()->add(this, &Self::onStopMainGameBackgroundSoundRequest);
    slotRoomSignals->winSoundPlaybackStarting()->add(this, &Self::onWinSoundPlaybackStarting);
    slotRoomSignals->spinResultCheckEnded()->add(this, &Self::onSpinResultCheckEnded);
    slotRoomSignals->winDisplayStarting()->add(this, &Self::onWinDisplayStarting);
    slotReelsManager->spinStarted()->add(this, &Self::onSpinStarted);
    slotReelsManager->reelStopping()->add(this, &Self::onReelStopping);
    slotReelsManager->anticipationStarted()->add(this, &Self::onAnticipationStarted);
    slotReelsManager->allSlotReelsStopped()->add(this, &Self::onAllSlotReelsStopped);
    // What they have begun, when the machine spins on by itself behind a game or an advert.
    slotReelsManager->spinStarted()->add(this, &Self::keepPause);
    slotRoomSignals->spinResultCheckEnded()->add(this, &Self::keepPause);
    slotRoomSignals->regularSpinModeRestored()->add(this, &Self::keepPause);
    GameSoundMixer::instance()->addListener(this);
}

void MachineSoundManager::destroy()
{
    if (!notifyAspect(machine.hook("destroy")))
        GameSoundMixer::instance()->removeListener(this);
}

// Has to be added after the other listeners for the same signals: if it ran before them, it would
// miss the sounds that they begin.
void MachineSoundManager::keepPause()
{
    if (GameSoundMixer::instance()->currentState() == GameSoundsState::Pause)
        SlotSoundPlayer::instance()->stopAllSounds();
}

void MachineSoundManager::onAnticipationStarted()
{
    // The hook is asked in every view, but makeWay() is called only in the main game.
    if (!notifyAspect(machine.hook("onAnticipationStarted")) && duringMainGame())
        makeWay();
}

void MachineSoundManager::onStopMainGameBackgroundSoundRequest()
{
    if (!notifyAspect(machine.hook("onStopMainGameBackgroundSoundRequest")) && duringMainGame())
        makeWay();
}

bool MachineSoundManager::duringMainGame()
{
    if (auto replaced = notifyAspect<bool>(machine.hook("duringMainGame")))
        return *replaced;
    return SlotView::currentView() == SlotView::Main;
}

bool MachineSoundManager::duringFreeSpins()
{
    if (auto replaced = notifyAspect<bool>(machine.hook("duringFreeSpins")))
        return *replaced;
    // Goes through duringMainGame(), so a hook that replaces that answer changes this one too.
    return !duringMainGame();
}

Ref<SoundDefinition> MachineSoundManager::sound(Text role) { return SlotSoundPlayer::instance()->getSound(role); }

bool MachineSoundManager::isPause(Ref<GameSoundChangeRequest> request)
{
    return request->mode == GameSoundsState::Pause;
}

// Call this only when the room's state has a current spin result.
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
    // For a sound of 2000 ms, a share of 0.5 and 300 milliseconds, the call comes after 1000 + 300
    // = 1300 ms. If the recording is missing it still comes, after 300 ms.
    _waitingCall = invokeLaterInRoom(callback, toInt32(lengthOf(sound) * share) + milliseconds);
}

void MachineSoundManager::dropWaitingCall()
{
    // The field is emptied before the timer is destroyed, so it doesn't keep pointing to a
    // destroyed one, and a second call finds nothing to do.
    if (auto call = std::exchange(_waitingCall, nullptr))
        call->destroy();
}
