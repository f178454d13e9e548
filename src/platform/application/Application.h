#pragma once

#include "platform/Service.h"
#include "platform/events/EventDispatcher.h"

// The event "invoke": the program was started, or opened again while it was running, with these arguments.
class InvokeEvent : public Event {
    CLASS()
public:
    explicit InvokeEvent(Ref<List<Text>> arguments = nullptr) : Event("invoke"), arguments(std::move(arguments)) {}
    const Ref<List<Text>> arguments;
};

// Events that the system sends to the program: "invoke"; "deactivate" and "activate", always alternating; "closing";
// and "keyDown" (KeyEvent). If a listener fails, the others are still called.
class ApplicationEvents final : public EventDispatcher {
    CLASS()
public:
    // Adds a listener. A new listener for "invoke" also gets the last event of this type, soon after this function has
    // returned.
    void addEventListener(Text type, Listener listener, bool capture = false, int priority = 0) override;
    void dispatchEvent(Ref<Event> event) override;
    bool isActive() const { return _isActive; }

private:
    void tellLastInvoke();

    // True while the program is in the foreground, as it is at the start.
    bool _isActive = true;
    Ref<Event> _lastInvoke;
    std::vector<Listener> _toldOfNone;
};

// Connects the program with the operating system: its events, the clipboard, the browser and facts about the device.
class Application : public Service<Application> {
    CLASS()
public:
    // Dispatches the events that the system sends to the program. After "closing", and after "keyDown" for the Back
    // key, the program exits unless a listener calls preventDefault().
    PROPERTY Ref<EventDispatcher> events() const { return _events; }
    // Returns true if the program is in the foreground. This is false from the event "deactivate" until "activate".
    bool isActive() const { return _events->isActive(); }
    void invoke(Ref<List<Text>> arguments) { _events->dispatchEvent(make<InvokeEvent>(std::move(arguments))); }

    PROPERTY virtual Text id() = 0;
    // The name of the operating system. On every desktop computer it begins with "Windows", because the program knows
    // no other desktop system.
    PROPERTY virtual Text operatingSystem() = 0;
    // Facts about the device, written like the query of a URL: "OS=...&DP=96". "DP" is the number of pixels per inch.
    PROPERTY virtual Text capabilities() = 0;
    // The language of the device, as a code such as "en".
    PROPERTY virtual Text language() = 0;

    virtual void keepAwake(bool awake) = 0;
    // Opens a web page in the browser, or a link to mail, a store or the social network's app. Throws an Error for any
    // other link, and for mail with attachments.
    void openUrl(Text url, Text window = "_blank");
    PROPERTY virtual Text clipboard() = 0;
    PROPERTY virtual void setClipboard(Text text) = 0;
    virtual void exit(int code = 0) = 0;

    // How much memory the program uses, in bytes, for logs; -1 if unknown. totalMemory() is the memory that the program
    // has requested, freeMemory() the part of it that is free again, and privateMemory() what the process shares with
    // no other.
    PROPERTY virtual double totalMemory() = 0;
    PROPERTY virtual double freeMemory() = 0;
    PROPERTY virtual double privateMemory() = 0;

protected:
    virtual void browse(const Text& url, const Text& window) = 0;

private:
    const Ref<ApplicationEvents> _events = make<ApplicationEvents>();
};
