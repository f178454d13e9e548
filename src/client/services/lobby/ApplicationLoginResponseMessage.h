#pragma once

#include "runtime/Runtime.h"

class ApplicationLoginResponse;
class SubscriberSignal;

// The answer to a login, which is passed to all models. When the player connects to Facebook, there is another login.
class ApplicationLoginResponseMessage : public Object {
    CLASS()
public:
    ApplicationLoginResponseMessage(Ref<ApplicationLoginResponse> response, bool firstLogin, bool userIdChanged);

    static inline Ref<ApplicationLoginResponseMessage> Current;
    // The signal for models that must handle the login's answer in a certain order. All other models receive the answer
    // as a message of the context.
    PROPERTY static Ref<SubscriberSignal> responseSignal();

    PROPERTY Ref<ApplicationLoginResponse> response() const { return _response; }
    PROPERTY bool firstLogin() const { return _firstLogin; }
    PROPERTY bool userIdChanged() const { return _userIdChanged; }

private:
    Ref<ApplicationLoginResponse> _response;
    bool _firstLogin, _userIdChanged;
};

// A signal whose handlers have names. It calls them in the order of a fixed list of names, not in the order of their
// registration.
class SubscriberSignal : public Object {
    CLASS()
public:
    using Handler = Function<void(Ref<ApplicationLoginResponseMessage>)>;

    explicit SubscriberSignal(Ref<List<Text>> names);

    // Sets the handler for this name, and replaces the previous one. Throws an error if the name isn't in the list.
    void register_(Text name, Handler handler);
    void dispatchWithData(Ref<ApplicationLoginResponseMessage> message);

private:
    Ref<List<Text>> _names;
    std::vector<Handler> _handlers;
};
