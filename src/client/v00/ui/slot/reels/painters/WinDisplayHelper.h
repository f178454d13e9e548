#pragma once

#include "runtime/Runtime.h"

class IHighlighterFactory;
class ISlotReelsManager;
class ITask;
class PayoutSpinResultFeature;
class SlotMachinePm;
class SoundDefinition;
class SpinResult;
class SpinResultFeature;
class TaskSequence;
class ToggleWinFeaturePainter;
class UninstalledTask;

// Puts the show of one win together, step by step. A step that fails is left out.
//
//     auto display = createWinDisplayHelper();
//     display->installSoundPlayback();
//     display->installShowCase();
//     winDisplayManager->play(display->getSequence());
class WinDisplayHelper : public Object {
    CLASS()
public:
    using Painters = List<Ref<UninstalledTask>>;
    using Payouts = List<Ref<PayoutSpinResultFeature>>;

    WinDisplayHelper(Ref<ISlotReelsManager> slotReelsManager, Ref<SlotMachinePm> slotPm, Ref<SpinResult> spinResult);

    // ---- Steps of any kind ----
    void installTask(Ref<ITask> task);
    void installMethod(AnyFunction function) { installMethodWithParams(function, nullptr); }
    void installMethodWithParams(AnyFunction function, Ref<Array> params);
    // The function gets a signal first, and ends the step by dispatching it.
    void installAsyncMethod(AnyFunction function) { installAsyncMethodWithParams(function, nullptr); }
    void installAsyncMethodWithParams(AnyFunction function, Ref<Array> params);
    // Without a role, that for the size of the win. Answers the role.
    Text installSoundPlayback(Text role = nullptr, bool isWinSound = true);

    // ---- Painters ----
    // The best line of each symbol.
    void installShowCase();
    // Every payout, for so many milliseconds. The configurator is given each painter.
    void installToggle(bool scaleSymbols, bool animateSymbols, int displayMs, bool useDimmer = true,
        Function<void(Ref<ToggleWinFeaturePainter>)> configurator = nullptr);
    void installAnimatedPainter(Ref<SpinResultFeature> feature, bool centered);
    void installHighlight(Ref<IHighlighterFactory> highlighterFactory);
    // It stays.
    void installDimmer();
    // Side by side, or one after another; all are uninstalled when the last has completed.
    void installPainters(Ref<Painters> painters, Text name, bool verbose = false, bool inSequence = false);
    // These show nothing unless a subclass does.
    void installIntroduction(Ref<SpinResultFeature> feature);
    virtual void installIntroductions(
        Ref<List<Ref<SpinResultFeature>>> /*features*/ = nullptr, int /*duration*/ = 750, bool /*force*/ = false)
    {
    }

    // ---- The whole ----
    Ref<TaskSequence> getSequence() const { return sequence; }
    void addCompleteSignal(Ref<Signal<>> signal);
    void addCompleteFunction(Function<void()> function);

    // ---- The sounds of wins, which the next spin silences ----
    PROPERTY static Ref<List<Ref<SoundDefinition>>> winDisplaySounds();
    static void addToPlayingSounds(Ref<SoundDefinition> sound);
    static void stopPlayingSounds();

    static double higherFirstCompare(Ref<PayoutSpinResultFeature> x, Ref<PayoutSpinResultFeature> y);

    Ref<ISlotReelsManager> slotReelsManager;
    Ref<SlotMachinePm> slotPm;

protected:
    virtual Ref<Payouts> findShowCaseLines();
    virtual Ref<Painters> createSingleLineShowcasePainters(Ref<PayoutSpinResultFeature> feature);
    virtual Ref<Painters> createMultiLineShowcasePainters(Ref<Payouts> features);

    Ref<SpinResult> spinResult;
    Ref<TaskSequence> sequence;

private:
    static void playSound(Text role, bool isWinSound);

    static inline Ref<List<Ref<SoundDefinition>>> _winDisplaySounds;
};
