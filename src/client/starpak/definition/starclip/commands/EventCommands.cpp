/*
 * Dispatches events and shared signals from a clip, and connects functions of a clip to its
 * events. Commands are shared between clips, so each listener is kept in the client properties of
 * the clip that it serves. The command that adds a listener and the one that removes it build the
 * same key, which is how the second finds the object registered by the first.
 */
#include "starpak/definition/starclip/commands/EventCommands.h"

#include "platform/log/Log.h"
#include "starpak/utils/RaraClipSharedSignal.h"

static constinit Log logger(RaraClipSharedSignalDispatchCommand::record);

Ref<DispatchEventCommand> DispatchEventCommand::fromFrameLabel(Text label)
{
    // The equals sign is tried first, wherever it stands. "@event=done" and "@event done" both
    // give "done", but "@event my=name" gives "name".
    for (const char* mark : {"=", " "})
        if (int at = label.indexOf(mark); at >= 0)
            return make<DispatchEventCommand>(label.substring(at + 1).trim());
    return make<DispatchEventCommand>("___________");
}

void DispatchEventCommand::invoke(Ref<RaraClip> clip) { clip->dispatchEventWith(eventName); }

Ref<RaraClipSharedSignalDispatchCommand> RaraClipSharedSignalDispatchCommand::fromLabel(Text label)
{
    // Without a space, indexOf gives -1 and the substring starts at 0, so the whole label becomes
    // the name.
    return make<RaraClipSharedSignalDispatchCommand>(label.substring(label.indexOf(" ") + 1).trim());
}

void RaraClipSharedSignalDispatchCommand::invoke(Ref<RaraClip> clip)
{
    if (logger.isDebugEnabled())
        logger.debug("Dispatching shared signal: '{0}'", eventName);
    RaraClipSharedSignal::getSignal(eventName)->dispatchInTurns(clip);
}

// Calls a function of the clip. Each clip has only one listener for the same event and function.
class FunctionOnEvent : public Object {
public:
    explicit FunctionOnEvent(Text function) : _function(std::move(function)) {}
    void call(Ref<Event> event)
    {
        if (auto clip = as<RaraClip>(event->currentTarget()))
            clip->runFunction(_function);
    }

    void visitReferences(ReferenceVisitor&) override {}

private:
    Text _function;
};

static Text keyOf(const Text& eventName, const Text& function)
{
    return "AddEventListenerCommand." + eventName + "." + function;
}

void AddEventListenerCommand::invoke(Ref<RaraClip> clip)
{
    Text key = keyOf(eventName, function);
    // Adding the same pair again changes nothing, so the function still runs once per event.
    if (clip->containsClientProperty(key))
        return;
    auto listener = make<FunctionOnEvent>(function);
    clip->putClientProperty(key, listener);
    clip->addEventListener(eventName, {listener, &FunctionOnEvent::call});
}

void RemoveEventListenerCommand::invoke(Ref<RaraClip> clip)
{
    Text key = keyOf(eventName, function);
    // The removal must pass the stored object, as a new FunctionOnEvent would be a different
    // listener. If none was added, nothing is unregistered.
    if (auto listener = clip->getClientProperty(key).as<FunctionOnEvent>())
        clip->removeEventListener(eventName, {listener, &FunctionOnEvent::call});
    clip->removeClientProperty(key);
}
