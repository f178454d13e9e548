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

// What the system tells the program: "invoke", "deactivate" and "activate" in turns, "closing", and "keyDown"
// (KeyEvent). Each listener hears it, whatever the others do.
class ApplicationEvents final : public EventDispatcher {
    CLASS()
public:
    // Who begins to listen to "invoke" is told of the last one on a later turn.
    void addEventListener(Text type, Listener listener, bool capture = false, int priority = 0) override;
    void dispatchEvent(Ref<Event> event) override;
    bool isActive() const { return _isActive; }

private:
    void tellLastInvoke();

    // The program is active when it starts.
    bool _isActive = true;
    Ref<Event> _lastInvoke;
    std::vector<Listener> _toldOfNone;
};

// The program as the system sees it.
class Application : public Service<Application> {
    CLASS()
public:
    // The default of "closing", and of "keyDown" at the Back key, is to leave the program.
    PROPERTY Ref<EventDispatcher> events() const { return _events; }
    // False between "deactivate" and "activate".
    bool isActive() const { return _events->isActive(); }
    void invoke(Ref<List<Text>> arguments) { _events->dispatchEvent(make<InvokeEvent>(std::move(arguments))); }

    PROPERTY virtual Text id() = 0;
    // A desktop computer's begins with "Windows": the program knows no other.
    PROPERTY virtual Text operatingSystem() = 0;
    // What is known of the device, like the query of a URL. "DP" is the pixels to an inch.
    PROPERTY virtual Text capabilities() = 0;
    // As "en".
    PROPERTY virtual Text language() = 0;

    virtual void keepAwake(bool awake) = 0;
    // Opens a web page in the browser, or a link to mail, a store or the social network's app; through no shell. Raises
    // an Error for any other link, and for mail with attachments.
    void openUrl(Text url, Text window = "_blank");
    PROPERTY virtual Text clipboard() = 0;
    PROPERTY virtual void setClipboard(Text text) = 0;
    virtual void exit(int code = 0) = 0;

    // In bytes, for logs; -1 when not known. All that is in use, what of it is free again, and what the process
    // shares with no other.
    PROPERTY virtual double totalMemory() = 0;
    PROPERTY virtual double freeMemory() = 0;
    PROPERTY virtual double privateMemory() = 0;

protected:
    virtual void browse(const Text& url, const Text& window) = 0;

private:
    const Ref<ApplicationEvents> _events = make<ApplicationEvents>();
};
