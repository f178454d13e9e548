#pragma once

#include "starpak/definition/IRaraPakSerializationObject.h"
#include "starpak/ui/RaraClip.h"

class OrvixCommandName : public Enum {
    CLASS()
public:
    static Constant<OrvixCommandName> GotoFrame, Stop, Play, DispatchEvent, RaraClipSharedSignalDispatch, SetVariable,
        If, Trace, LogVar, Log, Call, CreateEmitter, ConfigureEmitter, StartEmitter, StopEmitter, PauseEmitter,
        ResumeEmitter, PlaySound, StopSound, UploadTextureAtlas, DisposeTextureAtlas, RunScript, TimelineSleepCommand,
        AddEventListenerCommand, RemoveEventListenerCommand, TerminateCodeBlockCommand, InitVar, GotoVisible,
        PlaybackSequenceCommand, NoOpCommand, RunNativeFunctionCommand, InitSmartButtonCommand, VibrationCommand;

    // Returns the name of the command that records of this kind contain, or null if they don't contain a command.
    static Ref<OrvixCommandName> ofRecord(Ref<RaraPakTagId> tag);
    PROPERTY Text name() const;
    Text toString() const override { return name(); }
};

// A command that a clip runs each time it shows a certain frame. All clips of a definition share their commands, so a
// command must not store anything about a clip.
class OrvixCommand : public virtual IRaraPakSerializationObject {
    INTERFACE()
    virtual Ref<OrvixCommandName> name() = 0;
    virtual void destroy() = 0;
    virtual void invoke(Ref<RaraClip> clip) = 0;
};

class OrvixFunctionType : public Enum {
    CLASS()
public:
    static Constant<OrvixFunctionType> CodeBlock;
};

// A function of a clip, such as a block of commands, that artwork and code can call by its name.
class OrvixFunction : public virtual IRaraPakSerializationObject {
    INTERFACE()
    virtual Text name() = 0;
    virtual Ref<OrvixFunctionType> functionType() = 0;
    virtual void destroy() = 0;
};
