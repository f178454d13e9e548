/*
 * Plays a celebration clip over the main stage when a payout of the current spin has as many
 * symbols as the machine has reels. executeImpl puts the clip on the stage and runs a sequence
 * that starts the sound and then plays the clip. The end of the sequence leads to onTaskComplete,
 * which cleans up and then reports completion. Each method apart from the constructor first calls
 * notifyAspect, so that a hook can take the place of its body.
 */
#include "v00/ui/slot/win/FiveOfAKindTask.h"

#include "common/gui/GuiUtils.h"
#include "common/tasks/TaskSequence.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/DestroyUtils.h"
#include "data/lobby/RoomState.h"
#include "data/slot/SpinResult.h"
#include "data/slot/SpinResultFeatures.h"
#include "platform/log/Log.h"
#include "starpak/ui/RaraClip.h"
#include "v00/data/slot/SlotSoundRole.h"
#include "v00/ui/slot/ISlotMainStage.h"
#include "v00/ui/slot/SlotMachinePm.h"
#include "v00/ui/slot/SlotRoomManager.h"
#include "v00/ui/slot/reels/ISlotReelsManager.h"
#include "v00/ui/slot/reels/SlotReelViewLayoutDefinition.h"
#include "v00/ui/slot/reels/WinPaintLayer.h"
#include "v00/ui/slot/sound/SlotSoundPlayer.h"

static constinit Log logger(FiveOfAKindTask::record);

// Returns null while the player is leaving the room.
static Ref<ISlotMainStage> mainStage()
{
    return SlotRoomManager::instance ? SlotRoomManager::instance->slotMainStage() : nullptr;
}

static Ref<SpinResult> resultOf(const Ref<SlotMachinePm>& slotPm)
{
    return slotPm->roomState()->getCurrentSpinResult();
}

FiveOfAKindTask::FiveOfAKindTask(Ref<SlotMachinePm> slotPm, Ref<ISlotReelsManager> slotReelsManager)
    : _slotPm(slotPm), _slotReelsManager(slotReelsManager)
{
}

bool FiveOfAKindTask::wantsToStart(Ref<ExecutionContext>)
{
    if (auto replaced = notifyAspect<"FiveOfAKindTask.wantsToStart", bool>(this))
        return *replaced;
    auto payouts = resultOf(_slotPm)->getPayoutSpinResultFeatures();
    // With six reels, a payout of six symbols qualifies and one of five doesn't.
    return std::ranges::any_of(
        payouts->items(), [this](auto& payout) { return payout->symbolCount() == _slotReelsManager->getReelCount(); });
}

void FiveOfAKindTask::executeImpl(Ref<ExecutionContext>)
{
    if (notifyAspect<"FiveOfAKindTask.executeImpl">(this))
        return;
    try {
        _clip = GuiUtils::createClip("com.orvanta.wins.FiveOfAKind");
    } catch (const std::exception& error) {
        // A clip that can't be created doesn't hold up the game: the task logs the error and
        // completes at once. The "after" hook then gets null instead of a sequence.
        logger.error("{0}", Error::from(error).message());
        onTaskComplete();
        notifyAspect<"FiveOfAKindTask.executeImpl.after">(this, nullptr);
        return;
    }
    auto mainClip = mainStage()->mainRaraClip();
    _clip->setTouchable(false);
    mainClip->addChild(_clip);
    // Used by clips that are shared by machines with different positions of their reels.
    if (_clip->getClientProperty("centerOnReels").toBoolean()) {
        // The point is in the coordinates of the paint layer, but the clip is a child of the main
        // clip, so it has to be converted.
        Point middle = _slotReelsManager->definition()->getMiddlePoint();
        GuiUtils::setLocation(_clip, GuiUtils::convertPoint(_slotReelsManager->getWinPaintLayer(), mainClip, middle));
    }

    // The local reference keeps the sequence available for the hook below, even if it completes
    // within execute() and dispose() has already cleared _tasks.
    auto tasks = _tasks = make<TaskSequence>("FiveOfAKindTask.executeImpl.tasks");
    tasks->appendMethod({this, &FiveOfAKindTask::playSound});
    tasks->appendClipPlay(_clip, "#PlayAnimation");
    tasks->getCompleteSignal()->addOnce(this, &FiveOfAKindTask::onTaskComplete);
    tasks->execute();
    notifyAspect<"FiveOfAKindTask.executeImpl.after">(this, tasks);
}

void FiveOfAKindTask::playSound()
{
    if (!notifyAspect<"FiveOfAKindTask.playSound">(this))
        SlotSoundPlayer::instance()->playSound(SlotSoundRole::FiveOfAKind);
}

void FiveOfAKindTask::onTaskComplete()
{
    if (notifyAspect<"FiveOfAKindTask.onTaskComplete">(this))
        return;
    // Cleans up first, so that listeners to the completion find the clip already gone from the
    // stage.
    dispose();
    dispatchComplete();
}

void FiveOfAKindTask::cancel()
{
    if (!notifyAspect<"FiveOfAKindTask.cancel">(this))
        dispose();
}

void FiveOfAKindTask::dispose()
{
    if (notifyAspect<"FiveOfAKindTask.dispose">(this))
        return;
    // Each field is cleared before its object is torn down, so a repeated or nested call finds
    // null and not an object that is half destroyed.
    DestroyUtils::destroy(std::exchange(_tasks, nullptr));
    GuiUtils::removeFromParent(std::exchange(_clip, nullptr));
}
