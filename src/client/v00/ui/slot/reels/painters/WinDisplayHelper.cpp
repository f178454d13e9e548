/*
 * Collects the steps of a win display in one TaskSequence, which runs only when the caller
 * executes it. Apart from the lone dimmer of installDimmer(), painters go through
 * installPainters(), which appends two groups: one that executes them and one that uninstalls
 * them. A sound step finds and plays its sound when its turn comes, and records it in a static
 * list. All helpers share that list, so stopPlayingSounds() needs no particular instance.
 */
#include "v00/ui/slot/reels/painters/WinDisplayHelper.h"

#include "common/sound/SoundDefinition.h"
#include "common/tasks/TaskRace.h"
#include "common/tasks/TaskSequence.h"
#include "data/slot/SpinResult.h"
#include "data/slot/SpinResultFeatures.h"
#include "v00/ui/slot/ISlotRoomManager.h"
#include "v00/ui/slot/SlotMachinePm.h"
#include "v00/ui/slot/SlotRoomManager.h"
#include "v00/ui/slot/SlotRoomSignals.h"
#include "v00/ui/slot/reels/painters/AnimatedPainter.h"
#include "v00/ui/slot/reels/painters/DimmerPainter.h"
#include "v00/ui/slot/reels/painters/HighlightWinFeaturePainter.h"
#include "v00/ui/slot/reels/painters/IWinPainterHelper.h"
#include "v00/ui/slot/reels/painters/ShowcaseWinFeaturePainter.h"
#include "v00/ui/slot/reels/painters/SpinResultFeatureUtils.h"
#include "v00/ui/slot/reels/painters/ToggleWinFeaturePainter.h"
#include "v00/ui/slot/sound/SlotSoundPlayer.h"
#include "v00/ui/slot/win/GameControllerUtils.h"

static Ref<WinDisplayHelper::Painters> paintersOf(std::initializer_list<Ref<UninstalledTask>> painters)
{
    return make<WinDisplayHelper::Painters>(painters);
}

WinDisplayHelper::WinDisplayHelper(
    Ref<ISlotReelsManager> slotReelsManager, Ref<SlotMachinePm> slotPm, Ref<SpinResult> spinResult)
    : slotReelsManager(slotReelsManager), slotPm(slotPm), spinResult(spinResult), sequence(make<TaskSequence>())
{
    // With this, the group that uninstalls painters still gets its turn after the group that
    // executes them has failed.
    sequence->setSkipsFailures(true);
}

// ---- Steps of any kind ----

void WinDisplayHelper::installTask(Ref<ITask> task) { sequence->appendTask(task); }

void WinDisplayHelper::installMethodWithParams(AnyFunction function, Ref<Array> params)
{
    sequence->appendMethod(function, params);
}

void WinDisplayHelper::installAsyncMethodWithParams(AnyFunction function, Ref<Array> params)
{
    sequence->appendAsyncMethod(function, params);
}

Text WinDisplayHelper::installSoundPlayback(Text role, bool isWinSound)
{
    // The role is chosen now, so that it can be returned, but the sound itself is looked up when
    // the step runs.
    if (role.isNull())
        role = GameControllerUtils::findBestSound(spinResult);
    sequence->appendMethod([](Text role, bool isWinSound) { playSound(role, isWinSound); }, {role, isWinSound});
    return role;
}

void WinDisplayHelper::playSound(Text role, bool isWinSound)
{
    auto sound = SlotSoundPlayer::instance()->getSound(role);
    if (!sound)
        return;
    // The signal goes out before play(), so its listeners can act before the sound starts.
    if (isWinSound)
        SlotRoomManager::instance->signals()->winSoundPlaybackStarting()->dispatch(sound);
    sound->play();
    addToPlayingSounds(sound);
}

// ---- Painters ----

void WinDisplayHelper::installShowCase()
{
    for (auto line : findShowCaseLines())
        installPainters(createSingleLineShowcasePainters(line), "show case", true);
}

// Keeps the first payout of each paying symbol, so the order of the result's list decides which
// line is shown. For payouts with the symbols A, B, A, it returns the first two.
Ref<WinDisplayHelper::Payouts> WinDisplayHelper::findShowCaseLines()
{
    auto lines = make<Payouts>();
    for (auto payout : spinResult->getPayoutSpinResultFeatures())
        if (std::ranges::none_of(
                lines->items(), [&](auto& line) { return line->payingSymbol == payout->payingSymbol; }))
            lines->push(payout);
    return lines;
}

Ref<WinDisplayHelper::Painters> WinDisplayHelper::createSingleLineShowcasePainters(Ref<PayoutSpinResultFeature> feature)
{
    // The qualified name bypasses virtual dispatch. An override of
    // createMultiLineShowcasePainters() therefore has no effect on single lines, and it can call
    // this method without endless recursion.
    return WinDisplayHelper::createMultiLineShowcasePainters(make<Payouts>(std::vector{feature}));
}

