/*
 * Pauses a clip and builds a task sequence whose last step lets it play on. The step before it
 * waits for another clip, a shared signal or a button's click. All three commands first notify the
 * same aspect, and do nothing more if it returns true, so a hook can replace the waiting.
 */
#include "starpak/externalCommands/WaitCommands.h"

#include "HostGame.h"
#include "OrvixEnvironment.h"
#include "common/gui/SmartButton.h"
#include "common/tasks/SignalBasedTask.h"
#include "common/tasks/TaskSequence.h"
#include "common/utils/AspectHooks.h"
#include "starpak/ui/ClipPause.h"
#include "starpak/utils/ObjectPaths.h"
#include "starpak/utils/RaraClipSharedSignal.h"

WaitForCommand::WaitForCommand(Text label)
{
    LabelPieces pieces(label, ">");
    _path = pieces[1];
    _frameLabel = pieces[2];
}

void WaitForCommand::invokeImpl(Ref<RaraClip> clip)
{
    if (notifyAspect<"WaitForCommand.invokeImpl">(this, clip))
        return;
    auto target = ObjectPaths::fetchObjectByPath(clip, _path)->fetchLastMember().to<Ref<RaraClip>>();
    Text frameLabel = ObjectPaths::computeVelocityIfPossible(clip, _frameLabel).to<Text>();
    // A clip that waited for itself would be stopped by its own pause. The command is dropped
    // instead, and the problem is only shown outside production.
    if (target == clip) {
        if (OrvixEnvironment::isNotInProduction())
            HostGame::the().showProblem("@wait_for cannot run on same clip it's waiting for");
        return;
    }
    auto tasks = make<TaskSequence>("WaitForCommand");
    // If the other clip fails to play, the sequence must still reach its last step. Otherwise this
    // clip would stay paused.
    tasks->setSkipsFailures(true);
    auto playOn = pauseClip(clip);
    tasks->appendClipPlay(target, frameLabel);
    tasks->appendMethod(playOn);
    tasks->execute();
}

static void waitFor(Ref<SignalBase> signal, Ref<RaraClip> clip, Text taskName)
{
    auto tasks = make<TaskSequence>(taskName);
    // The clip is paused before the sequence starts, so that playOn can't come before the pause.
    auto playOn = pauseClip(clip);
    tasks->appendTask(make<SignalBasedTask>(signal));
    tasks->appendMethod(playOn);
    tasks->execute();
}

WaitForSignalCommand::WaitForSignalCommand(Text label) : _signalName(LabelPieces(label)[1]) {}

void WaitForSignalCommand::invokeImpl(Ref<RaraClip> clip)
{
    if (notifyAspect<"WaitForCommand.invokeImpl">(this, clip, _signalName))
        return;
    waitFor(RaraClipSharedSignal::getSignal(_signalName), clip, "WaitForSignalCommand_" + _signalName);
}

WaitForButton::WaitForButton(Text label) : _buttonName(LabelPieces(label)[1]) {}

void WaitForButton::invokeImpl(Ref<RaraClip> clip)
{
    if (notifyAspect<"WaitForCommand.invokeImpl">(this, clip, _buttonName))
        return;
    // Without the button, the clip isn't paused, because no click could let it play on.
    if (auto button = clip->fishSmartButton(_buttonName))
        waitFor(button->clicked(), clip, "WaitForButton");
}
