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

    // Of the command that the record is; null when it is none.
    static Ref<OrvixCommandName> ofRecord(Ref<RaraPakTagId> tag);
    PROPERTY Text name() const;
    Text toString() const override { return name(); }
};

// What a clip does each time that it shows a frame. One command serves all clips of a definition, so it keeps nothing
// of a run.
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

// What a clip can be asked to do by name.
class OrvixFunction : public virtual IRaraPakSerializationObject {
    INTERFACE()
    virtual Text name() = 0;
    virtual Ref<OrvixFunctionType> functionType() = 0;
    virtual void destroy() = 0;
};
