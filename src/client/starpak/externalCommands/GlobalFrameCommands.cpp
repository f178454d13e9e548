/*
 * Lets one clip send another to a labelled frame without a reference to it. The asking clip
 * carries an empty list as a client property and dispatches a shared signal whose name contains
 * the label. The helper of a registered clip answers by adding its clip to that list. The list is
 * read as soon as the dispatch returns, so answers must arrive during it. The jump needs exactly
 * one answer.
 */
#include "starpak/externalCommands/GlobalFrameCommands.h"

#include "common/CommonSignals.h"
#include "common/tasks/TaskSequence.h"
#include "starpak/ui/ClipPause.h"
#include "starpak/utils/RaraClipSharedSignal.h"

// ---- The clip that has the frame ----

GlobalFrameRegistrationCommand::GlobalFrameRegistrationCommand(Text label)
    : _label(label), _markerKey("$____" + label + "____GlobalFrame")
{
    // This only reports the problem, and the command is still created. "::Lobby::" is reported,
    // while "::Lobby.Banner::" is accepted.
    if (!label.contains(".") && !label.contains("_"))
        CommonSignals::notifyError->dispatch("Global Frame Label '" + label + "' must contain at least one '.' or '_'");
}

void GlobalFrameRegistrationCommand::invokeImpl(Ref<RaraClip> clip)
{
    // The marker contains the label, so a clip can register several labels, but each one once. A
    // second helper for the same label would add the clip to the answers twice, and
    // GlobalGotoCommand ignores a result of two.
    if (!clip->containsClientProperty(_markerKey))
        clip->putClientProperty(_markerKey, make<GlobalFrameRegistrationHelper>(clip, _label));
}

GlobalFrameRegistrationHelper::GlobalFrameRegistrationHelper(Ref<RaraClip> clip, Text label) : _clip(clip)
{
    RaraClipSharedSignal::listenDuringOnStage(
        clip, computeEventName(label), {this, &GlobalFrameRegistrationHelper::onLookup});
}

void GlobalFrameRegistrationHelper::onLookup(Ref<RaraClip> requestingClip)
{
    if (auto answers = requestingClip->getClientProperty(TheList).as<List<Ref<RaraClip>>>())
        answers->push(_clip.get());
}

Ref<List<Ref<RaraClip>>> GlobalFrameRegistrationHelper::collectRaraClipsWithLabel(
    Ref<RaraClip> requestingClip, Text label)
{
    auto answers = make<List<Ref<RaraClip>>>();
    requestingClip->putClientProperty(TheList, answers);
    RaraClipSharedSignal::dispatch(computeEventName(label), requestingClip);
    // The list belongs to this one lookup. The local reference keeps it alive for the caller after
    // the property is gone.
    requestingClip->removeClientProperty(TheList);
    return answers;
}

// ---- The clip that asks ----

GlobalGotoCommand::GlobalGotoCommand(Text label, int command) : _label(findLabelName(label)), _command(command) {}

Text GlobalGotoCommand::findLabelName(Text label)
{
    if (!label.contains("="))
        throw Error("Missing '=' in " + label);
    // The colons are added only where they are missing, so "@xPlay=Lobby.Banner" and
    // "@xPlay=::Lobby.Banner::" both give "::Lobby.Banner::". The result must equal the registered
    // label, because it is part of the signal's name and also the frame to go to.
    Text name = LabelPieces::after(label, "=");
    return (name.startsWith("::") ? "" : "::") + name + (name.endsWith("::") ? "" : "::");
}

void GlobalGotoCommand::invokeImpl(Ref<RaraClip> clip)
{
    auto found = GlobalFrameRegistrationHelper::collectRaraClipsWithLabel(clip, _label);
    // With no answer there is nowhere to go, and with several the target would be ambiguous. In
    // both cases the asking clip isn't paused.
    if (found->size() != 1)
        return;
    auto target = found->first();
    switch (_command) {
    case PLAY: return target->gotoAndPlay(_label);
    case STOP: return target->gotoAndStop(_label);
    case WAIT: {
        // The asking clip is paused before the tasks start. The function that lets it continue is
        // the last task, after the target has played.
        auto playOn = pauseClip(clip);
        auto tasks = make<TaskSequence>();
        tasks->setSkipsFailures(true);
        tasks->appendMethod({target, [target, label = _label] { target->gotoAndStop(label); }});
        tasks->appendClipPlay(target, _label);
        tasks->appendMethod(playOn);
        return tasks->execute();
    }
    }
    throw Error(Text("Unknown command ") + _command);
}
