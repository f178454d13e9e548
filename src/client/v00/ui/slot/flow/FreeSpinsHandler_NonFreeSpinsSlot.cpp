/*
 * Assembles the steps of server-given free spins as task sequences: feature tasks, a win display
 * that depends on the size of the win, and the transition back to the main game. Nearly every
 * method first asks an aspect hook, which can supply the result or take over the call, so the code
 * below it is only the default. A big win mutes the background music and keeps its volume in
 * freeSpinsBackgroundOriginalVolume until a later step, or clearCurrentResultFlow after a
 * cancellation, brings it back.
 */
#include "v00/ui/slot/flow/FreeSpinsHandler_NonFreeSpinsSlot.h"

#include "common/sound/SoundDefinition.h"
#include "common/tasks/TaskSequence.h"
#include "common/utils/AspectHooks.h"
#include "data/lobby/RoomState.h"
#include "data/slot/SpinResult.h"
#include "data/slot/WinScale.h"
#include "v00/data/slot/SlotSoundRole.h"
#include "v00/ui/slot/ISlotMainStage.h"
#include "v00/ui/slot/controls/SlotControlPanel.h"
#include "v00/ui/slot/freespins/FreeSpinsEndedPopup.h"
#include "v00/ui/slot/matches/MatchesMenuPanel.h"
#include "v00/ui/slot/sound/SlotSoundPlayer.h"
#include "v00/ui/slot/win/BigWinAnimationTask.h"

using Handler = FreeSpinsHandler_NonFreeSpinsSlot;

static Ref<SoundDefinition> music()
{
    return SlotSoundPlayer::instance()->getSound(SlotSoundRole::FreeSpinsBackground);
}

Ref<Class> FreeSpinsHandler_NonFreeSpinsSlot::showcaseClass()
{
    // A class supplied by a hook wins over the stored one, which stays untouched.
    return notifyAspect<"FreeSpinsHandler_NonFreeSpinsSlot.showcaseClass", Ref<Class>>(this).value_or(_showcaseClass);
}

void FreeSpinsHandler_NonFreeSpinsSlot::setShowcaseClass(Ref<Class> showcaseClass)
{
    // The getter asks a hook of the same name but passes no class. If a hook takes the value here,
    // the field keeps its old one.
    if (!notifyAspect<"FreeSpinsHandler_NonFreeSpinsSlot.showcaseClass">(this, showcaseClass))
        _showcaseClass = showcaseClass;
}

// ---- The beginning ----

Ref<ITask> FreeSpinsHandler_NonFreeSpinsSlot::getPreIntroductionTasks()
{
    if (auto replaced = notifyAspect<"FreeSpinsHandler_NonFreeSpinsSlot.getPreIntroductionTasks", Ref<ITask>>(this))
        return *replaced;
    // The introduction is preceded by the same kind of feature tasks that
    // createNonCancellableTasks supplies for a spin.
    return createWideFeaturesTaskSequence();
}

Ref<TaskSequence> FreeSpinsHandler_NonFreeSpinsSlot::createWideFeaturesTaskSequence()
{
    if (auto replaced =
            notifyAspect<"FreeSpinsHandler_NonFreeSpinsSlot.createWideFeaturesTaskSequence", Ref<TaskSequence>>(this))
        return *replaced;
    auto tasks = make<TaskSequence>();
    addGameFeaturesTasks(tasks);
    return tasks;
}

void FreeSpinsHandler_NonFreeSpinsSlot::restoreFreeSpinsViewState()
{
    if (notifyAspect<"FreeSpinsHandler_NonFreeSpinsSlot.restoreFreeSpinsViewState">(this))
        return;
    // The music starts before the base class restores its view. A hook that handles the call
    // suppresses both.
    SlotSoundPlayer::instance()->playSoundInfinitely(SlotSoundRole::FreeSpinsBackground);
    FreeSpinsHandlerDefault::restoreFreeSpinsViewState();
}

void FreeSpinsHandler_NonFreeSpinsSlot::gotoFreeSpinsContinue(Ref<Signal<>> completeSignal)
{
    if (notifyAspect<"FreeSpinsHandler_NonFreeSpinsSlot.gotoFreeSpinsContinue">(this, completeSignal))
        return;
    slotMainStage()->slotControlPanel()->changeControlPanelMode(false);
    if (auto matchesMenu = slotMainStage()->matchesMenuPanel())
        matchesMenu->setVisible(false);
    // Nothing above is waited for, so completion is reported at once. A hook that takes over the
    // call receives the signal and with it the duty to dispatch it.
    completeSignal->dispatch();
}

// ---- Each spin ----

void FreeSpinsHandler_NonFreeSpinsSlot::clearCurrentResultFlow()
{
    // The volume field is NaN again after a display that ran to its end, so the check below acts
    // only if the restoring step was never reached.
    FreeSpinsHandlerDefault::clearCurrentResultFlow();
    // If the display of a big win is cancelled, the volume wasn't restored.
    if (!std::isnan(freeSpinsBackgroundOriginalVolume))
        restoreBackgroundSound();
}

void FreeSpinsHandler_NonFreeSpinsSlot::beforeSpinStarting(Ref<Signal<>> completeSignal)
{
    if (!notifyAspect<"FreeSpinsHandler_NonFreeSpinsSlot.beforeSpinStarting">(this, completeSignal))
        FreeSpinsHandlerDefault::beforeSpinStarting(completeSignal);
}

