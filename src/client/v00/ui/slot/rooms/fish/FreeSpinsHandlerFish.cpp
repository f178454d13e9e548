/*
 * Runs the free spins from their introduction to the return to the main game. The introduction's
 * clip and button are found first; then a task sequence shows the clip, plays the stage's
 * transition, waits for the button, stops the looping sound and plays the clip out. The members
 * for the clip, the button, its signal and the early press carry the state between these steps,
 * and releaseIntro() resets them. At the end, a second sequence prepares the main game, plays the
 * closing transition and brings the controls back. Where a method asks a hook of the machine
 * first, an answer replaces the rest of it.
 */
#include "v00/ui/slot/rooms/fish/FreeSpinsHandlerFish.h"

#include "common/gui/ContainerUtils.h"
#include "common/gui/SmartButton.h"
#include "common/sound/SoundDefinition.h"
#include "common/tasks/TaskSequence.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/ClipUtils.h"
#include "common/utils/timeout/InvokeLaterInRoom.h"
#include "data/slot/FreeSpinsData.h"
#include "starpak/ui/RaraClip.h"
#include "v00/ui/slot/ISlotMainStage.h"
#include "v00/ui/slot/controls/BetControlPanel.h"
#include "v00/ui/slot/controls/SlotMessageArea.h"
#include "v00/ui/slot/controls/SlotMessageAreaMessagesHelper.h"
#include "v00/ui/slot/rooms/fish/FishMachine.h"
#include "v00/ui/slot/sound/SlotSoundPlayer.h"

static void play(const Text& role) { SlotSoundPlayer::instance()->playSound(role); }

// ---- The introduction ----

Ref<TaskSequence> FreeSpinsHandlerFish::createFreeSpinsIntroductionSequence()
{
    if (auto replaced = notifyAspect<Ref<TaskSequence>>(machine.hook("createFreeSpinsIntroductionSequence")))
        return *replaced;
    auto stage = slotMainStage()->mainRaraClip();
    ClipUtils::gotoAndStopIfExists(stage, "#BeforeIntroduction");
    // Both are looked up before the base class builds its sequence, since the transition task puts
    // intro into its steps. A missing clip leaves both null, which makeTransVisible() and
    // waitForButtonClick() allow for.
    intro = stage->fishRaraClip("resizableAsset_Intro");
    startButton = intro ? intro->fishSmartButton("startButton") : nullptr;
    if (intro)
        intro->setVisible(false);
    return VideoFreeSpinsHandler::createFreeSpinsIntroductionSequence();
}

void FreeSpinsHandlerFish::beforeFreeSpinsIntroductionStarting()
{
    if (notifyAspect(machine.hook("beforeFreeSpinsIntroductionStarting")))
        return;
    VideoFreeSpinsHandler::beforeFreeSpinsIntroductionStarting();
    // The loop is due at nine tenths of the transition sound, so that it sets in before that sound
    // has ended: a length of 5000 gives a delay of 4500. Without the sound there is no timeout,
    // and so no loop.
    if (auto transition = SlotSoundPlayer::instance()->getSound("FreeSpinsTransition");
        transition && transition->sound())
        _loopTimeout = invokeLaterInRoom(
            {this, &FreeSpinsHandlerFish::playTransitionLoopSound}, toInt32(0.9 * transition->sound()->length()));
}

void FreeSpinsHandlerFish::playTransitionLoopSound()
{
    if (!notifyAspect(machine.hook("playTransitionLoopSound")))
        SlotSoundPlayer::instance()->playSoundInfinitely("FreeSpinsTransitionLoop");
}

Ref<ITask> FreeSpinsHandlerFish::getPlayFreeSpinsTransitionTask()
{
    if (auto replaced = notifyAspect<Ref<ITask>>(machine.hook("getPlayFreeSpinsTransitionTask")))
        return *replaced;
    auto tasks = make<TaskSequence>("FreeSpinsHandlerFish.getPlayFreeSpinsTransitionTask.tasks");
    // A failing step is skipped, so that trouble with a clip does not keep the player from the
    // free spins.
    tasks->setSkipsFailures(true);
    tasks->appendMethod({this, &FreeSpinsHandlerFish::makeTransVisible});
    tasks->appendTask(VideoFreeSpinsHandler::getPlayFreeSpinsTransitionTask());
    tasks->appendAsyncMethod({this, &FreeSpinsHandlerFish::waitForButtonClick});
    tasks->appendMethod({this, &FreeSpinsHandlerFish::fadeOutTransitionLoopSound});
    tasks->appendClipPlay(intro, "#Intro_Out");
    tasks->appendMethod({this, &FreeSpinsHandlerFish::onIntroOutroComplete});
    return tasks;
}

void FreeSpinsHandlerFish::makeTransVisible()
{
    if (notifyAspect(machine.hook("makeTransVisible")) || !intro)
        return;
    ContainerUtils::updateSmartTextFieldNumber(intro, "freeSpinsLabel", freeSpinsData()->spinsRemaining);
    intro->setVisible(true);
    ClipUtils::gotoAndPlayIfExists(intro, "#Intro_In");
    // It can be pressed while the stage still plays its transition.
    if (startButton)
        startButton->clicked()->addOnce(this, [this] { _wasStartPressed = true; });
}

