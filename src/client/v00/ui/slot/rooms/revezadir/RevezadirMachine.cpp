/*
 * Reveals mystery symbols after a winning spin and later makes those that pay glitter. The feature
 * task swaps the symbols on the reels but leaves the result alone, so the cells can still be found
 * there when the win is shown. For that, getAdditionalTasks() fetches the glitter from the room's
 * payoutHelper and runs it with the lights of the cabinet. The handler therefore needs a
 * RevezadirRoom on which init() has run.
 */
#include "v00/ui/slot/rooms/revezadir/RevezadirMachine.h"

#include "common/tasks/TaskRace.h"
#include "data/lobby/RoomState.h"
#include "data/slot/SpinResult.h"
#include "data/slot/SpinResultFeatures.h"
#include "data/slot/SymbolId.h"
#include "v00/data/slot/ReelSymbolDefinition.h"
#include "v00/ui/slot/reels/ISlotReelsManager.h"
#include "v00/ui/slot/reels/ReelSymbol.h"
#include "v00/ui/slot/reels/ReelsManagerUtils.h"
#include "v00/ui/slot/reels/SymbolBitmapRepository.h"
#include "v00/ui/slot/rooms/mechanic/MechanicEffects.h"
#include "v00/ui/slot/rooms/shared/MachineRoom.h"
#include "v00/ui/slot/sound/SlotSoundPlayer.h"

// Until the smoke is thickest.
static constexpr int kHidingMs = 400;

static Ref<SymbolLocations> mysteriesOf(const Ref<SpinResult>& result)
{
    return SpinResultUtils::findSymbolLocationsForSymbolId(result, SymbolId::MysterySymbol);
}

static Ref<ITask> effectOn(const char* name, const Ref<SymbolLocation>& cell)
{
    return make<ReelsEffectTask>(Text("com.orvanta.revezadir.") + name, MachineRoom::middleOf(cell->reel, cell->line));
}

// All decisions are made here, at construction. Without the feature, a definition for its symbol
// or a mystery symbol on the reels, the sequence stays empty and wantsToStart() refuses it.
RevezadirReplaceMysterySymbolTask::RevezadirReplaceMysterySymbolTask()
{
    auto result = MachineRoom::state()->getCurrentSpinResult();
    auto feature = result->feature<MysterySymbolSpinResultFeature>();
    auto art = feature ? SymbolBitmapRepository::getInstance()->getSymbolDefinition(feature->mysterySymbol) : nullptr;
    if (!art)
        return;
    auto race = make<TaskRace>();
    auto changes = make<TaskSequence>();
    changes->appendFrameDelay(kHidingMs);
    // The cells come from the result, but the reels decide: a symbol that has already been changed
    // gets neither smoke nor a second change.
    for (auto cell : mysteriesOf(result))
        if (auto symbol = MachineRoom::reels()->getReelSymbol(cell);
            symbol && symbol->symbolId == SymbolId::MysterySymbol) {
            race->appendTask(effectOn("MysterySmoke", cell));
            changes->appendMethod({symbol, &ReelSymbol::changeSymbolId, art, true});
        }
    // This must be checked before the changes are added. They contain at least the delay, so the
    // race would never be empty afterwards.
    if (race->isEmpty())
        return;
    race->appendTask(changes);
    appendMethod([] { SlotSoundPlayer::instance()->playSound("MysteryReveal"); });
    appendTask(race);
}

Ref<ITask> RevezadirPayoutHelper::getWinTask()
{
    auto result = MachineRoom::state()->getCurrentSpinResult();
    auto paying = result->getPayoutWinningSymbols();
    auto race = make<TaskRace>();
    for (auto cell : mysteriesOf(result))
        if (cell->isAmong(paying))
            race->appendTask(effectOn("MysteryGlitter", cell));
    // If no mystery cell pays, the race is empty, but the caller still combines it with the frame
    // animation.
    return race;
}

void RevezadirRoom::init()
{
    MechanicRoom::init();
    payoutHelper = make<RevezadirPayoutHelper>();
}

// ---- The show of a result ----

Ref<ITask> RegularSpinHandlerRevezadir::createFeatureTask()
{
    return isWinSpin() ? make<RevezadirReplaceMysterySymbolTask>() : nullptr;
}

Ref<ITask> RegularSpinHandlerRevezadir::getAdditionalTasks()
{
    if (auto replaced = notifyAspect<Ref<ITask>>(machine.hook("getAdditionalTasks")))
        return *replaced;
    return raceWithFrameAnimation(as<RevezadirRoom>(MechanicRoom::instance)->payoutHelper->getWinTask());
}

Ref<ITask> RegularSpinHandlerRevezadir::createShowcase(ExtraTaskSource extraTask)
{
    auto showcase = make<GenericSymbolsShowcaseTask_Mechanic>(extraTask);
    // The same flag is cleared on the payout factory below. Both presentations need it for symbols
    // to finish their animation when the player spins again.
    showcase->shouldStopPlayable = false;
    return showcase;
}

Ref<IPayoutShoggleAnimationFactoryTask> RegularSpinHandlerRevezadir::createPayoutFactory()
{
    auto factory = make<PayoutShoggleAnimationTaskFactory_GenericMechanical>(
        MechanicRoom::instance->neonPaylines, extraTaskSource());
    factory->shouldStopPlayable = false;
    return factory;
}
