/*
 * Registers symbols in pairs, a plain one and its twin, and plays an effect on the visible twins
 * when the scatters pay. The pairs go straight into the symbol repository. For a win, the spin
 * handler creates a helper from the spin result and lends it out through extraTaskSource() while
 * the base class builds the sequence.
 */
#include "v00/ui/slot/rooms/vazarurereded/VazaruRerededMachine.h"

#include "common/gui/GuiUtils.h"
#include "common/tasks/TaskRace.h"
#include "common/tasks/TaskSequence.h"
#include "common/utils/ListSearch.h"
#include "data/slot/SpinResult.h"
#include "data/slot/SpinResultFeatures.h"
#include "data/slot/SymbolId.h"
#include "starpak/ui/RaraClip.h"
#include "v00/ui/slot/reels/PaylinesView.h"
#include "v00/ui/slot/reels/SymbolBitmapRepository.h"
#include "v00/ui/slot/rooms/mechanic/MechanicEffects.h"
#include "v00/ui/slot/rooms/shared/MachineRoom.h"

static constexpr const char* kTwin = "_T";

ReelSymbolDefinitionVazaruRereded::ReelSymbolDefinitionVazaruRereded(Ref<SymbolId> symbolId, Text fqdn, bool isTwin)
    : isTwin(isTwin)
{
    construct(symbolId, fqdn);
}

Ref<RaraClip> ReelSymbolDefinitionVazaruRereded::createClipImpl()
{
    auto clip = ReelSymbolDefinition::createClipImpl();
    // If the package lacks this clip, the twin simply looks like the plain symbol.
    if (auto sign = isTwin ? GuiUtils::createClipIfExists("com.orvanta.vazarurereded.DoubleIndicator") : nullptr) {
        sign->setName("doubleIndicator");
        clip->addChild(sign);
    }
    return clip;
}

Ref<ITask> VazaruRerededDoubleIndicatorHelper::getDoubleAnimationOnScatterWinTask()
{
    auto race = make<TaskRace>();
    auto isOfScatters = [](auto& payout) { return payout.payingSymbol == SymbolId::Scatter1->symbolName; };
    if (!firstIn(_spinResult->getPayoutSpinResultFeatures(), isOfScatters))
        return race;
    // Checks the whole grid, not just the paying cells. Twins are recognised by name alone:
    // "Wild_T" would get an effect, "Wild" would not.
    for (int reel = 0; reel < _spinResult->getReelCount(); ++reel)
        for (int line = 0; line < _spinResult->getLineCount(); ++line)
            if (_spinResult->getSymbolAt(reel, line).view().ends_with(kTwin))
                race->appendTask(
                    make<ReelsEffectTask>("com.orvanta.vazarurereded.DoubleWin", MachineRoom::middleOf(reel, line)));
    return race;
}

// ---- The symbols ----

void SlotRoomManagerVazaruRereded::addSymbolToRepository(
    Ref<SymbolBitmapRepository> repository, Ref<SymbolId> symbolId, Text linkage)
{
    repository->putSymbolDefinition(make<ReelSymbolDefinitionVazaruRereded>(symbolId, linkage));
    // The twin's id is not tested here. createSymbolDefinition() calls this only after
    // findByName() has found it.
    repository->putSymbolDefinition(
        make<ReelSymbolDefinitionVazaruRereded>(SymbolId::getByName(symbolId->symbolName + kTwin), linkage, true));
}

Ref<ReelSymbolDefinition> SlotRoomManagerVazaruRereded::createSymbolDefinition(
    Ref<SymbolId> symbolId, Text linkage, bool isPlain)
{
    if (!isPlain)
        return MechanicRoomManager::createSymbolDefinition(symbolId, linkage, isPlain);
    if (!SymbolId::findByName(symbolId->symbolName + kTwin))
        return make<ReelSymbolDefinitionVazaruRereded>(symbolId, linkage);
    addSymbolToRepository(SymbolBitmapRepository::getInstance(), symbolId, linkage);
    // Null, because both definitions are in the repository already and there is no single one to
    // hand back.
    return nullptr;
}

// ---- The show of a win ----

Ref<TaskSequence> RegularSpinHandlerVazaruRereded::createWinTaskSequence()
{
    // Must be set before the base class builds the sequence, since createPayoutFactory() takes its
    // extra task from extraTaskSource(), which binds whatever helper is current at that moment.
    // Each win gets a new helper, so the effects belong to this spin's result.
    _helper = make<VazaruRerededDoubleIndicatorHelper>(regularSpinResult());
    auto tasks = MechanicSpinHandler::createWinTaskSequence();
    _helper = nullptr;
    return tasks;
}

ExtraTaskSource RegularSpinHandlerVazaruRereded::extraTaskSource()
{
    return {_helper, &VazaruRerededDoubleIndicatorHelper::getDoubleAnimationOnScatterWinTask};
}

Ref<ITask> RegularSpinHandlerVazaruRereded::createShowcase(ExtraTaskSource extraTask)
{
    return make<GenericSymbolsShowcaseTask_Mechanic>(extraTask, false, true);
}

Ref<IPayoutShoggleAnimationFactoryTask> RegularSpinHandlerVazaruRereded::createPayoutFactory()
{
    return make<PayoutShoggleAnimationTaskFactory_GenericMechanical>(nullptr, extraTaskSource(), false, true);
}
