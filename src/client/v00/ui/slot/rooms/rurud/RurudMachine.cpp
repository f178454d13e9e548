/*
 * Plays a roll of multipliers on a wild in the middle cell, and animates it again when the win is
 * shown. The two parts share the clip through the symbol's property: the feature task stores it
 * there when it runs, and getWildImageTask() looks it up later. So the feature task has to run
 * first, or there is nothing to animate.
 */
#include "v00/ui/slot/rooms/rurud/RurudMachine.h"

#include "common/gui/GuiUtils.h"
#include "data/lobby/RoomState.h"
#include "data/slot/SpinResult.h"
#include "data/slot/SpinResultFeatures.h"
#include "data/slot/SymbolId.h"
#include "starpak/ui/RaraClip.h"
#include "v00/ui/slot/reels/ISlotReelsManager.h"
#include "v00/ui/slot/reels/ReelSymbol.h"
#include "v00/ui/slot/rooms/shared/MachineRoom.h"
#include "v00/ui/slot/sound/SlotSoundPlayer.h"

static constexpr const char* kWildImage = "wildImage";
// What flies by, ever more slowly, with its time.
static constexpr std::pair<int, int> kRoll[] = {{2, 60}, {3, 60}, {5, 60}, {10, 80}, {2, 100}, {3, 130}, {5, 170}};

// Reels and lines count from zero, so this is the second line of the second reel.
static Ref<ReelSymbol> centreSymbol() { return MachineRoom::reels()->getReelSymbolRL(1, 1); }

static void wear(Ref<ReelSymbol> symbol, Ref<RaraClip> image)
{
    symbol->changeContent(image);
    symbol->properties()->put(kWildImage, image);
}

static void showMultiplier(Ref<RaraClip> image, double multiplier, Text sound)
{
    MachineRoom::setText(image, "multiplierLabel", Text("x") + multiplier);
    SlotSoundPlayer::instance()->playSound(sound);
}

RurudWildMultiplierTask::RurudWildMultiplierTask()
{
    auto feature = MachineRoom::state()->getCurrentSpinResult()->feature<WinMultiplierSpinResultFeature>();
    auto symbol = centreSymbol();
    // A clip in the property means that this wild already shows its multiplier, so no second roll
    // is built.
    if (!feature || symbol->symbolId != SymbolId::Wild1 || !symbol->properties()->getValue(kWildImage).isNull())
        return;
    auto image = GuiUtils::createClip("com.orvanta.rurud.WildMultiplier");
    image->setName(kWildImage);
    appendMethod({this, [symbol, image] { wear(symbol, image); }});
    // Shows x2, x3, x5, x10, x2, x3 and x5, with delays that add up to 660. The won multiplier
    // follows separately, so the roll is the same whatever the result is.
    for (auto [multiplier, time] : kRoll) {
        appendMethod({this, [image, multiplier] { showMultiplier(image, multiplier, "WildMultiplierTick"); }});
        appendFrameDelay(time);
    }
    appendMethod({this, [image, feature] { showMultiplier(image, feature->multiplier, "WildMultiplierStop"); }});
    appendClipPlay(image, "#Chosen");
}

Ref<ITask> RegularSpinHandlerRurud::getWildImageTask()
{
    if (auto replaced = notifyAspect<Ref<ITask>>(machine.hook("getWildImageTask")))
        return *replaced;
    auto tasks = make<TaskSequence>("RegularSpinHandlerRurud.getWildImageTask.tasks");
    // Without a clip the sequence stays empty, but the caller still gets a task and not null.
    if (auto image = centreSymbol()->properties()->getValue(kWildImage).as<RaraClip>())
        tasks->appendClipPlay(image, "#Win");
    return tasks;
}
