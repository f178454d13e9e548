/*
 * Delivers the answer to a login to its listeners in a fixed order. Constructing a message also
 * publishes it as Current; dispatchWithData then hands it to the handlers that register_ has
 * filed. responseSignal creates the shared signal on demand and drops it at an application
 * restart, so handlers must register again afterwards.
 */
#include "data/app/ApplicationLoginResponseMessage.h"

#include "common/ApplicationRestartSignal.h"
#include "data/app/ApplicationLoginResponse.h"

static constinit Ref<ApplicationLoginResponseSignal> signal;

ApplicationLoginResponseMessage::ApplicationLoginResponseMessage(
    Ref<ApplicationLoginResponse> response, bool firstLogin, bool userIdChanged)
    : _response(std::move(response)), _firstLogin(firstLogin), _userIdChanged(userIdChanged)
{
    Current = Ref(this);
}

Ref<ApplicationLoginResponseSignal> ApplicationLoginResponseMessage::responseSignal()
{
    if (!signal) {
        signal = make<ApplicationLoginResponseSignal>();
        ApplicationRestartSignal::signal()->addOnce([] { signal = nullptr; });
    }
    return signal;
}

void ApplicationLoginResponseSignal::register_(Text name, Handler handler)
{
    auto* known = std::find(std::begin(kNames), std::end(kNames), name.orEmpty());
    if (known == std::end(kNames))
        throw Error("Nobody hears the login's answer as " + name);
    // The position in kNames is the slot, so "Subscriber_ShopPm" gets slot 1 and runs after
    // "Subscriber_UserPm".
    _handlers[size_t(known - kNames)] = std::move(handler);
}

void ApplicationLoginResponseSignal::dispatchWithData(Ref<ApplicationLoginResponseMessage> message)
{
    for (size_t i = 0; i < _handlers.size(); ++i)
        if (auto handler = _handlers[i])
            handler(message);
}
