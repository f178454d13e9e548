/*
 * Distributes the answer to a login. Creating a message makes it the current one, and
 * responseSignal() then hands it to named subscribers in a fixed order. The signal is shared until
 * the application restarts.
 */
#include "services/lobby/ApplicationLoginResponseMessage.h"

#include "common/ApplicationRestartSignal.h"
#include "data/app/ApplicationLoginResponse.h"

static constinit Ref<SubscriberSignal> signal;

ApplicationLoginResponseMessage::ApplicationLoginResponseMessage(
    Ref<ApplicationLoginResponse> response, bool firstLogin, bool userIdChanged)
    : _response(std::move(response)), _firstLogin(firstLogin), _userIdChanged(userIdChanged)
{
    Current = Ref(this);
}

Ref<SubscriberSignal> ApplicationLoginResponseMessage::responseSignal()
{
    if (!signal) {
        // The order of this list is the order of the calls. A new subscriber needs its name here,
        // or register_() throws an error.
        signal = make<SubscriberSignal>(make<List<Text>>(std::initializer_list<Text>{
            "Subscriber_UserPm",
            "Subscriber_ShopPm",
            "Subscriber_VipLevelPm",
            "Subscriber_DynamicAssetsPm",
            "Subscriber_ApplicationPm",
            "Subscriber_FileVersionManager",
            "Subscriber_LobbyPm",
            "Subscriber_ApplicationLoginRequestTask",
            "Subscriber_MobilePushNotificationsService",
            "Subscriber_LanguagePm",
        }));
        // Drops the handlers of the old run; the next call creates an empty signal.
        ApplicationRestartSignal::signal()->addOnce([] { signal = nullptr; });
    }
    return signal;
}

// The size is read from _names because the parameter has already been moved from. This relies on
// _names being declared before _handlers.
SubscriberSignal::SubscriberSignal(Ref<List<Text>> names) : _names(std::move(names)), _handlers(size_t(_names->size()))
{
}

void SubscriberSignal::register_(Text name, Handler handler)
{
    int place = _names->indexOf(name);
    if (place < 0)
        throw Error("Unknown subscriber to the application login: " + name);
    _handlers[size_t(place)] = std::move(handler);
}

void SubscriberSignal::dispatchWithData(Ref<ApplicationLoginResponseMessage> message)
{
    // Iterates over a copy, so a handler may register another during the dispatch. Names without a
    // handler are skipped.
    for (auto& handler : std::vector(_handlers))
        if (handler)
            handler(message);
}
