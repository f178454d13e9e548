#pragma once

#include "starpak/definition/starclip/commands/RecordedCommand.h"

// Dispatches an event on the clip. "complete" marks the end of an animation.
class DispatchEventCommand : public RecordedCommand {
    CLASS()
public:
    explicit DispatchEventCommand(Text eventName = "") : eventName(std::move(eventName)) {}
    // Creates the command from a label such as "@event=name" or "@event name".
    static Ref<DispatchEventCommand> fromFrameLabel(Text label);
    static Ref<DispatchEventCommand> complete() { return make<DispatchEventCommand>("complete"); }

    Text eventName;

    Ref<RaraPakTagId> getPakTagId() override;
    void readFromStream(Ref<RaraPakInputStream> stream) override;
    void invoke(Ref<RaraClip> clip) override;
    void destroy() override { eventName = nullptr; }
};

// Dispatches the signal with this name, which all clips and the code share. Its argument is the clip.
class RaraClipSharedSignalDispatchCommand : public RecordedCommand {
    CLASS()
public:
    explicit RaraClipSharedSignalDispatchCommand(Text eventName = nullptr) : eventName(std::move(eventName)) {}
    // Creates the command from a label such as "@signal name".
    static Ref<RaraClipSharedSignalDispatchCommand> fromLabel(Text label);

    Text eventName;

    Ref<RaraPakTagId> getPakTagId() override;
    void readFromStream(Ref<RaraPakInputStream> stream) override;
    void invoke(Ref<RaraClip> clip) override;
    void destroy() override { eventName = nullptr; }
};

// Calls a function of the clip each time the event is dispatched, until a RemoveEventListenerCommand.
class AddEventListenerCommand : public RecordedCommand {
    CLASS()
public:
    Text eventName = "";
    // The name of the function, or a path to it, as for CallFunctionCommand.
    Text function = "";

    Ref<RaraPakTagId> getPakTagId() override;
    void readFromStream(Ref<RaraPakInputStream> stream) override;
    void invoke(Ref<RaraClip> clip) override;
};

class RemoveEventListenerCommand : public RecordedCommand {
    CLASS()
public:
    Text eventName = "";
    Text function = "";

    Ref<RaraPakTagId> getPakTagId() override;
    void readFromStream(Ref<RaraPakInputStream> stream) override;
    void invoke(Ref<RaraClip> clip) override;
};
