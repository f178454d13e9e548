/*
 * Moves a clip to a frame, or plays or stops it where it is. Commands come either from a frame
 * label, parsed here, or from a package record. In both cases the clip to change is found when the
 * command runs, by following callersPath from the clip that runs it. A target that can't be found
 * is logged and thrown as an error by the goto command.
 */
#include "starpak/definition/starclip/commands/GotoFrameCommand.h"

#include "com/kelvark/CoreUtils.h"
#include "common/utils/CollectionUtils.h"
#include "platform/log/Log.h"
#include "starpak/definition/RaraPak.h"
#include "starpak/definition/RecordLayouts.h"
#include "starpak/utils/ObjectPaths.h"

static constinit Log logger(GotoFrameCommand::record);

// The shared play and stop commands have a null path, which leads to the source itself.
static Ref<RaraClip> clipAt(Ref<RaraClip> source, Ref<List<Text>> path)
{
    return ObjectPaths::fetchObjectByPathArray(source, path)->fetchLastMember().to<Ref<RaraClip>>();
}

Ref<OrvixCommand> GotoFrameCommand::fromLabel(Text text)
{
    // "@play > a.b > #In > #Out" becomes "@play", "a.b", "#In" and "#Out". Spaces inside names are
    // removed as well.
    auto pieces = CollectionUtils::tokenize(text.replaceAll(" ", ""), ">");
    Text word = pieces->first();
    bool plays = word == "@play";
    if (!plays && word != "@stop")
        return make<NoOpCommand>();
    if (pieces->size() == 1)
        return plays ? Ref<OrvixCommand>(PlayCommand::shared()) : StopCommand::shared();
    auto piece = [&](int i) { return i < pieces->size() ? (*pieces)[i] : Text(); };
    auto command = make<GotoFrameCommand>();
    command->parameterType = GotoFrameParameter::FrameLabel;
    command->callersPath = make<List<Text>>((isBlank(piece(1)) ? "this" : piece(1)).split("."));
    command->frameLabel = piece(2);
    // A blank fallback is stored as null, because invoke tests for null to choose between the two
    // kinds of goto.
    command->_defaultLabel = isBlank(piece(3)) ? Text() : piece(3);
    command->play = plays;
    return command;
}

void GotoFrameCommand::readFromStream(Ref<RaraPakInputStream> stream)
{
    readLayout(stream, *this);
    // The record doesn't decide the type directly: a label, if there is one, takes precedence over
    // the frame number.
    parameterType = frameLabel.isNull() ? GotoFrameParameter::FrameNumber : GotoFrameParameter::FrameLabel;
}

void GotoFrameCommand::invoke(Ref<RaraClip> clip)
{
    auto target = clipAt(clip, callersPath);
    if (!target)
        raiseNoTarget(clip);
    if (parameterType == GotoFrameParameter::FrameNumber)
        return play ? target->gotoAndPlayFrame(frameNumber) : target->gotoAndStopFrame(frameNumber);
    // Placeholders in the label are resolved from the target, not from the clip that runs the
    // command.
    Text label = ObjectPaths::computeVelocityIfPossible(target, frameLabel).to<Text>();
    if (!_defaultLabel.isNull())
        play ? target->gotoAndPlayIfExists(label, _defaultLabel) : target->gotoAndStopIfExists(label, _defaultLabel);
    else
        play ? target->gotoAndPlay(label) : target->gotoAndStop(label);
}

void GotoFrameCommand::raiseNoTarget(Ref<RaraClip> source) const
{
    bool byLabel = !frameLabel.isNull();
    Text text = Text("\n\n\nFailed             : ") + (play ? "gotoAndPlay" : "gotoAndStop") + " ("
        + (byLabel ? "'" + frameLabel + "'" : Text::of(frameNumber))
        + ")\nRaraClip not found : " + CollectionUtils::join(callersPath, "/") + "\nSource caller      : "
        + (source->name().isNull() ? "<no name> - " + source->getFullyQualifiedName() : source->name())
        + "\nPAK                : " + source->pak()->shortName() + "\n\n\n";
    // The text is logged before it is thrown, so it reaches the log even if a caller catches the
    // error.
    logger.error("{0}", text);
    throw Error(text);
}

void GotoFrameCommand::destroy()
{
    frameLabel = nullptr;
    varName = nullptr;
    callersPath = nullptr;
}

Ref<PlayCommand> PlayCommand::shared()
{
    // The reference is allocated once and never deleted, so no destructor runs for it at exit.
    // Calling destroy() on this shared command is harmless to later users, as it only clears a
    // path that is null already.
    static auto& command = *new Ref(make<PlayCommand>());
    return command;
}

void PlayCommand::invoke(Ref<RaraClip> clip) { clipAt(clip, callersPath)->play(); }

Ref<StopCommand> StopCommand::shared()
{
    static auto& command = *new Ref(make<StopCommand>());
    return command;
}

void StopCommand::invoke(Ref<RaraClip> clip) { clipAt(clip, callersPath)->stop(); }
