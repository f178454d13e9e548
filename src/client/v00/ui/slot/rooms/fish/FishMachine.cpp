/*
 * Moves the floating wilds up the reels, shows the free spins' multiplier, and builds the task
 * sequences for extra spins and for the end of the free spins. The room's map floatingWilds is the
 * shared state: rise() replaces it from the current spin result, and the reels manager reads it to
 * see which special cells are covered. The pre-stop task calls rise() with a duration, while
 * restoreState() empties the map and calls it with zero to place the wilds at once.
 */
#include "v00/ui/slot/rooms/fish/FishMachine.h"

#include "common/gui/ContainerUtils.h"
#include "common/gui/GuiUtils.h"
#include "common/sound/SoundDefinition.h"
#include "common/tasks/ITask.h"
#include "common/utils/AspectHooks.h"
#include "data/lobby/RoomState.h"
#include "data/slot/FreeSpinsData.h"
#include "data/slot/SpinResult.h"
#include "data/slot/SpinResultFeatures.h"
#include "data/slot/WinScale.h"
#include "platform/tween/Tween.h"
#include "services/slot/messages/SlotMachineSpinRequestMessage.h"
#include "starpak/ui/ITextField.h"
#include "starpak/ui/RaraClip.h"
#include "v00/ui/slot/AssetRole.h"
#include "v00/ui/slot/ISlotMainStage.h"
#include "v00/ui/slot/SlotRoomManager.h"
#include "v00/ui/slot/freespins/FreeSpinsRetriggerPanel.h"
#include "v00/ui/slot/freespins/FreeSpinsRetriggerTask.h"
#include "v00/ui/slot/reels/ReelStoppingActions.h"
#include "v00/ui/slot/reels/SlotReelViewLayoutDefinition.h"
#include "v00/ui/slot/reels/reelView/ISlotReelView.h"
#include "v00/ui/slot/sound/SlotSoundPlayer.h"

static void play(const Text& role) { SlotSoundPlayer::instance()->playSound(role); }

// ---- The room ----

void FishFreeSpinsMultiplierManager::showMultiplier(int multiplier)
{
    // Stores the new value and compares the old one in a single step, so that the clip is not
    // played again while the multiplier stays the same.
    if (std::exchange(_shown, multiplier) == multiplier)
        return;
    auto view = MachineRoom::stageClip("freeSpinsMultiplier");
    view->gotoAndPlay("#Show");
    MachineRoom::setText(view, "multiplierLabel", Text("x") + multiplier);
}

void FishFreeSpinsMultiplierManager::hideView()
{
    // Forgets the value, so that the next free spins show their multiplier even if it is the same
    // as before.
    _shown = 0;
    MachineRoom::stageClip("freeSpinsMultiplier")->gotoAndStop("#Hidden");
}

void FishRoom::init()
{
    MachineRoom::init();
    freeSpinsMultiplierManager = make<FishFreeSpinsMultiplierManager>();
    // The helper and the task use the map without a null check, so it has to exist, if empty, from
    // the start.
    floatingWilds = make<Map<int, Ref<RaraClip>>>();
}

void SlotRoomManagerFish::beforeDispatchingSpinRequest(
    Ref<SlotMachineSpinRequestMessage> message, bool isFreeSpins, bool newSpinSession)
{
    // The hook comes first in the condition, so it also hears of spins in the main game.
    if (notifyAspect(machine.hook("beforeDispatchingSpinRequest"), message, isFreeSpins, newSpinSession)
        || !isFreeSpins)
        return;
    if (auto data = as<WinMultiplierFreeSpinsData>(currentRoomState()->freeSpinsData))
        FishRoom::instance()->freeSpinsMultiplierManager->showMultiplier(data->winMultiplier);
}

// ---- The floating wilds ----

Ref<SymbolLocations> FishFloatingWildHelper::cells()
{
    auto result = MachineRoom::state()->getCurrentSpinResult();
    auto feature = result ? result->getGenericSpinResultFeature("FloatingWilds") : nullptr;
    // Without a result or the feature there are no cells, and rise() then lets all the wilds float
    // away.
    return feature ? feature->symbolLocations : make<SymbolLocations>();
}

Ref<RaraClip> FishFloatingWildHelper::findWildOnLocation(Ref<SymbolLocation> location)
{
    return FishRoom::instance()->floatingWilds->get(location->hashCode());
}

void FishFloatingWildHelper::restoreState()
{
    for (auto [cell, wild] : FishRoom::instance()->floatingWilds)
        wild->removeFromParent();
    // rise() would otherwise take the removed clips for wilds still on the stage, and reuse them
    // without adding them again.
    FishRoom::instance()->floatingWilds->clear();
    rise(0);
}

