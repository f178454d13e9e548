/*
 * Connects clips in the artwork to registered callbacks through shared signals. Registration and
 * both commands build the signal's name with the same function, so they meet at the same signal.
 * The commands store their words on the clip before they dispatch, so that callbacks can already
 * read them.
 */
#include "starpak/externalCommands/ViewInitRequestCommand.h"

#include "starpak/utils/RaraClipSharedSignal.h"

static Text eventNameOf(const Text& entityName) { return entityName + ".InitRequest"; }

void ViewInitRequestCommand::register_(Text entityName, Function<void(Ref<RaraClip>)> callback)
{
    RaraClipSharedSignal::getSignal(eventNameOf(entityName))->add(callback);
}

void ViewInitRequestCommand::unRegister(Text entityName, Function<void(Ref<RaraClip>)> callback)
{
    RaraClipSharedSignal::getSignal(eventNameOf(entityName))->remove(callback);
}

ViewInitRequestCommand::ViewInitRequestCommand(Text label)
{
    LabelPieces words(label);
    _eventName = eventNameOf(words[1]);
    for (int i = 0; i < 3; ++i)
        _arguments[i] = words[2 + i];
}

void ViewInitRequestCommand::invokeImpl(Ref<RaraClip> clip)
{
    if (installed(clip, "RunOnce_InitViewCommand_" + _eventName))
        return;
    static constexpr const char* kKeys[] = {ARG_0, ARG_1, ARG_2};
    // Words that the label doesn't have are null, and their properties are left untouched.
    for (int i = 0; i < 3; ++i)
        if (!_arguments[i].isNull())
            clip->putClientProperty(kKeys[i], _arguments[i]);
    RaraClipSharedSignal::dispatch(_eventName, clip);
}

// The entity name is the part between "@" and "=": "@TimeProgressiveJackpot=name" dispatches
// "TimeProgressiveJackpot.InitRequest".
ProgramNameInitSignalCommand::ProgramNameInitSignalCommand(Text label)
    : _programName(LabelPieces::after(label, "=")), _eventName(eventNameOf(label.substring(1, label.indexOf("="))))
{
}

void ProgramNameInitSignalCommand::invokeImpl(Ref<RaraClip> clip)
{
    if (installed(clip, "RunOnce_ProgramNameInitSignalCommand_" + _programName))
        return;
    clip->putClientProperty("programName", _programName);
    RaraClipSharedSignal::dispatch(_eventName, clip);
}