Ref<WinDisplayHelper::Painters> WinDisplayHelper::createMultiLineShowcasePainters(Ref<Payouts> features)
{
    auto painters = paintersOf({make<DimmerPainter>(slotReelsManager)});
    auto factory = SlotRoomManager::instance->getWinPainterHelper();
    for (auto feature : features)
        painters->push(factory->createShowcaseWinFeaturePainter(slotReelsManager, spinResult, feature, nullptr));
    return painters;
}

void WinDisplayHelper::installToggle(bool scaleSymbols, bool animateSymbols, int displayMs, bool useDimmer,
    Function<void(Ref<ToggleWinFeaturePainter>)> configurator)
{
    for (auto payout : spinResult->getPayoutSpinResultFeatures()) {
        auto toggle = SlotRoomManager::instance->getWinPainterHelper()->createToggleWinFeaturePainter(
            slotReelsManager, spinResult, scaleSymbols, animateSymbols, displayMs, payout, nullptr);
        // This runs while the sequence is being built, not when the payout's turn comes.
        if (configurator)
            configurator(toggle);
        // Each payout gets its own pair of groups, and its own dimmer if one is wanted, so the
        // payouts appear one after the other. Three payouts add six groups to the sequence.
        installPainters(
            useDimmer ? paintersOf({make<DimmerPainter>(slotReelsManager), toggle}) : paintersOf({toggle}), "toggle");
    }
}

void WinDisplayHelper::installAnimatedPainter(Ref<SpinResultFeature> feature, bool centered)
{
    auto symbol = make<AnimatedPainter>(slotReelsManager, spinResult, feature, centered);
    installPainters(paintersOf({make<DimmerPainter>(slotReelsManager), symbol}), "featurePainters");
}

void WinDisplayHelper::installHighlight(Ref<IHighlighterFactory> highlighterFactory)
{
    auto highlight = make<HighlightWinFeaturePainter>(slotReelsManager, spinResult, highlighterFactory);
    installPainters(paintersOf({highlight}), "highlighter");
}

void WinDisplayHelper::installDimmer() { installTask(make<DimmerPainter>(slotReelsManager)); }

void WinDisplayHelper::installPainters(Ref<Painters> painters, Text name, bool verbose, bool inSequence)
{
    // The name tells the two groups apart: "toggle" becomes "toggle - installing painters" and
    // "toggle - uninstalling painters".
    Text installName = name + " - installing painters";
    Ref<AbstractTaskAggregator> installing;
    if (inSequence)
        installing = make<TaskSequence>(installName);
    else
        installing = make<TaskRace>(installName);
    // `inSequence` affects only the first group. The painters are removed together in either case.
    Ref<AbstractTaskAggregator> uninstalling = make<TaskRace>(name + " - uninstalling painters");
    for (auto painter : painters) {
        installing->appendTask(painter);
        uninstalling->appendMethod([](Ref<UninstalledTask> installed) { installed->uninstall(); }, {painter});
    }
    // The order of this list matters: the main sequence runs its tasks in the order in which they
    // were appended, and the painters must have been executed before they are uninstalled.
    for (auto group : {installing, uninstalling}) {
        group->setVerbose(verbose);
        installTask(group);
    }
}

void WinDisplayHelper::installIntroduction(Ref<SpinResultFeature> feature)
{
    // The omitted arguments take their defaults from the declaration in this class, 750 and false,
    // even if an override declares others.
    installIntroductions(feature->asVector());
}

// ---- The whole ----

void WinDisplayHelper::addCompleteSignal(Ref<Signal<>> signal) { addCompleteFunction({signal, &Signal<>::dispatch}); }

void WinDisplayHelper::addCompleteFunction(Function<void()> function)
{
    // The function is dropped after its first call, so it doesn't run again if the sequence
    // completes a second time.
    sequence->getCompleteSignal()->addOnce(function);
}

// ---- The sounds of wins ----

Ref<List<Ref<SoundDefinition>>> WinDisplayHelper::winDisplaySounds()
{
    // stopPlayingSounds() resets the list to null, so it is created again on demand.
    if (!_winDisplaySounds)
        _winDisplaySounds = make<List<Ref<SoundDefinition>>>();
    return _winDisplaySounds;
}

// This class removes sounds only all at once, in stopPlayingSounds(), so the list can contain some
// that have already ended. Null is ignored.
void WinDisplayHelper::addToPlayingSounds(Ref<SoundDefinition> sound)
{
    if (sound)
        winDisplaySounds()->push(sound);
}

void WinDisplayHelper::stopPlayingSounds()
{
    // The list is detached before the loop. A sound that is added while others are being stopped
    // goes into a new list and doesn't disturb the iteration.
    if (auto sounds = std::exchange(_winDisplaySounds, nullptr))
        for (auto sound : sounds)
            sound->stop();
}

double WinDisplayHelper::higherFirstCompare(Ref<PayoutSpinResultFeature> x, Ref<PayoutSpinResultFeature> y)
{
    return PayoutSpinResultFeature::compareDesc(x, y);
}