Ref<TaskSequence> FreeSpinsHandler_NonFreeSpinsSlot::createNonCancellableTasks()
{
    if (auto replaced =
            notifyAspect<"FreeSpinsHandler_NonFreeSpinsSlot.createNonCancellableTasks", Ref<TaskSequence>>(this))
        return *replaced;
    return createWideFeaturesTaskSequence();
}

// Only builds the steps; they run later. The win scale and the showcase class are read now, so a
// change made after this call affects the next sequence.
Ref<TaskSequence> FreeSpinsHandler_NonFreeSpinsSlot::createWinTaskSequence()
{
    if (auto replaced =
            notifyAspect<"FreeSpinsHandler_NonFreeSpinsSlot.createWinTaskSequence", Ref<TaskSequence>>(this))
        return *replaced;
    auto tasks = make<TaskSequence>("FreeSpinsHandler_NonFreeSpinsSlot.createWinTaskSequence.tasks");
    tasks->appendMethod({this, &Handler::enableSpinButton});
    // The two branches differ in order: a big win plays its sound and animation first and shows
    // the amount last, while a smaller one shows the amount first and then its sound and symbols.
    if (currentSpinResult()->getWinScale()->isBigOrAbove()) {
        tasks->appendMethod({this, &Handler::playBigWinSound});
        tasks->appendTask(make<GenericWinAnimationTask_Mechanic>());
        tasks->appendMethod({this, &Handler::restoreBackgroundSound});
        tasks->appendMethod({this, &Handler::updateSlotViewsWithWinAmount, true, NaN});
    } else {
        tasks->appendMethod({this, &Handler::updateSlotViewsWithWinAmount, true, NaN});
        tasks->appendMethod({this, &Handler::playSoundByWinScale, true});
        // Kept in a local so that the hook behind the getter is asked once. The class must create
        // an ITask.
        auto showcase = showcaseClass();
        tasks->appendTask(showcase ? as<ITask>(showcase->newInstance()) : createToggleSequence());
    }
    return tasks;
}

void FreeSpinsHandler_NonFreeSpinsSlot::playBigWinSound()
{
    if (notifyAspect<"FreeSpinsHandler_NonFreeSpinsSlot.playBigWinSound">(this))
        return;
    SlotSoundPlayer::instance()->playSound(SlotSoundRole::WinBig);
    // Without music the field stays NaN, which turns the later restoring step into a no-op.
    if (!music())
        return;
    // Must be read before the fade starts. With music at 0.6, the field becomes 0.6 and the volume
    // goes to 0; restoring then fades to 0.6 and sets the field to NaN.
    freeSpinsBackgroundOriginalVolume = music()->volume();
    tweenBackgroundVolume(0);
}

void FreeSpinsHandler_NonFreeSpinsSlot::restoreBackgroundSound()
{
    // Reading and clearing happen together, so a second call passes NaN and changes nothing.
    if (!notifyAspect<"FreeSpinsHandler_NonFreeSpinsSlot.restoreBackgroundSound">(this))
        tweenBackgroundVolume(std::exchange(freeSpinsBackgroundOriginalVolume, NaN));
}

void FreeSpinsHandler_NonFreeSpinsSlot::tweenBackgroundVolume(double targetVolume)
{
    if (notifyAspect<"FreeSpinsHandler_NonFreeSpinsSlot.tweenBackgroundVolume">(this))
        return;
    if (music() && !std::isnan(targetVolume))
        music()->tweenVolume(0.1, targetVolume);
}

// ---- The end ----

void FreeSpinsHandler_NonFreeSpinsSlot::endFreeSpinFeature()
{
    if (notifyAspect<"FreeSpinsHandler_NonFreeSpinsSlot.endFreeSpinFeature">(this))
        return;
    // The popup comes first, and the free spins controls are hidden before the main game's
    // controls return. onFreeSpinEndTransitionComplete is last, so it finds the main controls
    // already requested.
    auto tasks = make<TaskSequence>("FreeSpinsHandler_NonFreeSpinsSlot.endFreeSpinFeature.tasks");
    turn([&] { tasks->appendTask(createFreeSpinsEndPopup()); });
    tasks->appendMethod({this, &Handler::playFreeSpinsEndTransitionSound});
    tasks->appendAsyncMethod({this, &Handler::beforePlayingEndTransition});
    tasks->appendMethod({this, [this] { slotMainStage()->resetAndHideFreeSpinsControls(); }});
    // The introduction has hidden the controls.
    tasks->appendMethod(
        {this, [this] { slotMainStage()->createMainGameControlsVisibilityTask(true, true)->execute(); }});
    tasks->appendMethod({this, &Handler::onFreeSpinEndTransitionComplete});
    // The hook gets the assembled sequence before it starts. If it handles the call, running the
    // sequence is left to it.
    if (!notifyAspect<"FreeSpinsHandler.endFreeSpinFeature">(tasks))
        runTransition(tasks);
}

Ref<ITask> FreeSpinsHandler_NonFreeSpinsSlot::createFreeSpinsEndPopup()
{
    if (auto replaced = notifyAspect<"FreeSpinsHandler_NonFreeSpinsSlot.createFreeSpinsEndPopup", Ref<ITask>>(this))
        return *replaced;
    return make<FreeSpinsEndedPopup_NonFreeSpinsSlot>(roomState()->freeSpinsData);
}
