/*
 * Shows short effects above the reels and dims them; the effect's clip is created at once but
 * joins the reels' layer only when the task runs.
 */
#include "v00/ui/slot/rooms/mechanic/MechanicEffects.h"

#include "common/gui/GuiUtils.h"
#include "starpak/ui/RaraClip.h"
#include "v00/ui/slot/reels/ISlotReelsManager.h"
#include "v00/ui/slot/reels/WinPaintLayer.h"
#include "v00/ui/slot/rooms/shared/MachineRoom.h"

ReelsEffectTask::ReelsEffectTask(Text linkage, Point place) : _clip(GuiUtils::createClipIfExists(linkage))
{
    if (!_clip)
        return;
    _clip->stop();
    // The name is what follows the last dot: "a.b.Sign" becomes "Sign".
    _clip->setName(linkage.substring(linkage.lastIndexOf(".") + 1));
    GuiUtils::setLocation(_clip, place);
}

void ReelsEffectTask::setText(Text fieldName, Text text)
{
    if (_clip)
        MachineRoom::setText(_clip, fieldName, text);
}

void ReelsEffectTask::executeImpl(Ref<ExecutionContext>)
{
    if (!_clip || !_clip->hasLabel("#Show"))
        return dispatchComplete();
    MachineRoom::reels()->getWinPaintLayer()->addChild(_clip);
    _clip->addEventListener("complete", {this, &ReelsEffectTask::onShown});
    _clip->gotoAndPlay("#Show");
}

void ReelsEffectTask::onShown()
{
    // Cleans up first, so the clip is already gone when the next task starts.
    cancel();
    dispatchComplete();
}

void ReelsEffectTask::cancel()
{
    // Taking the clip out of the field makes a second call do nothing. A cancelled task doesn't
    // report completion; only onShown() does that.
    auto clip = std::exchange(_clip, nullptr);
    if (!clip)
        return;
    clip->removeEventListener("complete", {this, &ReelsEffectTask::onShown});
    clip->stop();
    clip->removeFromParent();
}

void MechanicReelsWinDimmer::show() { MachineRoom::reels()->installDimmer(0.2); }

void MechanicReelsWinDimmer::hide() { MachineRoom::reels()->uninstallDimmer(); }
