/*
 * Runs a race in which symbols move three racers along their lanes, and the free spins that its
 * winner brings. In the main game DerbyRace places the runners by the counts in the room's state;
 * in free spins it follows the winner's progress towards further spins. The free spins handler
 * drives the change between the two: the winner runs to the finish, the start popup closes, the
 * stage changes to the winner's lane, and prepareForMainGame() brings the whole field back. The
 * winner's symbol "RR" borrows the picture of the racer that has won.
 */
#include "v00/ui/slot/rooms/derby/DerbyMachine.h"

#include "common/utils/ClipUtils.h"
#include "data/slot/SpinResult.h"
#include "data/slot/SpinResultFeatures.h"
#include "data/slot/SymbolId.h"
#include "platform/log/Log.h"
#include "platform/tween/Tween.h"
#include "v00/data/slot/ReelSymbolDefinition.h"
#include "v00/data/slot/rooms/DerbyRaceData.h"
#include "v00/ui/slot/reels/SymbolBitmapRepository.h"
#include "v00/ui/slot/rooms/shared/MachinePresentations.h"

static constinit Log logger(FreeSpinsHandlerDerby::record);

constexpr double kRunSeconds = 0.6;
// The racers' names also form clip names and frame labels: "R2" leads to the lane "laneR2" and the
// label "#R2".
constexpr const char *kRacers[] = {"R1", "R2", "R3"}, *kWinner = "RR", *kHorses[] = {"H1", "H2"};

static Ref<DerbyFreeSpinsData> derbyFreeSpins() { return as<DerbyFreeSpinsData>(MachineRoom::state()->freeSpinsData); }
static Ref<DerbyRace> race() { return DerbyRoom::instance()->derbyRace; }

// ---- The race ----

DerbyRace::DerbyRace() : _clip(MachineRoom::stageClip("derbyRace"))
{
    showField(0);
    // A player can enter the room in the middle of free spins, and then the winner's lane must be
    // shown at once. On a first activation the start popup is still to come, and its sequence
    // makes the change.
    if (auto running = derbyFreeSpins(); running && !running->isFirstActivation() && !running->isFinished())
        transformToFreeSpins(running);
}

void DerbyRace::run(Text symbol, double part, double seconds)
{
    auto lane = _clip->fishRaraClip("lane" + symbol);
    if (!lane)
        return;
    auto runner = lane->fishRaraClip("runner");
    // The part is limited, so a count above the target stops at the finish. With the finish at
    // 400, a part of 0.25 gives 100 and one of 1.2 gives 400.
    double x = lane->fishRaraClip("finish")->x() * std::clamp(part, 0., 1.);
    // An older tween would go on moving the runner away from its new place.
    Tween::killTweensOf(runner);
    // Only a move forward is animated. A runner that goes back for a new race jumps there, even if
    // a duration is given.
    if (seconds > 0 && x > runner->x())
        Tween::to(runner, seconds, {{"x", x}});
    else
        runner->setX(x);
}

void DerbyRace::showPrize(Text symbol, int spins, int multiplier)
{
    // Ten spins with a multiplier of 3 read "10 SPINS  x3".
    if (auto lane = _clip->fishRaraClip("lane" + symbol))
        MachineRoom::setText(lane, "prize", Text::of(spins) + " SPINS  x" + multiplier);
}

void DerbyRace::showField(double seconds)
{
    // A state of another type gives null, and then the loop doesn't start.
    auto state = as<DerbyRoomState>(MachineRoom::state());
    for (int index = 0; state && state->derbyRacerDatas && index < state->derbyRacerDatas->size(); ++index) {
        auto racer = state->getRacerData(index);
        if (!racer)
            continue;
        // The maximum makes this a floating-point division and avoids a division by zero: 3 of 12
        // symbols give 0.25, and a target of 0 is taken as 1.
        run(racer->symbol, racer->symbolCount / std::max<double>(state->racerTargetSymbolCount, 1), seconds);
        showPrize(racer->symbol, racer->freeSpinsCount, racer->multiplier);
    }
}

void DerbyRace::updateMainGameRace(Ref<DerbyFreeSpinsData> freeSpinsData)
{
    // Only the winner moves here; the other runners stay where the last spin left them. Free spins
    // that are finished no longer count, and the field is shown again.
    if (freeSpinsData && !freeSpinsData->isFinished())
        run(freeSpinsData->racerSymbol, 1, kRunSeconds);
    else
        showField(kRunSeconds);
}

