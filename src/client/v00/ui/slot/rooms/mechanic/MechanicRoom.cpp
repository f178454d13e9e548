/*
 * Drives the cabinet's lights by jumping to labels of one stage clip, and gives the room its
 * manager of swappable reel stripes. Animations start through play(), which leaves the clip alone
 * when it lacks the label; _label remembers the last one started. The clip's "complete" event and
 * the start of a spin both lead back to idle.
 */
#include "v00/ui/slot/rooms/mechanic/MechanicRoom.h"

#include "data/slot/WinScale.h"
#include "starpak/ui/RaraClip.h"
#include "v00/ui/slot/ISlotMainStage.h"
#include "v00/ui/slot/SlotRoomManager.h"
#include "v00/ui/slot/reels/ISlotReelsManager.h"
#include "v00/ui/slot/reels/SwappableReelStripesManager.h"

static constexpr const char *kIdle = "#Idle", *kAnticipation = "#Anticipation";

MechanicFrameAnimationManager::MechanicFrameAnimationManager() : _clip(MechanicRoom::findStageClip("frameAnimation"))
{
    if (!_clip)
        return;
    _clip->addEventListener("complete", {this, &MechanicFrameAnimationManager::playIdleAnimation});
    SlotRoomManager::instance->slotReelsManager()->spinStarted()->add(
        this, &MechanicFrameAnimationManager::stopAnimations);
    playIdleAnimation();
}

void MechanicFrameAnimationManager::play(const Text& label)
{
    // Asking for the label that is already playing doesn't restart it.
    if (!_clip || !_clip->hasLabel(label) || (label == _label && _clip->isPlaying()))
        return;
    _label = label;
    _clip->gotoAndPlay(label);
}

void MechanicFrameAnimationManager::playIdleAnimation() { play(kIdle); }

void MechanicFrameAnimationManager::playAnimationByWinScale(Ref<WinScale> winScale)
{
    if (winScale != WinScale::None)
        play(winScale->isBigOrAbove() ? "#BigWin" : winScale == WinScale::Low ? "#LowWin" : "#MediumWin");
}

void MechanicFrameAnimationManager::playOnMediumWin() { playAnimationByWinScale(WinScale::Medium); }

void MechanicFrameAnimationManager::playOnBigWin() { playAnimationByWinScale(WinScale::Big); }

void MechanicFrameAnimationManager::playOnAnticipation(int reelNumber)
{
    // Reel 1 gives "#Anticipation1". The default -1 gives "#Anticipation-1", which falls back on
    // the common label unless the art has it.
    Text ofReel = Text(kAnticipation) + reelNumber;
    play(_clip && _clip->hasLabel(ofReel) ? ofReel : kAnticipation);
}

void MechanicFrameAnimationManager::stopAnticipation()
{
    // Matches "#Anticipation1" as well, but leaves a win's lights running.
    if (_label.orEmpty().starts_with(kAnticipation))
        stopAnimations();
}

void MechanicFrameAnimationManager::stopAnimations()
{
    // Without "#Idle" the call below changes nothing, so the clip is halted on a fixed frame here.
    if (_clip && !_clip->hasLabel(kIdle)) {
        _clip->gotoAndStopFrame(0);
        _label = nullptr;
    }
    playIdleAnimation();
}

void MechanicFrameAnimationManager::destroy()
{
    endCallbacks(this);
    _clip = nullptr;
}

void MechanicRoom::init()
{
    MachineRoom::init();
    swappableReelStripesManager = make<SwappableReelStripesManager_Mechanical>();
}

Ref<RaraClip> MechanicRoom::findStageClip(Text name)
{
    return SlotRoomManager::instance->slotMainStage()->mainRaraClip()->fishRaraClip(name);
}