void FreeSpinsHandlerFish::waitForButtonClick(Ref<Signal<>> completeSignal)
{
    // A hook that answers takes over completeSignal too and must dispatch it, or the sequence
    // stays at this step.
    if (notifyAspect(machine.hook("waitForButtonClick"), completeSignal))
        return;
    if (!startButton)
        return completeSignal->dispatch();
    // Must be set before the check below, as onStartButtonClicked() dispatches it at once if the
    // button was pressed during the transition.
    startButtonSignal = completeSignal;
    if (_wasStartPressed)
        return onStartButtonClicked();
    startButton->clicked()->addOnce(this, &FreeSpinsHandlerFish::onStartButtonClicked);
    startButton->mouseOver()->add(this, &FreeSpinsHandlerFish::onStartButtonOver);
}

void FreeSpinsHandlerFish::onStartButtonOver()
{
    if (!notifyAspect(machine.hook("onStartButtonOver")))
        play("FreeSpinsStartPopupOver");
}

void FreeSpinsHandlerFish::onStartButtonClicked()
{
    if (notifyAspect(machine.hook("onStartButtonClicked")))
        return;
    play("FreeSpinsStartPopupClick");
    // Both members are emptied before the calls. The dispatch lets the sequence go on, and
    // releaseIntro() must not find a button that is already destroyed.
    std::exchange(startButton, nullptr)->destroy();
    std::exchange(startButtonSignal, nullptr)->dispatch();
}

void FreeSpinsHandlerFish::fadeOutTransitionLoopSound()
{
    if (notifyAspect(machine.hook("fadeOutTransitionLoopSound")))
        return;
    // A player who presses early can get here before the loop has begun. Without the cancel, the
    // timeout would start the endless sound after it was stopped.
    if (auto timeout = std::exchange(_loopTimeout, nullptr))
        timeout->cancel();
    SlotSoundPlayer::instance()->stopSound("FreeSpinsTransitionLoop", 1);
}

void FreeSpinsHandlerFish::onIntroOutroComplete()
{
    if (!notifyAspect(machine.hook("onIntroOutroComplete")))
        releaseIntro();
}

// Called after the clip has played out and again from destroy(), so it copes with members that are
// already null. A wait still open is dropped without a dispatch. The early press is forgotten, or
// the next introduction would not wait for its button.
void FreeSpinsHandlerFish::releaseIntro()
{
    if (auto button = std::exchange(startButton, nullptr))
        button->destroy();
    startButtonSignal = nullptr;
    _wasStartPressed = false;
    intro = nullptr;
}

// Says no unless a hook answers. The wait for the button in the transition task does not ask this
// method.
bool FreeSpinsHandlerFish::hasStartPopup() { return notifyAspect<bool>(machine.hook("hasStartPopup")).value_or(false); }

void FreeSpinsHandlerFish::destroy()
{
    releaseIntro();
    VideoFreeSpinsHandler::destroy();
}

// ---- The free spins ----

void FreeSpinsHandlerFish::restoreFreeSpinsViewState()
{
    if (notifyAspect(machine.hook("restoreFreeSpinsViewState")))
        return;
    VideoFreeSpinsHandler::restoreFreeSpinsViewState();
    FishFloatingWildHelper::restoreState();
}

void FreeSpinsHandlerFish::addOwnFeatureTasks(Ref<TaskSequence> tasks)
{
    tasks->appendTask(make<FishFreeSpinsExtraSpinsTask>(freeSpinResult(), slotReelsManager));
}

// ---- Their end ----

void FreeSpinsHandlerFish::endFreeSpinFeature()
{
    if (notifyAspect(machine.hook("endFreeSpinFeature")))
        return;
    auto tasks = make<TaskSequence>("FreeSpinsHandlerFish.endFreeSpinFeature.tasks");
    tasks->appendMethod({this, &FreeSpinsHandlerFish::prepareGameForMainGame});
    tasks->appendTask(
        buildSteps({this, [this] { return Ref<TaskSequence>(make<FishFreeSpinsEndedTransition>(freeSpinsData())); }}));
    tasks->appendMethod({this, &FreeSpinsHandlerFish::performAfterTransition});
    // The complete sequence is offered to the listeners first and runs here only if they leave it.
    if (!notifyAspect<"FreeSpinsHandler.endFreeSpinFeature">(tasks))
        runTransition(tasks);
}

void FreeSpinsHandlerFish::prepareGameForMainGame()
{
    if (notifyAspect(machine.hook("prepareGameForMainGame")))
        return;
    VideoFreeSpinsHandler::prepareGameForMainGame();
    FishRoom::instance()->freeSpinsMultiplierManager->hideView();
}

void FreeSpinsHandlerFish::performAfterTransition()
{
    if (notifyAspect(machine.hook("performAfterTransition")))
        return;
    turn([this] {
        auto stage = slotMainStage();
        fadeOutSlotControlPanel();
        ClipUtils::gotoAndStopIfExists(stage->mainRaraClip(), "main-game");
        stage->resetAndHideFreeSpinsControls();
        // The introduction has hidden them.
        stage->createMainGameControlsVisibilityTask(true, true)->execute();
        stage->slotMessageArea()->messagesHelper()->setFreeSpinsEndedMessage();
        stage->betControlPanel()->updateFromModel();
    });
    onFreeSpinEndTransitionComplete();
    FishFloatingWildHelper::restoreState();
}
