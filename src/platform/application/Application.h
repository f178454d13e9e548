#pragma once

#include "platform/Service.h"
#include "platform/events/EventDispatcher.h"

// The program was started, or called again, with these arguments.
class InvokeEvent : public Event {
    CLASS()
public:
    explicit InvokeEvent(Ref<List<Text>> arguments = nullptr) : Event("invoke"), arguments(std::move(arguments)) {}
    const Ref<List<Text>> arguments;
};

// The program as the system sees it. Its events: "invoke", "activate" and "deactivate" in turns, "closing",
// and "keyDown" (KeyEvent), whose default at the Back key is to leave the program.
class Application : public Service<Application> {
    CLASS()
public:
    // Who starts to listen to "invoke" is told of the last one on a later turn.
    PROPERTY virtual Ref<EventDispatcher> events() = 0;
    PROPERTY virtual Text id() = 0;
    PROPERTY virtual Text operatingSystem() = 0;
    // What the runtime says of the device, as one line of names and values.
    PROPERTY virtual Text capabilities() = 0;
    PROPERTY virtual Text language() = 0;

    virtual void keepAwake(bool awake) = 0;
    // In the system's browser, also mail and shop addresses; through no shell.
    virtual void openUrl(Text url, Text window = "_blank") = 0;
    PROPERTY virtual Text clipboard() = 0;
    PROPERTY virtual void setClipboard(Text text) = 0;
    virtual void exit(int code = 0) = 0;

    // In bytes, for logs; -1 when not known.
    PROPERTY virtual double totalMemory() = 0;
    PROPERTY virtual double freeMemory() = 0;
    PROPERTY virtual double privateMemory() = 0;
};