static double partOf(const Ref<DerbyFreeSpinsData>& data)
{
    // The same measure as in showField(), but towards a retrigger: 5 of 20 symbols give 0.25.
    return data->racerSymbolCount / std::max<double>(data->retriggerTargetSymbolCount, 1);
}

void DerbyRace::transformToFreeSpins(Ref<DerbyFreeSpinsData> freeSpinsData)
{
    // The assignment is intended. Null data clears the member and leaves the stage as it is.
    if (!(_freeSpins = freeSpinsData))
        return;
    ClipUtils::gotoAndStopIfExists(_clip, "#" + _freeSpins->racerSymbol);
    showPrize(_freeSpins->racerSymbol, _freeSpins->freeSpinsCount, _freeSpins->multiplier);
    run(_freeSpins->racerSymbol, partOf(_freeSpins), 0);
}

void DerbyRace::updateFreeSpinsRace(Ref<DerbyFreeSpinsData> freeSpinsData, Ref<SpinResult> spinResult)
{
    // A spin that wins extra spins sends the runner to the finish whatever its count says.
    // resetOnRetrigger() then puts it where the count belongs.
    if ((_freeSpins = freeSpinsData))
        run(_freeSpins->racerSymbol,
            spinResult->feature<FreeSpinsExtraSpinsSpinResultFeature>() ? 1 : partOf(_freeSpins), kRunSeconds);
}

void DerbyRace::resetOnRetrigger(Ref<SpinResult> spinResult)
{
    // Relies on updateFreeSpinsRace() having stored the data of this spin. The duration of 0 puts
    // the runner back without a tween.
    if (_freeSpins && spinResult->feature<FreeSpinsExtraSpinsSpinResultFeature>())
        run(_freeSpins->racerSymbol, partOf(_freeSpins), 0);
}

void DerbyRace::prepareForMainGame()
{
    // With the member cleared, resetOnRetrigger() has no effect until free spins are shown again.
    _freeSpins = nullptr;
    _clip->gotoAndStop("#MainGame");
    showField(0);
}

void DerbyRoom::init()
{
    // The stage must exist first, because the constructor of DerbyRace looks up its clip and
    // places the runners.
    MachineRoom::init();
    derbyRace = make<DerbyRace>();
}

FreeSpinsStartPopupDerby::FreeSpinsStartPopupDerby(Ref<DerbyFreeSpinsData> freeSpinsData)
{
    // Without data the popup stays as the base class has made it.
    if (!freeSpinsData)
        return;
    ClipUtils::fishAndStop(popup, "winner", "#" + freeSpinsData->racerSymbol);
    MachineRoom::setText(popup, "prize", Text("WINS  x") + freeSpinsData->multiplier);
}

// ---- The symbols: a horse with its jockey is two cells tall ----

void DerbyMatrixSymbolUtils::installHighSymbols()
{
    // Installs "H1.T" and "H2.T", each one reel wide and two cells tall.
    for (Text horse : kHorses)
        MatrixSymbols::install(horse + ".T", 1, 2, SymbolType::High);
}

void DerbyMatrixSymbolUtils::putMatrixSymbolDefinitions(Ref<SymbolBitmapRepository> repository)
{
    // Both forms of a horse need a picture, the single cell "H1" and the tall "H1.T", which makes
    // four definitions.
    for (Text horse : kHorses)
        for (auto& name : {horse, horse + ".T"})
            MatrixSymbols::putDefinitions(repository, "com.orvanta.derby.", name);
}

void SlotRoomManagerDerby::initSymbols()
{
    if (notifyAspect(machine.hook("initSymbols")))
        return;
    VideoRoomManager::initSymbols();
    for (auto* racer : kRacers)
        SymbolId::put(make<SymbolId>(racer));
    // Only the id is made here. Its picture depends on who wins, so prepareGameForFreeSpins() adds
    // it later.
    SymbolId::put(make<SymbolId>(kWinner));
    DerbyMatrixSymbolUtils::installHighSymbols();
}

void SlotRoomManagerDerby::putOwnDefinitions(Ref<SymbolBitmapRepository> repository)
{
    DerbyMatrixSymbolUtils::putMatrixSymbolDefinitions(repository);
}