void FishFloatingWildHelper::rise(double seconds)
{
    auto room = FishRoom::instance();
    // The old map is kept apart from the new one, because a cell can be left by one wild and
    // entered by another in the same spin.
    auto before = std::exchange(room->floatingWilds, make<Map<int, Ref<RaraClip>>>());
    double step = room->reels()->definition()->getSymbolPaddedHeight();
    for (auto cell : cells()) {
        Point place = room->reels()->getSymbolLocation(cell->reel, cell->line);
        int below = SymbolLocation::computeHashCode(cell->reel, cell->line + 1);
        auto wild = before->get(below);
        // What stays in the old map is faded out below, so a wild that is still in use must leave
        // it.
        before->remove(below);
        if (!wild) {
            wild = room->createClip("FloatingWild");
            // A new wild starts one line too low and slides in. With zero seconds no tween
            // follows, so it is put straight into its place.
            GuiUtils::addChildAtLocation(
                room->reels()->getSlotReelView()->maskedLayer(), wild, {place.x, place.y + (seconds > 0 ? step : 0)});
        }
        room->floatingWilds->set(cell->hashCode(), wild);
        if (seconds > 0) {
            Tween::to(wild, seconds, {{"y", place.y}}, {Easing::sineInOut});
            play(Text("Sound_WildFloating") + cell->reel);
        }
    }
    // These wilds have no cell above them in this result. They rise one more line while fading,
    // and leave the stage only when the tween has completed.
    for (auto [cell, wild] : before)
        Tween::to(wild, seconds, {{"y", wild->y() - step}, {"alpha", 0}}, {Easing::sineInOut})
            ->completed->add(wild, &DisplayObject::removeFromParent);
}

FishFloatingWildTask::FishFloatingWildTask()
{
    static constexpr int milliseconds = 500;
    appendMethod([] { FishFloatingWildHelper::rise(milliseconds / 1000.); });
    // Lasts as long as the tweens, which run by themselves, so that the sequence does not end
    // before the wilds have arrived.
    appendFrameDelay(milliseconds);
}

bool FishFloatingWildTask::wantsToStart(Ref<ExecutionContext>)
{
    // Old wilds are reason enough to start: even if the spin brings no cells, they still have to
    // float away.
    return !FishRoom::instance()->floatingWilds->isEmpty() || !FishFloatingWildHelper::cells()->isEmpty();
}

// ---- The main game ----

Ref<ITask> ReelsManagerFish::createPreStopTask()
{
    if (auto replaced = notifyAspect<Ref<ITask>>(machine.hook("createPreStopTask")))
        return *replaced;
    return make<FishFloatingWildTask>();
}

bool ReelsManagerFish::hasFreeSpinsSymbolWithoutWild(int reelNumber)
{
    auto cells = specialCells(reelNumber);
    // A single covered cell rules out the whole reel. The map is as the last rise() left it, so
    // the answer fits the current spin only once the wilds have moved.
    return !cells->isEmpty() && std::ranges::none_of(cells->items(), [](auto& cell) {
        return bool(FishFloatingWildHelper::findWildOnLocation(cell));
    });
}

Ref<ReelStoppingActions> ReelsManagerFish::specialStop(int reelNumber)
{
    auto actions = VideoReelsManager::specialStop(reelNumber);
    // Reel 4 gets its own sound when the base class has nothing for it. Wilds are not considered
    // here, so a covered symbol is heard too.
    if (!actions && reelNumber == 4 && !specialCells(4)->isEmpty())
        return make<ReelStoppingActions>(reelNumber, "Sound_ExtraSpinsStopped");
    return actions;
}

void RegularSpinHandlerFish::restoreState()
{
    if (notifyAspect(machine.hook("restoreState")))
        return;
    VideoSpinHandler::restoreState();
    FishFloatingWildHelper::restoreState();
}

void SoundManagerFish::makeWayForWin(Ref<SoundDefinition> winSound)
{
    // Applies to exactly this size; smaller and larger wins are left to the base class.
    if (winOrder() != WinScale::MediumPlus->order())
        return AlternatingSoundManager::makeWayForWin(winSound);
    stopSounds();
    // The music stopped above comes back through this callback.
    callAfter(sound("WinMediumPlus"), 0.9, 0, {this, &SoundManagerFish::restoreMainGameBackground});
}

// ---- The free spins ----

FishFreeSpinsExtraSpinsTask::FishFreeSpinsExtraSpinsTask(
    Ref<SpinResult> spinResult, Ref<ISlotReelsManager> reelsManager)
{
    auto extra = spinResult->feature<FreeSpinsExtraSpinsSpinResultFeature>();
    // Without extra spins the sequence stays empty.
    if (!extra)
        return;
    // There are three sounds, numbered from 0: one extra spin plays 0, two play 1, and three or
    // more play 2.
    appendMethod(
        [](Text role) { play(role); }, {Text("Sound_ShowExtraFreeSpins") + std::clamp(extra->addition - 1, 0, 2)});
    appendTask(make<FreeSpinsRetriggerTask>(spinResult, reelsManager, make<FreeSpinsRetriggerPanel>()));
}

// ---- Their end ----

FishFreeSpinsEndedTransition::FishFreeSpinsEndedTransition(Ref<FreeSpinsData> freeSpinsData)
{
    const int countMilliseconds = 1500, restMilliseconds = 1300;
    auto board = SlotRoomManager::createClip(AssetRole::FreeSpinsEndPopup);
    auto stage = SlotRoomManager::instance->slotMainStage();
    // The clip and the amount are fixed when the sequence is built, but the board joins the stage
    // only when this step runs.
    appendMethod({board, [board, stage, won = freeSpinsData->totalWinAmount()] {
                      stage->getGlassPane()->addChild(board);
                      GuiUtils::tickUpNumber(as<ITextField>(board->fishSmartTextField("winAmountLabel")),
                          countMilliseconds / 1000., 0, won);
                  }});
    appendClipPlay(board, "#Show");
    // The number counts up for 1500 ms and then rests for 1300 ms, so the board is hidden after
    // 2800 ms.
    appendFrameDelay(countMilliseconds + restMilliseconds);
    appendClipPlay(board, "#Hide");
    appendMethod({board, &DisplayObject::removeFromParent});
}
