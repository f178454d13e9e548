#pragma once

#include "starpak/definition/starclip/commands/RecordedCommand.h"

// The clip tells an event of that name. "complete" is the end of an animation.
class DispatchEventCommand : public RecordedCommand {
    CLASS()
public:
    explicit DispatchEventCommand(Text eventName = "") : eventName(std::move(eventName)) {}
    // From "@event=name" or "@event name".
    static Ref<DispatchEventCommand> fromFrameLabel(Text label);
    static Ref<DispatchEventCommand> complete() { return make<DispatchEventCommand>("complete"); }

    Text eventName;

    Ref<RaraPakTagId> getPakTagId() override;
    void readFromStream(Ref<RaraPakInputStream> stream) override;
    void invoke(Ref<RaraClip> clip) override;
    void destroy() override { eventName = nullptr; }
};

// Tells a signal that all clips and the code share by name, with the clip.
class RaraClipSharedSignalDispatchCommand : public RecordedCommand {
    CLASS()
public:
    explicit RaraClipSharedSignalDispatchCommand(Text eventName = nullptr) : eventName(std::move(eventName)) {}
    // From "@signal name".
    static Ref<RaraClipSharedSignalDispatchCommand> fromLabel(Text label);

    Text eventName;

    Ref<RaraPakTagId> getPakTagId() override;
    void readFromStream(Ref<RaraPakInputStream> stream) override;
    void invoke(Ref<RaraClip> clip) override;
    void destroy() override { eventName = nullptr; }
};

// Calls a function of the clip at each event of that name, until a RemoveEventListenerCommand.
class AddEventListenerCommand : public RecordedCommand {
    CLASS()
public:
    Text eventName = "";
    // As for CallFunctionCommand.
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