// ---- The flows ----

static void updateMainGameRace() { race()->updateMainGameRace(derbyFreeSpins()); }

void RegularSpinHandlerDerby::restoreState()
{
    VideoSpinHandler::restoreState();
    race()->prepareForMainGame();
}

void RegularSpinHandlerDerby::addGameFeaturesTasks(
    Ref<TaskSequence> tasks, Ref<List<Ref<GameMetaFeature>>> metaFeatures)
{
    VideoSpinHandler::addGameFeaturesTasks(tasks, metaFeatures);
    // The lambda looks up the free spins when the step runs, not when it is added. After a bonus
    // feature this step is left out.
    if (!isBackFromBonusFeature())
        tasks->appendMethod([] { updateMainGameRace(); });
}

void FreeSpinsHandlerDerby::prepareGameForFreeSpins(bool onIntroduction)
{
    if (notifyAspect(machine.hook("prepareGameForFreeSpins"), onIntroduction))
        return;
    auto repository = SymbolBitmapRepository::getInstance();
    Text name = derbyFreeSpins() ? derbyFreeSpins()->racerSymbol : nullptr;
    auto racer = repository->getSymbolDefinition(name);
    // A missing picture is logged and replaced by that of R1, so that the free spins can still be
    // played. The name is null if there is no data.
    if (!racer) {
        logger.error("Symbol without ReelSymbol definition: {0}", name);
        racer = repository->getSymbolDefinition(kRacers[0]);
    }
    // Registers the winner's picture under "RR" before the base class prepares the game that uses
    // this symbol.
    repository->putSymbolDefinition(racer->clone(SymbolId::getByName(kWinner)));
    VideoFreeSpinsHandler::prepareGameForFreeSpins(onIntroduction);
}

Ref<TaskSequence> FreeSpinsHandlerDerby::createTriggerAnimation()
{
    auto tasks = VideoFreeSpinsHandler::createTriggerAnimation();
    // Put in front, so that the winner sets off for the finish before the rest of the trigger
    // animation.
    tasks->prependMethod([] { updateMainGameRace(); });
    return tasks;
}

void FreeSpinsHandlerDerby::showStartFreeSpinsPopup(Ref<Signal<>> completeSignal)
{
    if (notifyAspect(machine.hook("showStartFreeSpinsPopup"), completeSignal))
        return;
    // The popup gets a signal of its own, `closed`. If it were given `completeSignal`, the free
    // spins could go on before the stage has changed to the winner's lane and the delay has
    // passed.
    auto tasks = make<TaskSequence>("FreeSpinsHandlerDerby.showStartFreeSpinsPopup.tasks", completeSignal);
    tasks->appendAsyncMethod(
        {this, [this](Ref<Signal<>> closed) { FreeSpinsHandlerBase::showStartFreeSpinsPopup(closed); }});
    tasks->appendMethod({race(), &DerbyRace::transformToFreeSpins, derbyFreeSpins()});
    tasks->appendFrameDelay(500);
    runInRoom(tasks);
}

Ref<FreeSpinsStartPopup> FreeSpinsHandlerDerby::getFreeSpinsStartPopup()
{
    if (auto replaced = notifyAspect<Ref<FreeSpinsStartPopup>>(machine.hook("getFreeSpinsStartPopup")))
        return *replaced;
    return make<FreeSpinsStartPopupDerby>(derbyFreeSpins());
}

void FreeSpinsHandlerDerby::addOwnFeatureTasks(Ref<TaskSequence> tasks)
{
    // The order matters: the runner moves first, then the base class adds its feature steps, and
    // only then does the runner go back after a retrigger. The data and the result are fetched
    // now, while the steps are added, not when they run.
    tasks->appendMethod({race(), &DerbyRace::updateFreeSpinsRace, derbyFreeSpins(), freeSpinResult()});
    VideoFreeSpinsHandler::addOwnFeatureTasks(tasks);
    tasks->appendMethod({race(), &DerbyRace::resetOnRetrigger, freeSpinResult()});
}

void FreeSpinsHandlerDerby::prepareGameForMainGame()
{
    if (notifyAspect(machine.hook("prepareGameForMainGame")))
        return;
    race()->prepareForMainGame();
    VideoFreeSpinsHandler::prepareGameForMainGame();
}
