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

// Builds the sequence that displays one win, step by step. A step that fails is skipped.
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
    // Adds a step that calls the function. The step ends when the function dispatches the signal that it receives as
    // its first argument.
    void installAsyncMethod(AnyFunction function) { installAsyncMethodWithParams(function, nullptr); }
    void installAsyncMethodWithParams(AnyFunction function, Ref<Array> params);
    // Adds a step that plays the sound for `role`, or by default the one that suits the size of the win. Returns the
    // role.
    Text installSoundPlayback(Text role = nullptr, bool isWinSound = true);

    // ---- Painters ----
    // Adds a step that presents the best line of each winning symbol.
    void installShowCase();
    // Adds a step that displays every payout, each for `displayMs`. `configurator` is called with each painter before
    // it is used.
    void installToggle(bool scaleSymbols, bool animateSymbols, int displayMs, bool useDimmer = true,
        Function<void(Ref<ToggleWinFeaturePainter>)> configurator = nullptr);
    void installAnimatedPainter(Ref<SpinResultFeature> feature, bool centered);
    void installHighlight(Ref<IHighlighterFactory> highlighterFactory);
    // Adds a step that darkens the reels. They stay dark when the sequence has ended.
    void installDimmer();
    // Adds a step that executes the painters simultaneously, or one after the other if `inSequence` is true. All are
    // uninstalled when the last has completed.
    void installPainters(Ref<Painters> painters, Text name, bool verbose = false, bool inSequence = false);
    // Add steps that introduce features of the result. They do nothing unless a subclass overrides
    // installIntroductions().
    void installIntroduction(Ref<SpinResultFeature> feature);
    virtual void installIntroductions(
        Ref<List<Ref<SpinResultFeature>>> /*features*/ = nullptr, int /*duration*/ = 750, bool /*force*/ = false)
    {
    }

    // ---- The finished sequence ----
    Ref<TaskSequence> getSequence() const { return sequence; }
    void addCompleteSignal(Ref<Signal<>> signal);
    void addCompleteFunction(Function<void()> function);

    // ---- Sounds of wins, which stop when the next spin starts ----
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
