#pragma once

#include "runtime/Runtime.h"

class ApplicationLoginResponse;
class SubscriberSignal;

// The answer to a login, on its way to all that live by it. The social networks log in again.
class ApplicationLoginResponseMessage : public Object {
    CLASS()
public:
    ApplicationLoginResponseMessage(Ref<ApplicationLoginResponse> response, bool firstLogin, bool userIdChanged);

    static inline Ref<ApplicationLoginResponseMessage> Current;
    // Who must hear of it in an order. The others handle it as a message of the context.
    PROPERTY static Ref<SubscriberSignal> responseSignal();

    PROPERTY Ref<ApplicationLoginResponse> response() const { return _response; }
    PROPERTY bool firstLogin() const { return _firstLogin; }
    PROPERTY bool userIdChanged() const { return _userIdChanged; }

private:
    Ref<ApplicationLoginResponse> _response;
    bool _firstLogin, _userIdChanged;
};

// Calls one handler a name, in the order of the names, whatever the order in which they came.
class SubscriberSignal : public Object {
    CLASS()
public:
    using Handler = Function<void(Ref<ApplicationLoginResponseMessage>)>;

    explicit SubscriberSignal(Ref<List<Text>> names) : _names(std::move(names)), _handlers(size_t(_names->size())) {}

    // In place of the one that the name had. An unknown name is an error.
    void register_(Text name, Handler handler);
    void dispatchWithData(Ref<ApplicationLoginResponseMessage> message);

private:
    Ref<List<Text>> _names;
    std::vector<Handler> _handlers;
};
